// Bundles the launch pages (src/players) into .build/players, from where the app's build takes them:
//
//   node scripts/players.mjs [configuration]
//
// They are classic scripts, since content looks for its run-time objects as soon as it loads.
import { build } from 'esbuild';
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { buildOptions, replacements } from './configuration.mjs';
import { launchPages as pages } from './launch-pages.mjs';
import { packageLicences } from './licences/packages.mjs';
import { root } from './setup.mjs';

/** Scripts that other pages load by a fixed address, some with a style sheet beside them. */
const scripts = {
  'badge-authorities': 'assets/vendors/custom/badgemanagement/CommonBindMaster',
  confetti: 'assets/app/js/confetti',
  speech: 'assets/dist/main',
  'offline-scorm': 'assets/vendors/custom/OfflineScorm/APIAdapter',
};

const source = join(root, 'src/players');
const out = join(root, '.build/players');

const { optimization, fileReplacements, extractLicenses } = buildOptions(
  process.argv[2] ?? 'production',
);
rmSync(out, { recursive: true, force: true });

const settings = {
  outdir: out,
  bundle: true,
  format: 'iife',
  target: 'es2022',
  minify: optimization !== false,
  sourcemap: optimization === false,
  absWorkingDir: root,
  tsconfig: join(root, 'tsconfig.app.json'),
  plugins: [replacements(fileReplacements)],
  metafile: true,
  logLevel: 'warning',
};
const { metafile } = await build({
  ...settings,
  entryPoints: Object.entries(pages).flatMap(([folder, address]) =>
    ['page.ts', 'page.css'].map((file) => ({ in: join(source, folder, file), out: address })),
  ),
  entryNames: '[dir]/[name]-[hash]',
});
const { metafile: scriptFiles } = await build({
  ...settings,
  entryPoints: Object.entries(scripts).flatMap(([folder, address]) =>
    ['script.ts', 'style.css']
      .map((file) => join(source, folder, file))
      .filter(existsSync)
      .map((file) => ({ in: file, out: address })),
  ),
});

// A page's own file holds what goes into the head, an empty line, and the body.
const frame = readFileSync(join(source, 'shared/page.html'), 'utf8');
for (const [folder, address] of Object.entries(pages)) {
  const page = join(out, `${address}.html`);
  const [head, ...body] = readFileSync(join(source, folder, 'page.html'), 'utf8').split('\n\n');
  let html = frame
    .replace('<!-- head -->', () => head)
    .replace('<!-- body -->', () => body.join('\n\n'));
  for (const [file, { entryPoint }] of Object.entries(metafile.outputs)) {
    const name = entryPoint && relative(join(source, folder), join(root, entryPoint));
    if (name) html = html.replaceAll(`"${name}"`, `"${relative(dirname(page), join(root, file))}"`);
  }
  mkdirSync(dirname(page), { recursive: true });
  writeFileSync(page, html);
}

if (extractLicenses !== false) {
  const files = Object.keys({ ...metafile.inputs, ...scriptFiles.inputs });
  writeFileSync(join(out, 'assets/SCORM/3rdpartylicenses.txt'), packageLicences(files));
}

// The H5P player brings the frame that its content runs in. That holds the H5P core, which is under
// the GPL, whatever the package says: it stays a file of its own, unchanged, with both licences and
// the way to its source beside it.
const player = join(root, 'node_modules/h5p-standalone');
const playerOut = join(out, 'assets/SCORM/dist');
for (const part of ['frame.bundle.js', 'styles/h5p.css', 'fonts/h5p-core-27.woff']) {
  cpSync(join(player, 'dist', part), join(playerOut, part));
}
cpSync(join(root, 'scripts/licences/GPL-3.0.txt'), join(playerOut, 'LICENSE-GPL-3.0.txt'));
cpSync(join(player, 'LICENSE'), join(playerOut, 'LICENSE-MIT.txt'));
const { name, version, repository } = JSON.parse(
  readFileSync(join(player, 'package.json'), 'utf8'),
);
const playerSource = repository.url.replace(/^git\+|\.git$/g, '');
writeFileSync(
  join(playerOut, 'README.txt'),
  `These files are part of ${name} ${version}, unchanged.

The H5P core in them (frame.bundle.js, styles, fonts) is under the GNU General Public License,
version 3: LICENSE-GPL-3.0.txt. The rest is under the MIT License: LICENSE-MIT.txt.

Source: ${playerSource}/tree/v${version}
Source of the H5P core: https://github.com/h5p/h5p-php-library
`,
);
