// What every journey stands on: an organisation of its own in the test LMS, opened as its own host.
//
//   import { expect, test } from './fixture';
//
//   test.use({ organisation: { switches: { rbtIsCaptchaApplicable: 'Yes' }, data: { courses: [...] } } });
//
//   test('a learner finds a course', async ({ page, domain, signIn }) => {
//     await domain.answer('GET v1/courses/Details', { status: 500, times: 1 });
//     await signIn('sam', '/b2b/elearn');
//     ...
//     expect(await domain.journal('POST v1/courses/Status')).toHaveLength(1);
//   });
//
// - `organisation: { demo: true }` begins with all that the demo organisation holds (test-lms/demo),
//   `demo: 'consumers'` with the one whose investors and distributors have accounts of their own.
// - `phone: { system: 'android' }` runs the app as a phone app; `device` then plays the person and the
//   network.
// - The app's service worker is in charge from the second page on, and fetches the app's scripts: `context.route`
//   sees those, `page.route` doesn't. The API's calls and content go past it. A phone has a worker of its own.
// - The server answers late and out of order, as servers do (`answerTime`). `domain.answer` also makes it fail for a
//   moment (`{ status: 503, times: 1 }`) or say nothing (`{ lost: 'answer', times: 1 }`), while the browser
//   takes itself for online.
// - `pass(30_000)` is the time that people take, at another site's page or for a mail.
// - A journey fails when a request had a bad signature or was not as agreed, or the page an error that it did not expect:
//   `expectProblem(/text/)` names one that belongs to the journey.
import {
  test as base,
  expect,
  type Browser,
  type BrowserContext,
  type Page,
} from '@playwright/test';
import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Domain as StoredDomain, Switches, User } from '../test-lms/domain.ts';
import type { JournalEntry } from '../test-lms/journal.ts';
import type { PreparedAnswer } from '../test-lms/prepared-answers.ts';

const port = Number(process.env['E2E_PORT'] ?? 4310);

export interface Organisation {
  /** How the name of its host begins. */
  host?: string;
  /** Where its pages are asked for, by https, when a web server of its own stands before the LMS. */
  port?: number;
  switches?: Switches;
  users?: User[];
  /**
   * Begin with the demo organisation's data, or with that of the one with consumers; what is given here
   * replaces it by name.
   */
  demo?: boolean | 'consumers';
  /** The data of the LMS's areas, by name (test-lms/areas, `domainData`). */
  data?: Record<string, unknown>;
  /** How late the API answers at most, in milliseconds; each call takes a time of its own. */
  answerTime?: number;
}

/** What the stand-in phone is like (`StandInSettings` of src/device). */
export interface PhoneSettings {
  system?: 'android' | 'ios';
  connection?: 'wifi' | 'cellular' | 'unknown' | 'none';
  biometrics?: 'recognised' | 'refused' | 'none';
  qrCode?: string;
  position?: { latitude: number; longitude: number };
  appVersion?: string;
  /** Settings of the build (src/environments) that differ from those of this one. */
  build?: Record<string, unknown>;
}

/** What a person, the network or a push can do to it (`globalThis.standInDevice`). */
interface PhoneControl {
  connect(connection: PhoneSettings['connection']): void;
  pressBack(): void;
  pause(): void;
  resume(): void;
  push(message: Record<string, unknown>, tapped?: boolean): void;
  sendCloudMessage(message: Record<string, unknown>): void;
  readonly asked: string[];
}

/** The learner whom every organisation has unless a journey names others. */
export const learner: User = {
  id: 1,
  UserCode: 'sam',
  password: 'Pass-word1',
  FirstName: 'Sam',
  LastName: 'Rivers',
  Email: 'sam.rivers@test.example',
};

