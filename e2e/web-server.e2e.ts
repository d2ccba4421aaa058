// The built site behind nginx, set up as docs/nginx.conf says, with the test LMS behind it.
import type { Locator, Page } from '@playwright/test';
import { spawn } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { get } from 'node:https';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { nginx } from '../scripts/setup.mjs';
import { certificate } from '../test-lms/certificate.ts';
import { expect, test as base } from './fixture';
import { enciphered } from './launch';

const lms = `http://127.0.0.1:${process.env['E2E_PORT'] ?? 4310}`;
const site = resolve('dist');

/**
 * Port 0 lets the system choose one that is free. The probe is closed before the number is given
 * out, since nginx could not listen there while it is held.
 */
async function freePort() {
  const probe = createServer();
  await new Promise<void>((ready) => probe.listen(0, '127.0.0.1', ready));
  const { port } = probe.address() as AddressInfo;
  await new Promise((closed) => probe.close(closed));
  return port;
}

/**
 * Any answer counts, whatever its status, and a refused connection gives `false` instead of
 * failing, so a poll can simply ask again. The certificate is one for tests, so it goes unchecked
 * here.
 */
const isUp = (port: number) =>
  new Promise<boolean>((resolve) => {
    const asked = get({ port, host: '127.0.0.1', rejectUnauthorized: false, agent: false });
    // `resume` lets the body run off unread so that the connection can end; it gives back the
    // answer itself, which `!!` turns into `true`.
    asked.on('response', (answer) => resolve(!!answer.resume()));
    asked.on('error', () => resolve(false));
  });

/** The documented site with this machine's places, and around it what a system's own nginx.conf says. */
async function writeConfiguration(folder: string, port: number) {
  // The keys are texts exactly as they stand in `docs/nginx.conf`; whoever changes one there must
  // change it here, or it stays as documented. The certificate's place is a path without its
  // ending, so that `.crt` and `.key` lead to the two files written below.
  const places = {
    'listen 443': `listen 127.0.0.1:${port}`,
    'listen 80': `listen 127.0.0.1:${await freePort()}`,
    '/etc/ssl/private/learn.example': join(folder, 'site'),
    '/srv/learner-client': site,
    'http://lms.example': lms,
    '/var/log/nginx': folder,
  };
  const documented = readFileSync('docs/nginx.conf', 'utf8');
  const own = Object.entries(places).reduce(
    (text, [place, here]) => text.replaceAll(place, here),
    documented,
  );
  // nginx keeps a folder for each of these, by default in places of the system. `proxy` becomes
  // `proxy_temp_path`, followed by a folder of that name inside the temporary one.
  const temporary = ['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'];
  writeFileSync(join(folder, 'site.crt'), certificate.cert);
  writeFileSync(join(folder, 'site.key'), certificate.key);
  writeFileSync(join(folder, 'site.conf'), own);
  // `daemon off` keeps nginx in the process that was spawned, so ending that process ends the
  // server.
  writeFileSync(
    join(folder, 'nginx.conf'),
    `user root;
    daemon off;
    pid ${folder}/pid;
    events {}
    http {
      include /etc/nginx/mime.types;
      default_type application/octet-stream;
      ${temporary.map((name) => `${name}_temp_path ${folder}/${name};`).join(' ')}
      include ${folder}/site.conf;
    }`,
  );
}

interface WebServer {
  port: number;
  /**
   * A function, because the log grows during a test: each call reads the file as it is then.
   */
  log: () => string;
}

/**
 * The server belongs to the worker, so the tests of one worker share it and its log.
 * `organisation` builds on it and passes on its port, so that pages are reached through nginx.
 */
const test = base.extend<object, { webServer: WebServer }>({
  webServer: [
    async ({}, use) => {
      const folder = mkdtempSync(join(tmpdir(), 'learner-site-'));
      const port = await freePort();
      await writeConfiguration(folder, port);
      // Errors go to the output of the test run, where a mistake in the configuration shows up.
      // The `!` rests on the skip further down, which keeps tests from running without nginx.
      const server = spawn(nginx()!, ['-e', 'stderr', '-c', join(folder, 'nginx.conf')], {
        stdio: ['ignore', 'ignore', 'inherit'],
      });
      // Listened for right after the start, so that the exit is noticed even if it comes before
      // anybody waits for it.
      const ended = new Promise((resolve) => server.once('exit', resolve));
      await expect.poll(() => isUp(port)).toBe(true);
      await use({ port, log: () => readFileSync(join(folder, 'learner-client.log'), 'utf8') });
      server.kill();
      // nginx may still write to its folder until it has ended, so the folder goes only after
      // that.
      await ended;
      rmSync(folder, { recursive: true });
    },
    { scope: 'worker' },
  ],
  organisation: async ({ webServer }, use) =>
    use({
      port: webServer.port,
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety', Topic_Description: '' }],
        courses: [
          { ...file, id: 1, name: 'Our plan', downloadURL: '/Courses/media/fire-plan.pdf' },
          { ...file, id: 2, name: 'Ways out', downloadURL: '/Courses/media/first-aid.png' },
        ],
        learningPaths: [
          { REF_LP_ID: 7, LearningPath_Name: 'Fire', steps: [{ Step: 'ELEARNING', ModuleID: 2 }] },
        ],
      },
    }),
});
/**
 * Stands below the fixture that spreads it, which works because the fixture runs only after the
 * whole module has loaded.
 */
