// What every command needs before it starts. Plain JavaScript: it also runs on the machine's own,
// perhaps older, Node, before the packages (and with them the right Node) are there.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

const bin = join(root, 'node_modules', '.bin');

/** The environment in which the installed Node and tools come first. */
const toolEnv = () => ({ ...process.env, PATH: bin + delimiter + process.env.PATH });

/** Runs a command in the project and hands its output through; gives true when it went well. */
export function run(command, args, options = {}) {
  const shell = process.platform === 'win32';
  const env = { ...toolEnv(), ...options.env };
  const result = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell, ...options, env });
  return result.status === 0;
}

function fail(message) {
  console.error(message);
  process.exit(1);
}

/** Installs the packages when they are missing or older than the lock file. */
export function ensureInstalled() {
  const installed = join(root, 'node_modules', '.package-lock.json');
  const lock = join(root, 'package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return;
  console.log('Installing packages ...');
  if (!run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])) {
    fail('The packages could not be installed. Check the network and try again.');
  }
}

function onPath(names) {
  for (const folder of process.env.PATH.split(delimiter)) {
    for (const name of names) {
      const path = join(folder, name);
      if (existsSync(path)) return path;
    }
  }
  return undefined;
}

const chromium = () =>
  process.env.CHROMIUM_PATH ||
  onPath(['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']);

/** The path of a Chromium for the browser tests; "" when Playwright has one of its own. */
export function ensureChromium() {
  const found = chromium();
  if (found) return found;
  console.log('Installing Chromium for the browser tests ...');
  if (process.getuid?.() === 0 && onPath(['apt-get'])) {
    const quiet = { stdio: ['ignore', 'ignore', 'inherit'] };
    run('apt-get', ['update'], quiet);
    run('apt-get', ['install', '-y', '--no-install-recommends', 'chromium'], quiet);
    const installed = chromium();
    if (installed) return installed;
  }
  if (run('npx', ['playwright', 'install', 'chromium'])) return '';
  return fail(
    'The browser tests need Chromium. Install it so that "chromium" is on the PATH, ' +
      'or set CHROMIUM_PATH to its full path.',
  );
}