async function control<T>(method: string, path: string, body?: unknown): Promise<T> {
  const answer = await fetch(`http://127.0.0.1:${port}/__control/domains${path}`, {
    method,
    body: JSON.stringify(body),
  });
  if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${await answer.text()}`);
  return (await answer.json()) as T;
}

/** Journeys begin at the courses: the demo's home page has much that they aren't about. */
const modules = (
  JSON.parse(readFileSync('test-lms/demo/modules.json', 'utf8')) as { Name: string }[]
).filter(({ Name }) => Name !== 'HOME');

/** An organisation in the test LMS, as a journey sets and reads it. */
export class Domain {
  readonly id: number;
  readonly url: string;
  readonly apiSecretKey: string;
  private readonly users: User[];

  private constructor(url: string, { id, apiSecretKey, data }: StoredDomain) {
    this.id = id;
    this.apiSecretKey = apiSecretKey;
    this.url = url;
    this.users = data['users'] as User[];
  }

  static async make(organisation: Organisation = {}, zone = 'learn.example') {
    const { host: name = 't', switches, users, demo, data, answerTime = 600 } = organisation;
    const scheme = zone.endsWith('localhost') ? 'http' : 'https';
    const host = `${name}${randomBytes(5).toString('hex')}.${zone}`;
    const url = `${scheme}://${host}:${organisation.port ?? port}`;
    const people = users ?? (demo ? undefined : [learner]);
    const all = {
      ...(demo === true && { modules }),
      ...(people && { users: people }),
      ...(switches && { switches }),
      ...data,
    };
    return new Domain(
      url,
      await control('POST', '', { addresses: [url], answerTime, demo, data: all }),
    );
  }

  user(code = this.users[0]?.UserCode): User {
    const found = this.users.find(({ UserCode }) => UserCode === code);
    if (!found) throw new Error(`The organisation has no user ${code}.`);
    return found;
  }

  /** Changes switches (singly) and areas' data (whole); clients that have loaded them keep the old ones. */
  async change({
    switches,
    users,
    data,
  }: Omit<Organisation, 'demo' | 'host' | 'answerTime'>): Promise<void> {
    const changes = { ...(users && { users }), ...(switches && { switches }), ...data };
    await control('PATCH', `/${this.id}`, { data: changes });
    if (users) this.users.splice(0, Infinity, ...users);
  }

  /** Tells clients that the settings have changed, so that they load them again. */
  async announceChange(): Promise<void> {
    await control('PATCH', `/${this.id}`, { changed: true });
  }

  /** What an area of the LMS holds now. */
  async data<T>(name: string): Promise<T> {
    return (await control<StoredDomain>('GET', `/${this.id}`)).data[name] as T;
  }

  /** The one-time code that the server sent last. A page asks for the first one before it has been sent. */
  async lastCode(): Promise<string> {
    const last = async () =>
      (await this.data<{ code: string }[] | undefined>('oneTimePasswords'))?.at(-1)?.code;
    await expect.poll(last).toBeTruthy();
    return (await last())!;
  }

  /** Answers "GET v1/..." (or a file's path) as given; with `late` alone the answer stays the server's. */
  async answer(call: string, answer: Omit<PreparedAnswer, 'method' | 'path'>): Promise<void> {
    const [path = '', method] = call.split(' ').reverse();
    await control('POST', `/${this.id}/answers`, { ...answer, method, path });
  }

  async answerAsUsual(): Promise<void> {
    await control('DELETE', `/${this.id}/answers`);
  }

  /** Sets the server's clock ahead of the machine's. */
  async moveClock(milliseconds: number): Promise<void> {
    await control('PATCH', `/${this.id}`, { clockOffset: milliseconds });
  }

  /** The API's requests so far; "POST v1/courses/Status" gives those alone. */
  async journal(call = ''): Promise<JournalEntry[]> {
    const entries = await control<JournalEntry[]>('GET', `/${this.id}/journal`);
    const wanted = call.toLowerCase();
    return entries.filter(({ method, path }) => {
      const name = `${method} ${path.replace(/\?.*/s, '')}`.toLowerCase();
      return !wanted || name === wanted;
    });
  }

  async remove(): Promise<void> {
    await control('DELETE', `/${this.id}`);
  }
}

/** The phone that a journey in phone mode runs on. */
export class Phone {
  private readonly page: Page;
  private readonly settings: PhoneSettings;
  private readonly expected: RegExp[];

  constructor(page: Page, settings: PhoneSettings, expected: RegExp[]) {
    this.page = page;
    this.settings = settings;
    this.expected = expected;
  }

  /** Changes what the phone is like, also after the page is loaded again. */
  async set(settings: PhoneSettings): Promise<void> {
    Object.assign(this.settings, settings);
    await this.page.context().addInitScript(standIn, this.settings);
    await this.ask((phone, changes) => void Object.assign(phone, changes), settings);
  }

