// Prints the Content-Security-Policy of the built pages, and leaves it beside them for the web server:
//
//   node scripts/policy.mjs [configuration]
import { build } from 'esbuild';
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildOptions, outputFolders, replacements } from './configuration.mjs';
import { root } from './setup.mjs';

const configuration = process.argv[2] ?? 'production';
const { site } = outputFolders(configuration);
const { fileReplacements } = buildOptions(configuration);
const { outputFiles } = await build({
  stdin: {
    contents: `export * from './environment'; export { policy as settings } from './policy';`,
    resolveDir: join(root, 'src/environments'),
  },
  bundle: true,
  write: false,
  format: 'esm',
  plugins: [replacements(fileReplacements)],
});
const { environment, settings } = await import(
  `data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`
);
const { externalHosts, outsideServices } = environment;
const { framingSites, scriptSites } = settings;

const html = readFileSync(join(site, 'index.html'), 'utf8');
const inline = [...html.matchAll(/<script>([^]*?)<\/script>/g)].map(
  ([, script]) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
);

const { googleTags, hotjar, matomo, engagementScripts } = outsideServices;
const { hosts, ...perDevice } = engagementScripts;
const analytics = [googleTags, hotjar, matomo, ...Object.values({ ...perDevice, ...hosts })]
  .filter(Boolean)
  .map((address) => new URL(address).origin);

const policy = {
  // What reads PDF files and codes is WebAssembly.
  'script-src': ["'self'", "'wasm-unsafe-eval'", ...inline, ...new Set(analytics), ...scriptSites],
  'worker-src': ["'self'", 'blob:'],
  'object-src': ["'none'"],
  'base-uri': ["'self'"],
  'form-action': ["'self'"],
  'frame-ancestors': ["'self'", ...framingSites],
};

/** Pages that must be allowed more than the others. */
const exceptions = {
  // H5P content brings scripts of its own, and fetches some from video sites.
  'assets/SCORM/LaunchH5P': {
    'script-src': ["'self'", "'unsafe-inline'", "'unsafe-eval'", 'https:'],
  },
  // Hands learners over by a form.
  'assets/SCORM/launchexternal': {
    'form-action': externalHosts.length > 0 ? ["'self'", ...externalHosts] : ['*'],
  },
};

const textOf = (policy) =>
  Object.entries(policy)
    .map(([name, sources]) => `${name} ${sources.join(' ')}`)
    .join('; ');
const policies = { '*': textOf(policy) };
for (const [page, more] of Object.entries(exceptions)) {
  policies[page] = textOf({ ...policy, ...more });
}
writeFileSync(join(site, 'content-security-policy.json'), JSON.stringify(policies, null, 2));

// The same for nginx, by file. A page's own name goes before the pattern for all of them.
const lines = Object.entries(policies).map(
  ([page, text]) => `  ${page === '*' ? '~\\.html$' : `/${page}.html`} "${text}";`,
);
writeFileSync(
  join(site, 'content-security-policy.conf'),
  `map $uri $learner_policy {\n${lines.join('\n')}\n}\n`,
);

console.log('\nContent-Security-Policy');
for (const [page, text] of Object.entries(policies)) {
  console.log(`\n  ${page === '*' ? 'all pages' : page}:\n  ${text}`);
}
