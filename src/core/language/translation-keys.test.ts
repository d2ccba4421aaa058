/*
 * Collects the translation keys that stand as literals in templates and code, and compares them
 * with the language files on disk. Templates go through Angular's parser and code through
 * TypeScript's, each with its own function for the texts that an expression can come to; inline
 * templates lead from the second to the first. Keys that are put together or read from variables
 * are not found. The paths are relative to the folder in which the tests run.
 */
import {
  type AST,
  Binary,
  type BindingPipe,
  CombinedRecursiveAstVisitor,
  Conditional,
  LiteralPrimitive,
  ParenthesizedExpression,
  parseTemplate,
  tmplAstVisitAll,
} from '@angular/compiler';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import ts from 'typescript';

/** The texts that an expression can come to, as far as they stand in it: `ok ? 'A' : 'B'`. */
function textsOf(ast: AST): string[] {
  if (ast instanceof LiteralPrimitive) return typeof ast.value === 'string' ? [ast.value] : [];
  if (ast instanceof ParenthesizedExpression) return textsOf(ast.expression);
  // The condition itself is left out: in `kind === 'X' ? 'A' : 'B'` only A and B can be shown.
  if (ast instanceof Conditional) return [...textsOf(ast.trueExp), ...textsOf(ast.falseExp)];
  if (ast instanceof Binary && ['||', '??', '&&'].includes(ast.operation)) {
    return [...textsOf(ast.left), ...textsOf(ast.right)];
  }
  // A name or a call has no text to read here, so its keys go unchecked.
  return [];
}

/** Keys before the `translate` pipe. */
function keysOfTemplate(template: string, path: string): string[] {
  const keys: string[] = [];
  class Pipes extends CombinedRecursiveAstVisitor {
    override visitPipe(pipe: BindingPipe, context: unknown): void {
      if (pipe.name === 'translate') keys.push(...textsOf(pipe.exp));
      // Goes on into the piped expression and the arguments, where further pipes may stand.
      super.visitPipe(pipe, context);
    }
  }
  tmplAstVisitAll(new Pipes(), parseTemplate(template, path).nodes);
  return keys;
}

/**
 * The counterpart of `textsOf` for TypeScript's tree. It also reads lists, since ngx-translate
 * takes several keys at once. A template string counts only without `${}`.
 */
function textsIn(node: ts.Expression | undefined): string[] {
  if (!node) return [];
  if (ts.isStringLiteralLike(node)) return [node.text];
  if (ts.isParenthesizedExpression(node)) return textsIn(node.expression);
  if (ts.isArrayLiteralExpression(node)) return node.elements.flatMap(textsIn);
  if (ts.isConditionalExpression(node)) {
    return [...textsIn(node.whenTrue), ...textsIn(node.whenFalse)];
  }
  if (ts.isBinaryExpression(node) && ['||', '??'].includes(node.operatorToken.getText())) {
    return [...textsIn(node.left), ...textsIn(node.right)];
  }
  return [];
}

/**
 * Fits `this._translate.instant` and `translate().get`, but not `this.map.get`: the name before
 * the method must contain "transl".
 */
const asksForText = /transl\w*(\(\))?[!?]?\.(instant|get|getAsync|stream|translate)$/i;
/** The alert line takes keys and finished texts, and screens have short forms of their own. */
const passesKey = /((alert|modal)Service\.(success|error|warning)|\b(translate|say|tell|refuse))$/i;

/**
 * Keys in calls such as `this._translate.instant('KEY')` and in inline templates. `_('KEY')` of the
 * translation package marks a key that stands in a table and is looked up elsewhere.
 */
function keysOfCode(code: string, path: string): string[] {
  const keys: string[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isCallExpression(node)) {
      const called = node.expression.getText();
      // Only the first argument can hold keys; what follows are values or options.
      const texts = textsIn(node.arguments[0]);
      if (asksForText.test(called) || called === '_') keys.push(...texts);
      else if (passesKey.test(called)) keys.push(...texts.filter((text) => /^\w+$/.test(text)));
    }
    if (
      ts.isPropertyAssignment(node) &&
      node.name.getText() === 'template' &&
      ts.isStringLiteralLike(node.initializer)
    ) {
      keys.push(...keysOfTemplate(node.initializer.text, path));
    }
    ts.forEachChild(node, visit);
  };
  // The last argument links each node to its parent; `getText()` needs that to find the source.
  visit(ts.createSourceFile(path, code, ts.ScriptTarget.Latest, true));
  return keys;
}

it('finds keys in templates and in code', () => {
  // D goes through another pipe and `key` is a variable, so neither is expected.
  const template = `
    @if (open()) { <p [title]="(ok ? 'A' : name() || 'B') | translate">{{ 'C' | translate: { n: 1 } }}</p> }
    {{ 'D' | uppercase }} {{ key | translate }}`;
  expect(keysOfTemplate(template, 'a.html')).toEqual(['A', 'B', 'C']);
  const code = `
    @Component({ template: \`{{ 'E' | translate }}\` }) class A {
      rows = [{ title: _('F') }];
      say() { return this._translate.instant(done ? 'G' : 'H') + this.map.get('no key'); }
      fail() { this._alertService.error('I'); this._alertService.error('A finished text.'); }
    }`;
  expect(keysOfCode(code, 'a.ts')).toEqual(['E', 'F', 'G', 'H', 'I']);
});

it('every text that the code shows stands in en.json', () => {
  const english = JSON.parse(readFileSync('src/assets/i18n/en.json', 'utf8')) as object;
  const missing = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.(ts|html)$/.test(path) && !/\.test\.ts$|[\\/]tables[\\/]/.test(path))
    .flatMap((path) => {
      const text = readFileSync(join('src', path), 'utf8');
      if (!/transl|alert|modal/i.test(text)) return [];
      const keys = path.endsWith('.html') ? keysOfTemplate(text, path) : keysOfCode(text, path);
      // An empty text asks for no translation and is passed over.
      return keys.filter((key) => key && !(key in english)).map((key) => `${path}: ${key}`);
    });
  expect(missing).toEqual([]);
});

/**
 * Sorted, because word order differs between languages. Spaces inside the braces count: `{{n}}`
 * and `{{ n }}` are not the same place.
 */
const placesIn = (text: string) => (text.match(/{{\s*\w+\s*}}/g) ?? []).sort();

it('every translation has the places of the English text, and no key of its own', () => {
  const folder = 'src/assets/i18n';
  const read = (file: string) =>
    JSON.parse(readFileSync(join(folder, file), 'utf8')) as Record<string, string>;
  const english = read('en.json');
  const wrong = readdirSync(folder).flatMap((file) =>
    Object.entries(read(file))
      .filter(([key, text]) => {
        const model = english[key];
        // Finds keys that English lacks and places that differ. A key that a translation lacks is
        // not reported here.
        return model === undefined || placesIn(text).join() !== placesIn(model).join();
      })
      .map(([key, text]) => `${file}: ${key}: ${text}`),
  );
  expect(wrong).toEqual([]);
});
