/*
 * Sets up linting for the whole project and adds two rules of its own. `houseRules` turns an
 * import into a path below `src` and compares the rows of both ends, so that folders depend on one
 * another in one direction only. `handlerRule` reads the parsed handlers of templates and reports
 * those that can give `false` to a browser event. The configuration at the end ties each rule to
 * the files it can read: the first to TypeScript below `src`, the second to templates.
 */
import angular from 'angular-eslint';
import { dirname, join, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import tseslint from 'typescript-eslint';

const src = join(dirname(fileURLToPath(import.meta.url)), 'src');

/** What people see. A feature area reaches another one only by its `.module` and `.exports` files. */
const screens = ['auth', 'layout', 'theme', 'pages'];

/** Who may import whom: a folder sees its own row and the rows above it. */
const rows = [
  ['environments', 'wire', 'notes'],
  ['device'],
  ['ui'],
  ['core', 'logging'],
  ['appservices.ts'],
  ['offline'],
  screens,
  ['app', 'main.ts'],
];
/**
 * Gives -1 for a folder that no row lists. As a target it then lies above all others, and
 * importing it is not reported.
 */
const rowOf = (path) => rows.findIndex((row) => row.includes(path[0]));

/** The feature area that a file belongs to. */
const areaOf = (path) =>
  ['pages', 'theme'].includes(path[0]) ? path.slice(0, 3).join('/') : path[0];

const houseRules = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const from = relative(src, context.filename).split(sep);
    // Files outside `src`, such as the e2e tests, get no checks at all.
    if (from[0] === '..') return {};
    const check = (node) => {
      const name = node.source?.value;
      // Exports without a source and dynamic imports with a computed name have no string here.
      // Names that begin neither with a dot nor with `@/` are packages, which the rows say nothing
      // about.
      if (typeof name !== 'string' || !/^(\.|@\/)/.test(name)) return;
      // Both spellings end as parts below `src`: `@/core/session` gives `core`, `session`, and a
      // relative name is first resolved from the folder of the importing file.
      const target = name.startsWith('@/')
        ? name.slice(2).split('/')
        : relative(src, resolve(dirname(context.filename), name)).split(sep);
      // Holds in both directions: `players` may import only itself and the first row, and nothing
      // outside may import `players`. It has no row, so the comparison below must not be reached.
      if (from[0] === 'players' || target[0] === 'players') {
        if (from[0] === target[0] || rows[0].includes(target[0])) return;
        context.report({
          node,
          message: 'Launch pages share wire/ and notes/ with the app and nothing else.',
        });
        return;
      }
      const [own, other] = [
        rowOf(from),
        rowOf(target[0] === 'appservices' ? ['appservices.ts'] : target),
      ];
      // A larger number lies further down. `ui` (2) importing `core` (3) is reported, `core`
      // importing `ui` is not.
      if (other > own) {
        context.report({
          node,
          message: `${from[0]} lies below ${target[0]} and must not import it.`,
        });
      } else if (
        rows[own] === screens &&
        rows[other] === screens &&
        areaOf(from) !== areaOf(target) &&
        !/\.(module|exports)$/.test(name)
      ) {
        // Within the row of screens, `pages/b2b/courses` and `pages/b2b/profile` are two areas,
        // while all of `auth` is one.
        context.report({
          node,
          message: `Reach ${areaOf(target)} by its ".module" or ".exports" file.`,
        });
      }
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    };
  },
};

/** The last thing that a template's handler comes to: can it be `false`? */
function canBeFalse(ast) {
  // Goes by the class names of Angular's syntax tree. A choice counts if either branch can be
  // `false`, a chain of statements only by its last one, since that is the value the handler
  // gives.
  const { name } = ast.constructor;
  if (name === 'LiteralPrimitive') return ast.value === false;
  if (name === 'ParenthesizedExpression') return canBeFalse(ast.expression);
  if (name === 'Conditional') return canBeFalse(ast.trueExp) || canBeFalse(ast.falseExp);
  if (name === 'Chain') return canBeFalse(ast.expressions.at(-1));
  // These give their right side whenever it is reached, so `open = false` and `open = !open` are
  // both reported.
  if (name === 'Binary' && ['=', '||', '??'].includes(ast.operation)) return canBeFalse(ast.right);
  // Other binary operators, comparisons and `&&` among them, and `!` count as possibly `false`.
  // Calls and plain reads do not: `close()` passes, whatever the method returns.
  return name === 'Binary' || name === 'PrefixNot';
}

/** Angular takes `false` for "undo what the browser does", and keys, clicks and the focus go nowhere. */
const undone =
  /^(before|click|contextmenu|copy|cut|dblclick|drag|drop|key|mouse|paste|pointer|submit|touch|wheel)/;
const handlerRule = {
  create: (context) => ({
    BoundEvent(node) {
      // The pattern fits the start of the event's name, so `key` covers `keydown` and `keyup`. An
      // output called `closed` is left alone.
      if (!undone.test(node.name) || !canBeFalse(node.handler.ast)) return;
      context.report({
        node,
        message: 'This can give `false` back: call a method that gives nothing.',
      });
    },
  }),
};

/**
 * A file gets the rules of all entries whose patterns fit it, later ones winning.
 * `processInlineTemplates` hands the templates inside components on as HTML, so that the last
 * entry checks them, too.
 */
export default tseslint.config(
  {
    ignores: [
      'dist/',
      '.angular/',
      '.build/',
      'test-lms/content/',
      'src/**/tables/',
      'android/',
      'ios/',
    ],
  },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.strict, ...tseslint.configs.stylistic],
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      // A promise that nobody waits for is marked with `void`, and catches its own failure.
      '@typescript-eslint/no-floating-promises': [
        'error',
        {
          allowForKnownSafeCalls: [
            { from: 'package', package: 'node:test', name: ['describe', 'it', 'test'] },
          ],
        },
      ],
      '@typescript-eslint/no-misused-promises': 'error',
      '@typescript-eslint/no-extraneous-class': 'off',
      '@typescript-eslint/no-non-null-assertion': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { house: { rules: { imports: houseRules } } },
    rules: {
      'house/imports': 'error',
      '@angular-eslint/prefer-on-push-component-change-detection': [
        'error',
        { allowExplicitOnPush: false },
      ],
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/prefer-inject': 'off',
      '@angular-eslint/no-output-native': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['**/*.test.ts', '**/testing.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        {
          object: 'URL',
          property: 'parse',
          message: 'Browsers of 2023 lack it: `readAddress` (src/wire/address.ts).',
        },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['src/device/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: '^@?capacitor|^@[^/]+/capacitor|cordova|^onesignal',
              message: 'Ask `Device` (src/device), which also answers without a phone.',
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    plugins: { house: { rules: { handlers: handlerRule } } },
    rules: {
      'house/handlers': 'error',
      '@angular-eslint/template/elements-content': ['error', { allowList: ['appPageName'] }],
    },
  },
);
