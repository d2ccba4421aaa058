// How long the first page takes beside an empty Angular page with a router, on a phone and on a fast line.
// Seconds differ from machine to machine, so both are measured in turn; bytes and waits in a row do not.
import { type Browser, chromium, type Page } from '@playwright/test';
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

const root = process.cwd();
const port = Number(process.env['PORT'] ?? 4390);
const site = `http://localhost:${port}`;
const rounds = 5;

interface Line {
  latency: number;
  /** Kilobytes a second. */
  speed: number;
}
const phone: Line = { latency: 150, speed: 200 };
const fast: Line = { latency: 10, speed: 6000 };

interface Visit {
  ms: number;
  kilobytes: number;
  /** Answers that had to come one after the other. */
  inRow: number;
}

/** Does something with a page, and measures it until the text shows. */
async function measure(page: Page, line: Line, act: () => Promise<unknown>, shown: string) {
  const client = await page.context().newCDPSession(page);
  await client.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await client.send('Network.enable');
  await client.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: line.latency,
    downloadThroughput: line.speed * 1000,
    uploadThroughput: line.speed * 500,
  });
  const begun = new Map<string, number>();
  const answers: { from: number; to: number }[] = [];
  let bytes = 0;
  client.on('Network.requestWillBeSent', ({ requestId, timestamp, request }) => {
    if (request.url.startsWith('http')) begun.set(requestId, timestamp);
  });
  client.on('Network.loadingFinished', ({ requestId, timestamp, encodedDataLength }) => {
    const from = begun.get(requestId);
    if (from !== undefined) answers.push({ from, to: timestamp });
    bytes += encodedDataLength;
  });
  const start = performance.now();
  await act();
  // Asked in each frame: Playwright's own waiting looks twice a second.
  await page.waitForFunction(
    (text) =>
      [...document.querySelectorAll('h1, button, p')].some(
        (one) => one.textContent.trim() === text && one.checkVisibility(),
      ),
    shown,
    { polling: 'raf', timeout: 120_000 },
  );
  const ms = performance.now() - start;
  let [inRow, end] = [0, 0];
  for (const { from, to } of answers.toSorted((one, other) => one.to - other.to)) {
    if (from < end) continue;
    inRow++;
    end = to;
  }
  await client.detach();
  return { ms, kilobytes: bytes / 1000, inRow };
}

const middle = (visits: Visit[]) =>
  visits.toSorted((one, other) => one.ms - other.ms)[rounds >> 1]!;

/** The empty page on a port of its own, as small as the LMS sends ours. */
function serveEmptyPage() {
  const folder = join(root, '.build/empty-page');
  return createServer(({ url = '/' }, response) => {
    const file = join(folder, url === '/' ? 'index.html' : url);
    if (!existsSync(file)) return void response.writeHead(404).end();
    const type = file.endsWith('.js') ? 'text/javascript' : 'text/html';
    response.writeHead(200, { 'Content-Type': type, 'Content-Encoding': 'br' });
    response.end(brotliCompressSync(readFileSync(file)));
  }).listen(0);
}

async function signIn(page: Page) {
  await page.locator('input[autocomplete="username"]').fill('maya');
  await page.locator('input[type="password"]').fill('Learn-2027');
}
const courses = 'Courses';

async function run(browser: Browser, emptyPage: string) {
  const fresh = (storageState?: string) =>
    browser.newContext({ storageState, serviceWorkers: 'block' }).then((one) => one.newPage());
  const session = join(root, '.build/bench/session.json');
  const first = await fresh();
  await first.goto(`${site}/login`);
  await signIn(first);
  await first.keyboard.press('Enter');
  await first.waitForURL(/\/b2b\//);
  await first.getByRole('heading', { level: 1 }).waitFor();
  await first.context().storageState({ path: session });
  await first.context().close();

  const open = (line: Line, address: string, shown: string, state?: string) => async () => {
    const page = await fresh(state);
    const visit = await measure(
      page,
      line,
      () => page.goto(address, { waitUntil: 'commit' }),
      shown,
    );
    await page.context().close();
    return visit;
  };
  const afterSignIn = async () => {
    const page = await fresh();
    await page.goto(`${site}/login`);
    await signIn(page);
    // Nobody types faster.
    await page.waitForTimeout(3000);
    const visit = await measure(page, phone, () => page.keyboard.press('Enter'), courses);
    await page.context().close();
    return visit;
  };
  const empty = (line: Line) => open(line, emptyPage, 'Empty');

  console.log(`\n${'The start'.padEnd(46)}   empty page          ours     at most`);
  for (const [what, ours, theirs, most] of [
    ['sign-in page, phone', open(phone, `${site}/login`, 'Sign in'), empty(phone), 1.9],
    [
      'page with a session, phone',
      open(phone, `${site}/b2b/elearn`, courses, session),
      empty(phone),
      1.7,
    ],
    ['courses after "Sign in", phone', afterSignIn, empty(phone), 1.2],
    ['sign-in page, fast line', open(fast, `${site}/login`, 'Sign in'), empty(fast), 3],
  ] as const) {
    const own: Visit[] = [];
    const other: Visit[] = [];
    for (let round = 0; round < rounds; round++) {
      other.push(await theirs());
      own.push(await ours());
    }
    const [one, two] = [middle(own), middle(other)];
    const times = (one.ms / two.ms).toFixed(1);
    const columns = [two, one].map(
      ({ ms, kilobytes, inRow }) =>
        `${ms.toFixed(0)} ms, ${kilobytes.toFixed(0)} kB, ${inRow} in a row`,
    );
    console.log(what.padEnd(32), columns.join(' | '), `| ${times} times, at most ${most}`);
  }
}

const path = `${join(root, 'node_modules/.bin')}:${process.env['PATH']}`;
const command = (name: string, args: string[], env = {}) =>
  spawn(name, args, { stdio: 'ignore', env: { ...process.env, PATH: path, ...env } });
const done = (name: string, args: string[]) =>
  new Promise<void>((resolve, reject) => {
    command(name, args).on('exit', (code) =>
      code === 0 ? resolve() : reject(new Error(`${name} ${args.join(' ')} failed`)),
    );
  });

if (!process.env['BENCH_BUILT']) await done('node', ['scripts/build.mjs']);
await done('ng', ['build', 'empty-page']);
const lms = command('node', ['test-lms/server.ts'], { PORT: String(port) });
const server = serveEmptyPage();
const executablePath = process.env['CHROMIUM_PATH'] || undefined;
const browser = await chromium.launch({ executablePath });
try {
  await run(browser, `http://localhost:${(server.address() as AddressInfo).port}/`);
} finally {
  await browser.close();
  lms.kill();
  server.close();
}