  /** Loses the network ("none") or finds one. The app's own files still load: they lie on the phone. */
  async connect(connection: NonNullable<PhoneSettings['connection']>): Promise<void> {
    if (connection === 'none') this.expected.push(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse/);
    await this.set({ connection });
    await this.page.context().setOffline(connection === 'none');
    await this.ask((phone, value) => phone.connect(value), connection);
  }

  /** Loses the network, and closes the notice that says so. */
  async loseNetwork(): Promise<void> {
    await this.connect('none');
    await this.page.getByRole('button', { name: 'OK', exact: true }).click();
  }

  pressBack = () => this.ask((phone) => phone.pressBack(), null);

  /** What the app asked of the machine, such as "exit". */
  asked = () => this.ask((phone) => phone.asked, null);

  /** Does something else with the stand-in device in the page. */
  ask<T, R>(work: (phone: PhoneControl, value: T) => R, value: T): Promise<R> {
    const source = `(${work.toString()})(globalThis.standInDevice, ${JSON.stringify(value)})`;
    return this.page.evaluate<R>(source);
  }
}

function standIn(settings: PhoneSettings) {
  (globalThis as { standInDevice?: PhoneSettings }).standInDevice = { ...settings };
}

/** Hands the page the built app without any network, as the phone's app bundle does. */
async function carryApp(context: BrowserContext, { url }: Domain) {
  const isOfServer =
    /^\/(api|__\w+|approot|Admin|Courses|Certificates|device-files|assets\/(\d+|client))\//;
  await context.route(
    (address) => address.origin === url && !isOfServer.test(address.pathname),
    async (route) => {
      const { pathname, search } = new URL(route.request().url());
      const file = await fetch(`http://127.0.0.1:${port}${pathname}${search}`);
      await route.fulfill({
        status: file.status,
        contentType: file.headers.get('content-type') ?? undefined,
        body: Buffer.from(await file.arrayBuffer()),
      });
    },
  );
}

interface Options {
  organisation: Organisation;
  phone: PhoneSettings | undefined;
}

interface Fixtures {
  domain: Domain;
  device: Phone;
  /**
   * Opens the sign-in page, signs in and waits for the first page behind it, or for the one that was asked for:
   * `signIn('sam', '/b2b/report')` loads the app once, a `goto` after the sign-in once more.
   */
  signIn: (userCode?: string, address?: string) => Promise<void>;
  /**
   * Lets milliseconds pass for the browser and the server alike: somebody reads a mail, looks for a password, or is
   * away.
   */
  pass: (time: number) => Promise<void>;
  /** Names an error of the page, or a refused signature, that this journey brings about. */
  expectProblem: (text: RegExp) => void;
}

/** Ends the welcome, which a page that is loaded again shows until the server knows that it was read. */
export async function endWelcome(page: Page) {
  const isRead = page.waitForResponse((answer) => {
    const { Status } = (answer.request().postDataJSON() ?? {}) as { Status?: boolean };
    return answer.url().includes('SaveWalkthroughStatus') && Status === true;
  });
  await page.getByRole('button', { name: 'Got it' }).click();
  await isRead;
}

/** Adds their own names to the errors of a page's console: a small build shortens those of their classes. */
function nameErrors() {
  const { error } = console;
  console.error = (...values: unknown[]) => {
    const names = values.map((value) => {
      const { name, message } = Object(value) as { name?: unknown; message?: unknown };
      return typeof name === 'string' ? `${name}: ${String(message)}` : '';
    });
    error(...values, ...names.filter(Boolean));
  };
}

/** Gathers what goes wrong in any page of the context. */
async function watch(context: BrowserContext) {
  const problems: string[] = [];
  context.on('weberror', (error) => {
    const { stack, message } = error.error();
    problems.push(`uncaught: ${stack || message || 'something that is no Error'}`);
  });
  context.on('console', (message) => {
    if (message.type() !== 'error') return;
    const { url } = message.location();
    problems.push(`console: ${message.text()} (${url})`);
  });
  await context.addInitScript(nameErrors);
  return problems;
}

/**
 * Keeps a command from Firefox that Playwright begins each context with, and that Firefox doesn't know yet. It sets
 * which colours a person prefers.
 */
function spare(firefox: Browser) {
  interface Session {
    send: (command: string, ...values: unknown[]) => Promise<unknown>;
  }
  const { _connection } = firefox as unknown as {
    _connection: { toImpl: (browser: Browser) => { _browserSession: Session } };
  };
  const session = _connection.toImpl(firefox)._browserSession;
  const send = session.send.bind(session);
  session.send = async (command, ...values) =>
    command === 'emulation.setMediaFeaturesOverride' ? {} : send(command, ...values);
}

