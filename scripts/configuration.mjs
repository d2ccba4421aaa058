// What the app's build does with its configuration, for what is bundled beside it.
import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { root } from './setup.mjs';

export function buildOptions(names) {
  const workspace = JSON.parse(readFileSync(join(root, 'angular.json'), 'utf8'));
  const { options, configurations } = workspace.projects.client.architect.build;
  const chosen = names.split(',').map((name) => {
    if (!configurations[name]) throw new Error(`angular.json has no configuration "${name}".`);
    return configurations[name];
  });
  return Object.assign({}, options, ...chosen);
}

/** Where the app's build leaves its statistics, and the site in it. */
export function outputFolders(names) {
  const { outputPath } = buildOptions(names);
  const { base, browser = 'browser' } =
    typeof outputPath === 'string' ? { base: outputPath } : outputPath;
  return { base: resolve(root, base), site: resolve(root, base, browser) };
}

/** Takes the settings file of the configuration in place of the usual one. */
export const replacements = (files = []) => ({
  name: 'file-replacements',
  setup({ onLoad }) {
    const replaced = new Map(files.map((file) => [resolve(root, file.replace), file.with]));
    onLoad({ filter: /\.ts$/ }, ({ path }) => {
      const other = replaced.get(path);
      return other && { contents: readFileSync(join(root, other), 'utf8'), loader: 'ts' };
    });
  },
});
