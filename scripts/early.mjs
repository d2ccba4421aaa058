// Puts src/app/early into the built index.html, with the scripts that each address needs:
//
//   node scripts/early.mjs [configuration]
import { build, transformSync } from 'esbuild';
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { buildOptions, outputFolders, replacements } from './configuration.mjs';
import { pageFiles } from './page-files.mjs';
import { root, run } from './setup.mjs';

const configuration = process.argv[2] ?? 'production';
const { base, site } = outputFolders(configuration);
const stats = join(base, 'browser-stats.json');
const { outputs } = JSON.parse(readFileSync(stats, 'utf8'));
rmSync(stats);

const scriptOf = new Map(
  Object.entries(outputs).map(([script, { entryPoint }]) => [entryPoint, script]),
);

/** A script and all that it imports; the app's main script is there anyway. */
function withImports(script, found = new Set()) {
  if (!script || found.has(script) || !script.startsWith('chunk-')) return found;
  found.add(script);
  for (const { path, kind } of outputs[script].imports) {
    if (kind !== 'dynamic-import') withImports(path, found);
  }
  return found;
}

const names = [];
const numberOf = (script) => {
  const name = script.slice('chunk-'.length, -'.js'.length);
  if (!names.includes(name)) names.push(name);
  return names.indexOf(name);
};

const tree = {};
for (const [address, files] of await pageFiles()) {
  const needed = new Set(files.flatMap((file) => [...withImports(scriptOf.get(file))]));
  const known = new Set(tree.own);
  let place = tree;
  for (const segment of address.split('/').filter(Boolean)) {
    const name = segment.startsWith(':') ? ':' : segment;
    place = (place.below ??= {})[name] ??= {};
    for (const script of place.own ?? []) known.add(script);
  }
  const more = [...needed].map(numberOf).filter((script) => !known.has(script));
  // In this order they compress best.
  if (more.length > 0) place.own = [...(place.own ?? []), ...more].sort((one, two) => one - two);
}

const { fileReplacements, optimization, serviceWorker } = buildOptions(configuration);

// Every visit begins with the sign-in page, so its scripts may not grow unnoticed.
const most = 180_000;
const main = Object.keys(outputs).find((script) => /^main(-.*)?\.js$/.test(script));
const scripts = [main, ...tree.below.login.own.map((at) => `chunk-${names[at]}.js`)];
if (optimization !== false) {
  const sizes = scripts.map(
    (script) => brotliCompressSync(readFileSync(join(site, script))).length,
  );
  const size = sizes.reduce((sum, one) => sum + one);
  console.log(`The sign-in page's scripts have ${size} bytes, compressed; ${most} are allowed.`);
  if (size > most) process.exit(1);
}

const { outputFiles } = await build({
  entryPoints: [join(root, 'src/app/early/early.ts')],
  bundle: true,
  write: false,
  minify: true,
  format: 'iife',
  target: 'es2022',
  tsconfig: join(root, 'tsconfig.app.json'),
  define: { pages: JSON.stringify({ scripts: names, root: tree }) },
  plugins: [replacements(fileReplacements)],
  logLevel: 'warning',
});
const page = join(site, 'index.html');
const html = readFileSync(page, 'utf8');
// Browsers ask older servers for six files at a time. So by far the largest comes first, then what leads to
// further questions.
const first = `<link rel="modulepreload" href="${main}">`;
const inline = (code) => `<script>${code.trim().replaceAll('</script', '<\\/script')}</script>`;
// A script of its own: browsers that it is for can't read the other one.
const tooOld = readFileSync(join(root, 'src/app/early/too-old.js'), 'utf8');
const { code } = transformSync(tooOld, { minify: true, target: 'es5' });
writeFileSync(
  page,
  html
    .replace(/<base [^>]*>/, (base) => base + first + inline(outputFiles[0].text))
    .replace('<div class="bar"', (bar) => inline(code) + bar),
);

// The service worker takes only the page that its list names.
if (serviceWorker && existsSync(join(site, 'ngsw.json'))) {
  process.exit(run('ngsw-config', [relative(root, site), serviceWorker]) ? 0 : 1);
}