export const test = base.extend<Options & Fixtures & { expected: RegExp[] }>({
  browser: [
    async ({ browser, browserName }, use) => {
      if (browserName === 'firefox') spare(browser);
      await use(browser);
    },
    { scope: 'worker' },
  ],
  organisation: [{}, { option: true }],
  phone: [undefined, { option: true }],

  domain: async ({ organisation, phone }, use) => {
    // A phone app's page is a secure one, and the worker that serves its files needs that.
    const domain = await Domain.make(organisation, phone ? 'app.localhost' : undefined);
    await use(domain);
    await domain.remove();
  },
  baseURL: async ({ domain }, use) => use(domain.url),
  viewport: async ({ phone, viewport }, use) => use(phone ? { width: 390, height: 844 } : viewport),
  hasTouch: async ({ phone }, use) => use(!!phone),

  // Some browsers tell a page that is being left of the calls that end with it.
  expected: async ({}, use, { project }) =>
    use(
      project.name !== 'chromium' ? [/Http failure response for .*: (0|undefined) undefined/] : [],
    ),
  expectProblem: async ({ expected }, use) => use((text) => void expected.push(text)),

  context: async ({ context, domain, phone, expected }, use) => {
    const problems = await watch(context);
    if (phone) {
      await context.addInitScript(standIn, phone);
      // Its pages come from nowhere, as the browser sees it, and must ask to reach this machine.
      await context.grantPermissions(['local-network-access']);
      await carryApp(context, domain);
    }
    await use(context);
    for (const { method, path, verdict } of await domain.journal()) {
      if (verdict !== 'ok') problems.push(`refused: ${method} ${path}: ${verdict}`);
    }
    const unexpected = problems.filter((problem) => !expected.some((text) => text.test(problem)));
    expect(unexpected, 'problems that the journey did not expect').toEqual([]);
  },

  device: async ({ page, phone, expected }, use) => use(new Phone(page, { ...phone }, expected)),

  pass: async ({ context, domain }, use) => {
    // Before the first page: one that is open has the year 1970 for a moment, and signs its calls with that.
    await context.clock.install();
    let passed = 0;
    await use(async (time) => {
      await domain.moveClock((passed += time));
      await context.clock.fastForward(time);
    });
  },

  signIn: async ({ page, domain }, use) =>
    use(async (userCode, address = '/login') => {
      const { UserCode, password } = domain.user(userCode);
      await page.goto(address);
      await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill(password);
      await page.locator('input[autocomplete="username"]').fill(UserCode);
      await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
      await page.waitForURL((url) => !/login/.test(url.pathname));
    }),
});

/** Presses "OK" on a message. The page has the focus back then: what is typed before that goes astray. */
export async function closeMessage(page: Page, text?: string) {
  const message = page.getByRole('dialog').filter({ hasText: text });
  await message.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(message).toBeHidden();
}

/** Is away until a session of 20 minutes has ended, and signs in again. The page has a clock of its own. */
export async function returnAfter(minutes: number, page: Page, domain: Domain, userCode?: string) {
  const passed = minutes * 60_000;
  const now = await page.evaluate(() => Date.now());
  await domain.moveClock(now + passed - Date.now());
  await page.clock.fastForward(passed);
  await page.waitForURL(/login/);
  await closeMessage(page);
  const { UserCode, password } = domain.user(userCode);
  await page.getByLabel('User name or email').fill(UserCode);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByLabel('Password', { exact: true }).press('Enter');
}

/**
 * Takes the way out that comes when an answer has been missing for 15 seconds, without the wait. The loader of
 * the start has one of its own.
 */
export async function loadAgain(page: Page, place = page.locator('app-root')): Promise<void> {
  const again = place.getByRole('button', { name: 'Load again' });
  const wait = () =>
    place.evaluate((element) => {
      const animations = element.getAnimations({ subtree: true }) as CSSAnimation[];
      for (const one of animations) if (one.animationName === 'offer') one.finish();
    });
  await expect(again).toBeHidden();
  await expect.poll(() => wait().then(() => again.isVisible())).toBe(true);
  await again.click();
}

export { expect };