const file = { topicId: 1, type: 'Single File Course' };

test.skip(!nginx(), 'There is no nginx.');
test.use({ ignoreHTTPSErrors: true });

/** The picture has come, whole. */
const expectPicture = (picture: Locator) => expect(picture).toHaveJSProperty('naturalWidth', 900);
const start = (page: Page) => page.getByRole('button', { name: 'Start' }).first().click();

test(
  'a document and a course of a path come through',
  { tag: '@browsers' },
  async ({ page, signIn }) => {
    test.slow();
    await signIn();
    await page.goto(`/b2b/elearn/courses/${enciphered('1')}/details/${enciphered('1')}`);
    await start(page);
    await expect(page.locator('.pdfViewer canvas').first()).toBeVisible();

    await page.goto(`/b2b/learningpath/masterdetails/${enciphered('7')}`);
    // The wait begins before the click, or a window that opens quickly could be missed.
    const opened = page.waitForEvent('popup');
    await start(page);
    await expectPicture((await opened).locator('img').first());
  },
);

test('a new profile picture comes through', async ({ page, signIn }) => {
  await signIn(undefined, '/b2b/user/profile');
  await page.getByRole('button', { name: 'Change picture' }).click();
  const dialog = page.getByRole('dialog', { name: 'Your picture' });
  const buffer = readFileSync('test-lms/content/media/first-aid.png');
  // The name has no ending, so only the type given here says that this is a PNG.
  await dialog.locator('input').setInputFiles({ name: 'me', mimeType: 'image/png', buffer });
  await dialog.getByRole('button', { name: 'Use this picture' }).click();
  await expectPicture(page.locator('#myHeadericon'));
});

const forEver = /immutable/;
const saved = 'attachment';
/**
 * The built script has a changing part in its name, so it is looked up in `dist`, which must
 * therefore be built before the tests are loaded.
 */
const script = readdirSync(site).find((name) => /^main-.*js$/.test(name));
/**
 * The version is part of the worker's address below. A new version gets a new address, which is
 * why the old one may be cached for ever.
 */
const { version } = JSON.parse(readFileSync('node_modules/pdfjs-dist/package.json', 'utf8'));

/** Addresses, with the headers that must come with them; `null` for one that must not. */
const answers: [string, Record<string, RegExp | string | null>][] = [
  ['/login?password=secret', { 'cache-control': 'no-cache', 'content-security-policy': /sha256/ }],
  ['/b2b/elearn;crunch=secret', { 'content-type': /html/, 'permissions-policy': /unload/ }],
  ['/assets/SCORM/Launch?data=secret', { 'cache-control': 'no-store', 'content-type': /html/ }],
  ['/assets/SCORM/LaunchH5P', { 'content-security-policy': /unsafe-eval/ }],
  [`/${script}`, { 'cache-control': forEver, 'content-type': /javascript/ }],
  [`/assets/pdf/${version}/worker.js`, { 'cache-control': forEver, 'content-type': /javascript/ }],
  ['/ngsw.json', { 'cache-control': 'no-cache' }],
  ['/stand-in-files.js', { 'cache-control': 'no-cache' }],
  ['/assets/i18n/en.json', { 'cache-control': 'no-cache' }],
  ['/assets/SCORM/dist/frame.bundle.js', { 'cache-control': 'no-cache' }],
  [
    '/Courses/media/first-aid.png',
    { 'content-security-policy': null, 'permissions-policy': /unload/ },
  ],
  ['/Uploads/a.png', { 'content-disposition': null }],
  ['/Uploads/a.svg', { 'content-disposition': saved }],
  ['/Uploads/a.html', { 'content-disposition': saved }],
];

test('files come with the headers that protect and renew them, and no secret gets into the log', async ({
  domain,
  request,
  webServer,
}) => {
  const uploads = { '/Uploads/a.png': '', '/Uploads/a.svg': '', '/Uploads/a.html': '' };
  await domain.change({ data: { uploads } });
  const { host, href } = new URL('/login?secret', domain.url);
  const ask = (path: string) =>
    request.get(`https://127.0.0.1:${webServer.port}${path}`, { headers: { host, referer: href } });

  // Soft checks let the loop go on after a failure, so one run shows all addresses and headers
  // that are wrong.
  for (const [path, expected] of answers) {
    const answer = await ask(path);
    const headers = answer.headers();
    expect.soft(answer.status(), path).toBe(200);
    expect.soft(headers['x-content-type-options'], path).toMatch(/^nosniff/);
    expect.soft(headers['strict-transport-security'], path).toBeTruthy();
    for (const [name, value] of Object.entries(expected)) {
      // A missing header is read as empty text, and `null` asks for just that: `/Uploads/a.png`
      // must come without `content-disposition`. A plain string only has to occur in the value, so
      // `no-cache` may have company.
      expect.soft(headers[name] ?? '', `${path}: ${name}`).toMatch(value ?? /^$/);
    }
  }
  // A missing asset must be reported as missing, not answered with the app's page.
  expect((await ask('/assets/missing.json')).status()).toBe(404);
  // The quote directly after the path shows that `?data=secret` was cut off. It also proves that
  // requests were logged at all; with an empty log, the next line would pass for nothing.
  expect(webServer.log()).toContain('/assets/SCORM/Launch"');
  expect(webServer.log()).not.toContain('secret');
});
