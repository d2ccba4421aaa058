// What every command needs before it starts. Plain JavaScript: it also runs on the machine's own,
// perhaps older, Node, before the packages (and with them the right Node) are there.
import { spawn, spawnSync } from 'node:child_process';
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readFileSync,
  renameSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliDecompressSync } from 'node:zlib';

export const root = fileURLToPath(new URL('..', import.meta.url));

const bin = join(root, 'node_modules', '.bin');

/** In the project, with its output handed through, the installed Node and tools first on the PATH. */
const settings = (options = {}) => ({
  cwd: root,
  stdio: 'inherit',
  shell: process.platform === 'win32',
  ...options,
  env: { ...process.env, PATH: bin + delimiter + process.env.PATH, ...options.env },
});

/** Runs a command to its end; gives true when it went well. */
export const run = (command, args, options) =>
  spawnSync(command, args, settings(options)).status === 0;

/** The same beside other commands, whose output it must not mix with: gives its own at the end. */
export const runBeside = (command, args) =>
  new Promise((resolve) => {
    const child = spawn(command, args, settings({ stdio: ['ignore', 'pipe', 'pipe'] }));
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text) => (output += text));
    }
    child.on('error', (error) => (output += error.message));
    child.on('close', (status) => resolve({ ok: status === 0, output }));
  });

/** Starts a server. It ends with this command, and this command with it. */
export function serve(command, args, options) {
  const server = spawn(command, args, settings(options));
  server.on('exit', (code) => process.exit(code ?? 0));
  process.on('exit', () => server.kill());
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit());
}

function fail(message) {
  console.error(message);
  process.exit(1);
}

/** The port of the setting, or the usual one; 0 finds one. Says what to change when it is in use. */
export async function ensurePort(usual, setting = '') {
  const asked = Number(process.env[setting] || usual);
  const probe = createServer();
  const problem = await new Promise((resolve) => {
    probe.once('error', resolve).listen(asked, resolve);
  });
  if (problem?.code === 'EADDRINUSE') {
    const command = `${setting}=${asked + 1} npm run ${process.env.npm_lifecycle_event}`;
    fail(`Port ${asked} is in use. Stop what runs there, or choose another one: ${command}`);
  }
  const port = probe.address()?.port ?? asked;
  probe.close();
  return port;
}

const lock = join(root, 'package-lock.json');
/** As npm left it, and the lock file that it worked from. */
const installed = join(root, 'node_modules/.package-lock.json');
const installedFrom = join(root, 'node_modules/.installed-from.json');

function isInstalled() {
  if (!existsSync(installed)) return false;
  if (statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return true;
  // A checkout writes the lock file anew, mostly as it was.
  return existsSync(installedFrom) && readFileSync(installedFrom).equals(readFileSync(lock));
}

/** Installs the packages when they are missing or others than the lock file names. */
export function ensureInstalled() {
  if (isInstalled()) return;
  console.log('Installing packages ...');
  if (!run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])) {
    fail('The packages could not be installed. Check the network and try again.');
  }
  copyFileSync(lock, installedFrom);
}

function onPath(names) {
  // Debian keeps servers apart from what everybody runs.
  for (const folder of [...process.env.PATH.split(delimiter), '/usr/sbin']) {
    for (const name of names) {
      const path = join(folder, name);
      if (existsSync(path)) return path;
    }
  }
  return undefined;
}

/**
 * The path of the Chromium for the browser tests, when there is one outside Playwright. The one that never shows
 * a window takes a third less of the processors for the same pages.
 */
export const chromium = () =>
  process.env.CHROMIUM_PATH ||
  onPath([
    'chromium-headless-shell',
    'chromium',
    'chromium-browser',
    'google-chrome',
    'google-chrome-stable',
  ]);

/** Installs the first of Debian's packages that brings what `find` looks for. Only root can. */
function installFromDebian(names, find) {
  if (process.getuid?.() !== 0 || !onPath(['apt-get'])) return;
  const quiet = { stdio: ['ignore', 'ignore', 'inherit'] };
  run('apt-get', ['update'], quiet);
  for (const name of names) {
    run('apt-get', ['install', '-y', '--no-install-recommends', name], quiet);
    if (find()) return;
  }
}

export function ensureChromium() {
  if (chromium()) return;
  console.log('Installing Chromium for the browser tests ...');
  installFromDebian(['chromium-headless-shell', 'chromium'], chromium);
  if (chromium()) return;
  if (run('npx', ['playwright', 'install', 'chromium'])) return;
  fail(
    'The browser tests need Chromium. Install it so that "chromium" is on the PATH, ' +
      'or set CHROMIUM_PATH to its full path.',
  );
}

export const firefox = () => onPath(['firefox-esr', 'firefox']);

export function ensureFirefox() {
  if (firefox()) return;
  console.log('Installing Firefox for the browser tests ...');
  installFromDebian(['firefox-esr'], firefox);
  if (!firefox()) console.log('There is no Firefox: its journeys are left out.');
}

export const nginx = () => onPath(['nginx']);

export function ensureNginx() {
  if (nginx()) return;
  // Where services run, the package would start one for good.
  if (!existsSync('/run/systemd/system')) {
    console.log('Installing nginx, to try docs/nginx.conf ...');
    installFromDebian(['nginx-light'], nginx);
  }
  if (!nginx()) console.log('There is no nginx: docs/nginx.conf is not tried.');
}

/** The oldest Chromium that the client promises to work in. An npm package carries one for Linux. */
const oldest = {
  package: '@sparticuz/chromium@119.0.2',
  folder: join(root, '.build/chromium-119'),
};
const oldestPath = join(oldest.folder, 'chromium');

export const oldestChromium = () => (existsSync(oldestPath) ? oldestPath : undefined);

export function ensureOldestChromium() {
  if (oldestChromium()) return;
  if (process.platform !== 'linux' || process.arch !== 'x64') {
    console.log('Chromium 119 is there for Linux on x64 alone: its journeys are left out.');
    return;
  }
  console.log('Installing Chromium 119 for the browser tests ...');
  mkdirSync(oldest.folder, { recursive: true });
  const quiet = ['--no-save', '--no-audit', '--no-fund', '--loglevel=error'];
  if (!run('npm', ['install', '--prefix', oldest.folder, ...quiet, oldest.package])) {
    fail('Chromium 119 could not be installed. Check the network and try again.');
  }
  const packed = join(oldest.folder, 'node_modules/@sparticuz/chromium/bin/chromium.br');
  // Under its name only once it is whole.
  writeFileSync(`${oldestPath}.new`, brotliDecompressSync(readFileSync(packed)), { mode: 0o755 });
  renameSync(`${oldestPath}.new`, oldestPath);
}
