// Completes the language files (src/assets/i18n) for the site, so that a page loads one alone:
//
//   node scripts/texts.mjs
//
// What a region's file lacks is taken from its language ("es-eu" from "es"), the rest from English.
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

const source = join(root, 'src/assets/i18n');
const out = join(root, '.build/texts');

const files = readdirSync(source);
const texts = new Map(
  files.map((file) => [file, JSON.parse(readFileSync(join(source, file), 'utf8'))]),
);
rmSync(out, { recursive: true, force: true });
mkdirSync(out, { recursive: true });
for (const file of files) {
  const language = file.replace(/-\w+/, '');
  const complete = { ...texts.get('en.json'), ...texts.get(language), ...texts.get(file) };
  writeFileSync(join(out, file), JSON.stringify(complete));
}
