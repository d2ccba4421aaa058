import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../setup.mjs';

/**
 * The licences of the packages that lie in a bundle, by its files as esbuild names them. In the form
 * of the list that the app's own build writes.
 */
export function packageLicences(files) {
  const folders = files.map((file) => /^.*node_modules\/(?:@[^/]+\/)?[^/]+/.exec(file)?.[0]);
  const packages = [...new Set(folders.filter(Boolean))].map((folder) => {
    const { name, license } = JSON.parse(readFileSync(join(root, folder, 'package.json'), 'utf8'));
    return { name, license, text: licenceText(join(root, folder)) };
  });
  return packages
    .sort((one, other) => (one.name < other.name ? -1 : 1))
    .map(({ name, license, text }) => `Package: ${name}\nLicense: "${license}"\n\n${text}\n`)
    .join(`\n${'-'.repeat(80)}\n`);
}

/** Some packages name their licence without bringing its text. */
function licenceText(folder) {
  const file = readdirSync(folder).find((name) => /^licen[cs]e/i.test(name));
  return file ? readFileSync(join(folder, file), 'utf8').trim() : '';
}
