// npm test: every check there is, on a machine that may have nothing but Node, npm and git.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import {
  ensureChromium,
  ensureInstalled,
  ensureOldestChromium,
  ensurePort,
  root,
  run,
} from './setup.mjs';

await ensurePort(4310, 'E2E_PORT');
ensureInstalled();
ensureChromium();
ensureOldestChromium();
const reports = join(root, '.build/reports');
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

let passed = 0;
let failed = 0;

function step(name, command, args) {
  console.log(`\n== ${name}`);
  const ok = run(command, args);
  if (!ok) console.log(`${name} failed`);
  return ok;
}

function check(name, command, args) {
  if (step(name, command, args)) passed += 1;
  else failed += 1;
}

/** Adds up a runner's own report; a runner that fails without a failed test counts as one. */
function tests(name, command, args, file, count) {
  const ok = step(name, command, args);
  let result = { passed: 0, failed: 0 };
  try {
    result = count(JSON.parse(readFileSync(join(reports, file), 'utf8')));
  } catch {
    console.log(`${name} left no report`);
  }
  passed += result.passed;
  failed += !ok && result.failed === 0 ? 1 : result.failed;
}

check('format', 'prettier', ['--check', '--log-level=warn', '.']);
check('lint', 'eslint', ['.']);
check('types of tools and journeys', 'tsc', ['-p', 'tsconfig.node.json']);
tests(
  'module tests',
  'ng',
  ['test', '--reporters=default', '--reporters=json', '--output-file=.build/reports/unit.json'],
  'unit.json',
  (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests }),
);
tests(
  "the test LMS's own rules",
  'node',
  ['--test', '--test-reporter=./scripts/node-report.mjs', 'test-lms/**/*.test.ts'],
  'lms.json',
  (report) => report,
);
check('build', 'node', ['scripts/build.mjs']);
tests('journeys', 'playwright', ['test'], 'e2e.json', ({ stats }) => ({
  passed: stats.expected + stats.flaky,
  failed: stats.unexpected,
}));

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed === 0 ? 0 : 1);
