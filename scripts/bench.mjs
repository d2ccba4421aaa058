// npm run bench: every measurement in bench/, one after the other.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { chromium, ensureChromium, ensureInstalled, root, run } from './setup.mjs';

ensureInstalled();
ensureChromium();
/**
 * Imported only here, since a static import would be resolved before ensureInstalled could bring
 * the package.
 */
const { build } = await import('esbuild');

/**
 * Only ".ts" goes: "a.bench.ts" becomes "a.bench", which names both the entry point and the built
 * "a.bench.mjs".
 */
const names = readdirSync(join(root, 'bench'))
  .filter((name) => name.endsWith('.bench.ts'))
  .map((name) => name.slice(0, -3));
await build({
  entryPoints: names.map((name) => join(root, 'bench', `${name}.ts`)),
  outdir: join(root, '.build/bench'),
  outExtension: { '.js': '.mjs' },
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
  tsconfig: join(root, 'tsconfig.app.json'),
});
const env = { CHROMIUM_PATH: chromium() ?? '' };
/**
 * Each run blocks until its process ends, so measurements never compete; a failed one doesn't stop
 * the rest.
 */
const ran = names.map((name) => run('node', [`.build/bench/${name}.mjs`], { env }));
process.exit(ran.every(Boolean) ? 0 : 1);
