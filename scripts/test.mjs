// npm test: every check there is, on a machine that may have nothing but Node, npm and git.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import {
  ensureChromium,
  ensureFirefox,
  ensureInstalled,
  ensureNginx,
  ensureOldestChromium,
  ensurePort,
  root,
  run,
  runBeside,
} from './setup.mjs';

await ensurePort(4310, 'E2E_PORT');
ensureInstalled();
ensureChromium();
ensureOldestChromium();
ensureFirefox();
ensureNginx();
const reports = join(root, '.build/reports');
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

let passed = 0;
let failed = 0;

/** Told when it ends, since others run beside it. */
async function step(name, command, args, start = runBeside) {
  const { ok, output } = await start(command, args);
  console.log(`\n== ${name}\n${output}`);
  if (!ok) console.log(`${name} failed`);
  return ok;
}

async function check(name, command, args) {
  if (await step(name, command, args)) passed += 1;
  else failed += 1;
}

/** Adds up a runner's own report; a runner that fails without a failed test counts as one. */
async function tests(name, command, args, file, count, start) {
  const ok = await step(name, command, args, start);
  let result = { passed: 0, failed: 0 };
  try {
    result = count(JSON.parse(readFileSync(join(reports, file), 'utf8')));
  } catch {
    console.log(`${name} left no report`);
  }
  passed += result.passed;
  failed += !ok && result.failed === 0 ? 1 : result.failed;
}

async function readCode() {
  await check('format', 'prettier', ['--check', '--log-level=warn', '.']);
  await check('lint', 'eslint', ['.']);
  await check('types of tools and journeys', 'tsc', ['-p', 'tsconfig.node.json']);
  await tests(
    "the test LMS's own rules",
    'node',
    ['--test', '--test-reporter=./scripts/node-report.mjs', 'test-lms/**/*.test.ts'],
    'lms.json',
    (report) => report,
  );
}

async function runModules() {
  await tests(
    'module tests',
    'ng',
    ['test', '--reporters=default', '--reporters=json', '--output-file=.build/reports/unit.json'],
    'unit.json',
    (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests }),
  );
  await check('build', 'node', ['scripts/build.mjs']);
}

await Promise.all([readCode(), runModules()]);
await tests(
  'journeys',
  'playwright',
  ['test'],
  'e2e.json',
  ({ stats }) => ({ passed: stats.expected + stats.flaky, failed: stats.unexpected }),
  // Alone, and told as they go.
  (command, args) => ({ ok: run(command, args), output: '' }),
);

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 ? 0 : 1);
