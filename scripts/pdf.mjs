// Gathers what the PDF viewer loads besides its scripts, for the site, in a folder that is named after its version:
//
//   node scripts/pdf.mjs
import { cpSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

const source = join(root, 'node_modules/pdfjs-dist');
const { version } = JSON.parse(readFileSync(join(source, 'package.json'), 'utf8'));
const out = join(root, '.build/pdf');

rmSync(out, { recursive: true, force: true });
for (const folder of ['cmaps', 'standard_fonts', 'wasm', 'iccs']) {
  cpSync(join(source, folder), join(out, version, folder), { recursive: true });
}
// Web servers know the type of ".js", and not always that of ".mjs".
cpSync(join(source, 'legacy/build/pdf.worker.min.mjs'), join(out, version, 'worker.js'));
