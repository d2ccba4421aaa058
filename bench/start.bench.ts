// How long the first page takes beside an empty Angular page with a router, on a phone and on a fast line, for
// newcomers and for learners who come back.
// Seconds differ from machine to machine, so both are measured in turn; bytes and waits in a row do not.
import { type Browser, type BrowserContext, chromium, type Page } from '@playwright/test';
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { type AddressInfo, connect, createServer as createLine, type Server } from 'node:net';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';

const root = process.cwd();
const port = Number(process.env['PORT'] ?? 4390);
const rounds = 5;

interface Line {
  /** Milliseconds until a question arrives. */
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

const lines: Server[] = [];

/**
 * The address of a server at the end of such a line. The browser can slow its pages down, but not what their
 * service worker asks.
 */
function through({ latency, speed }: Line, target: number): Promise<string> {
  const until = (time: number) =>
    new Promise((resolve) => setTimeout(resolve, time - performance.now()));
  let answers = Promise.resolve();
  const line = createLine((near) => {
    const far = connect(target, 'localhost');
    let questions = Promise.resolve();
    near.on('data', (part) => {
      const arrives = performance.now() + latency;
      questions = questions.then(() => until(arrives)).then(() => void far.write(part));
    });
    far.on('data', (part) => {
      answers = answers
        .then(() => until(performance.now() + part.length / speed))
        .then(() => void near.write(part));
    });
    near.on('close', () => far.destroy()).on('error', () => far.destroy());
    far.on('close', () => void answers.then(() => near.destroy())).on('error', () => undefined);
  });
  lines.push(line);
  return new Promise((resolve) =>
    line.listen(0, () => resolve(`http://localhost:${(line.address() as AddressInfo).port}`)),
  );
}

/** Does something with a page, and measures it until the text shows. */
async function measure(page: Page, act: () => Promise<unknown>, shown: string): Promise<Visit> {
  const client = await page.context().newCDPSession(page);
  await client.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await client.send('Network.enable');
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
const home = 'Home';

async function run(browser: Browser, emptyPort: number) {
  const [site, fastSite] = [await through(phone, port), await through(fast, port)];
  const [empty, fastEmpty] = [await through(phone, emptyPort), await through(fast, emptyPort)];
  const fresh = () => browser.newContext({ serviceWorkers: 'block' });

  const open = (address: string, shown: string, context?: BrowserContext) => async () => {
    const page = await (context ?? (await fresh())).newPage();
    const visit = await measure(page, () => page.goto(address, { waitUntil: 'commit' }), shown);
    await (context ? page : page.context()).close();
    return visit;
  };
  const afterSignIn = async () => {
    const page = await (await fresh()).newPage();
    await page.goto(`${site}/login`);
    await signIn(page);
    // Nobody types faster.
    await page.waitForTimeout(3000);
    const visit = await measure(page, () => page.keyboard.press('Enter'), home);
    await page.context().close();
    return visit;
  };
  /** By the third visit the browser keeps all that the page needs. */
  const comeBack = async () => {
    const learner = await browser.newContext();
    const page = await learner.newPage();
    await page.goto(`${site}/login`);
    await signIn(page);
    await page.keyboard.press('Enter');
    await page.getByRole('heading', { level: 1, name: home }).waitFor();
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.reload({ waitUntil: 'networkidle' });
    // A session ends with its last page: this one stays.
    return learner;
  };

  console.log(`\n${'The start'.padEnd(32)} empty page | ours`);
  const learner = await comeBack();
  for (const [what, ours, theirs, most] of [
    ['sign-in page, phone', open(`${site}/login`, 'Sign in'), open(empty, 'Empty'), 2.3],
    ['home after "Sign in", phone', afterSignIn, open(empty, 'Empty')],
    [
      'home, back the next day, phone',
      open(`${site}/b2b/index`, home, learner),
      open(empty, 'Empty'),
    ],
    ['sign-in page, fast line', open(`${fastSite}/login`, 'Sign in'), open(fastEmpty, 'Empty')],
  ] as const) {
    const own: Visit[] = [];
    const other: Visit[] = [];
    for (let round = 0; round < rounds; round++) {
      other.push(await theirs());
      own.push(await ours());
    }
    const [one, two] = [middle(own), middle(other)];
    const times = (one.ms / two.ms).toFixed(2);
    const columns = [two, one].map(
      ({ ms, kilobytes, inRow }) =>
        `${ms.toFixed(0)} ms, ${kilobytes.toFixed(0)} kB, ${inRow} in a row`,
    );
    const limit = most ? `, at most ${most}` : '';
    console.log(what.padEnd(32), columns.join(' | '), `| ${times} times${limit}`);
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
  await run(browser, (server.address() as AddressInfo).port);
} finally {
  await browser.close();
  lms.kill();
  for (const one of [server, ...lines]) one.close();
}
