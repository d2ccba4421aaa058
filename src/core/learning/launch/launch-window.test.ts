/*
 * Drives `LaunchWindow` on a fake clock, with a browser window or a phone's window made by the
 * tests, and looks at what a page hears through `ended`. In the browser cases one shared object is
 * the window, and a test ends it by setting `closed`. In the phone cases `openInApp` is replaced,
 * and what the window holds is read through `executeScript`. Signing in comes before anything is
 * injected. The current window is a static field of the class, so it outlives a test until the
 * next `open` leaves it.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, of, Subject } from 'rxjs';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { readLaunchData, withSecrets } from '@/wire/launch-data';
import { waitingResults } from '@/wire/pending-results';
import { CommonService } from '../../common/common-service';
import { IdleWatch } from '../../session/idle-watch';
import { signIn } from '../../testing';
import { PendingResults } from '../pending-results';
import { LaunchWindow } from './launch-window';

/**
 * The stub of `open` and the assertions look at this same object, so its fields are reset and it
 * is never replaced.
 */
const opened = { closed: false, opener: {} as unknown, location: { href: 'about:blank' } };
const ended = vi.fn();

function setUp() {
  // The class is not provided in root, so the providers have to name it.
  signIn({ providers: [LaunchWindow] });
  return TestBed.inject(LaunchWindow);
}

beforeEach(() => {
  vi.useFakeTimers();
  // A test may have closed the window or sent it somewhere, so both are set back, with a
  // `location` object of its own for each test.
  Object.assign(opened, { closed: false, opener: {}, location: { href: 'about:blank' } });
  const close = () => (opened.closed = true);
  Object.assign(opened, { focus: vi.fn(), close, document: { body: {} } });
  vi.stubGlobal(
    'open',
    vi.fn(() => opened),
  );
  // Shared by all tests: calls left from one would count in the next.
  ended.mockReset();
});

afterEach(() => {
  vi.useRealTimers();
  // Without this a later test would still be in another site's frame.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * Runs on the fake clock: the address comes only when a test has moved the time on by a second.
 */
const inASecond = (address: string) =>
  new Promise<string>((resolve) => setTimeout(() => resolve(address), 1000));

describe('an address that comes after the click', () => {
  it('is shown in the window that the click has opened', async () => {
    // True at once, while the address is still a promise: a window that waited for it would open
    // outside the click.
    expect(
      setUp().open({ address: inASecond('assets/a?data=1'), type: 'Video Course' }, ended),
    ).toBe(true);
    expect(window.open).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(1000);
    expect(opened.location.href).toMatch(/\/assets\/a\?data=1$/);
    // Setting a flag fires no event, so the watch has to look for it. `end` then waits 150 ms
    // before it sends, and as nothing is left to send, "sent" comes alone, without "on their way"
    // before it.
    opened.closed = true;
    await vi.advanceTimersByTimeAsync(2000);
    expect(ended.mock.calls).toEqual([['sent']]);
  });

  it.each(['', 'javascript:alert(1)'])(
    'and is "%s" closes it, and nothing has run',
    async (address) => {
      // `open` has returned true long before the address turns out to be of no use. No content has
      // run that could leave results, so the page hears of no end.
      setUp().open({ address: inASecond(address), type: 'Video Course' }, ended);
      await vi.advanceTimersByTimeAsync(5000);
      expect(opened.closed).toBe(true);
      expect(ended).not.toHaveBeenCalled();
    },
  );

  it('leaves the window to content that was opened meanwhile', async () => {
    const launch = setUp();
    launch.open({ address: inASecond('https://a.example/late'), type: 'Video Course' }, ended);
    // This calls `leave` on the first window while its address is still on its way. The second
    // address goes to the stub of `open`, which leaves `href` alone, so a change there could only
    // come from the late one.
    launch.open({ address: 'assets/b', type: 'Video Course' }, ended);
    await vi.advanceTimersByTimeAsync(2000);
    expect(opened.location.href).toBe('about:blank');
  });
});

it('tells a page nothing any more once it is left', async () => {
  setUp().open({ address: 'assets/a', type: 'Video Course' }, ended);
  // Destroys the service as leaving a page does: `isPageLeft` is set, and `tell` then keeps the
  // end from `ended`.
  TestBed.resetTestingModule();
  opened.closed = true;
  await vi.advanceTimersByTimeAsync(5000);
  expect(ended).not.toHaveBeenCalled();
});

it('hears what a window says that has a storage of its own, and nobody else', async () => {
  const tell = (key: string, value: string, source: unknown = opened) => {
    const message = new MessageEvent('message', { data: { key, value } });
    // The constructor accepts only a real window or port as `source`, so the test's object is put
    // on the finished event.
    dispatchEvent(Object.defineProperty(message, 'source', { value: source }));
  };
  const [shown, heard] = [vi.fn(), vi.fn()];
  window.addEventListener('storage', ({ key }) => heard(key));
  const launch = setUp();
  // Has to come before `open`, which hands `noticed` over as a bare function: a spy set later
  // would not be the one that is called.
  const noticed = vi.spyOn(TestBed.inject(IdleWatch), 'noticed');
  launch.open({ address: 'assets/a', type: 'Video Course', id: '5', shown }, ended);
  // The first message has the right key from the wrong source, the second the right source with a
  // key that is not passed on.
  tell('shouldClose', 'yes', {});
  tell('30', 'somebody else');
  await vi.advanceTimersByTimeAsync(2000);
  expect([heard, ended].flatMap(({ mock }) => mock.calls)).toEqual([]);
  // Goes to the idle watch and not to the listeners for storage: of three messages `heard` gets
  // two.
  tell('lastActivity', '7 0 1 jdoe');
  tell('shownContent', '5');
  tell('shouldClose', 'yes');
  await vi.advanceTimersByTimeAsync(2000);
  expect(noticed).toHaveBeenCalledOnce();
  expect(heard.mock.calls.flat()).toEqual(['shownContent', 'shouldClose']);
  expect(shown).toHaveBeenCalledOnce();
  expect(ended).toHaveBeenCalledOnce();
});

it.each([
  ['SCORM Course', 'https://acme.example/assets/a'],
  ['Video Course', 'assets/a'],
])("in another site's frame, a %s opens at %s", (type, address) => {
  // With a parent other than itself the window counts as framed, and `sharesStorage` is false.
  // Only interactive content then has its address completed with the site; a film keeps its
  // relative one.
  vi.stubGlobal('parent', {});
  signIn({ session: { domainUrl: 'https://acme.example' }, providers: [LaunchWindow] });
  TestBed.inject(LaunchWindow).open({ address: 'assets/a', type }, ended);
  expect(vi.mocked(window.open).mock.calls[0]![0]).toBe(address);
});

it('opens a course also when the store of the browser is full', () => {
  const launch = setUp();
  // Set after `setUp`, so that only the launch itself meets the full store.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  expect(launch.open({ address: 'assets/a', type: 'Video Course' }, ended)).toBe(true);
});

it('on a phone, the site of the content knows nobody who had it before', async () => {
  signIn({ providers: [LaunchWindow, providePhone()] });
  const { webView, windows } = TestBed.inject(Device);
  const done: string[] = [];
  vi.spyOn(webView, 'clearCookies').mockReturnValue(
    new Promise((resolve) => setTimeout(resolve, 1000)),
  );
  vi.spyOn(windows, 'openInApp').mockImplementation((address) => {
    done.push(address);
    return { loadstart: EMPTY, loadstop: EMPTY, loaderror: EMPTY, exit: EMPTY } as never;
  });
  const launch = TestBed.inject(LaunchWindow);
  launch.open({ address: 'https://acme.example/a', type: 'Video Course' }, ended);
  // One millisecond before the cookies are gone nothing may have opened, or the content would load
  // with those of the learner before.
  await vi.advanceTimersByTimeAsync(999);
  expect(done).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(done).toEqual(['https://acme.example/a']);
});

it.each([
  ['without a network waits in the app, beside what waited there', false, ['5', '6']],
  ['with one waits there, too: it may lead nowhere', true, ['5', '6']],
  ['when the app is closed with it waits in the app', undefined, ['5', '6']],
])('on a phone, what a course leaves %s', async (_, isOnline, courses) => {
  const result = (courseID: string) => ({
    domainid: '1',
    userCode: 'jdoe',
    courseID,
    communicationid: courseID,
    userCourseDetailsID: 1,
    obj: { 'cmi.core.lesson_status': 'completed' },
  });
  // Sending fails in the online case too, so results may not be dropped just because there is a
  // network.
  const answers = { ScormKeyValues: new Error('offline') };
  signIn({ answers, providers: [LaunchWindow, providePhone()] });
  const common = TestBed.inject(CommonService);
  await vi.waitFor(() => expect(common.version).toBeTruthy());
  // The case without a value counts as offline as well, and further down it chooses the branch
  // where the app is closed.
  common.isOnline = !!isOnline;
  // A single record waits in the app, while the window holds a list: both forms have to be read
  // and joined.
  localStorage.setItem('UserKeyValues', JSON.stringify(result('5')));
  const [loadstop, exit] = [new Subject<void>(), new Subject<void>()];
  const store: Record<string, string> = { UserKeyValues: JSON.stringify([result('6')]) };
  // Answers as the phone does, with a list whose first element is the script's value. The key is
  // taken from the script's text.
  const executeScript = async (code: string) => [store[/getItem\('(.*)'\)/.exec(code)?.[1] ?? '']];
  vi.spyOn(TestBed.inject(Device).windows, 'openInApp').mockReturnValue({
    ...{ loadstart: EMPTY, loaderror: EMPTY, loadstop, exit },
    executeScript,
    close: () => undefined,
  } as never);
  TestBed.inject(LaunchWindow).open({ address: 'https://a.example', type: 'SCORM Course' }, ended);
  await vi.advanceTimersByTimeAsync(0);
  loadstop.next();
  await vi.advanceTimersByTimeAsync(8000);
  if (isOnline === undefined) {
    // A new instance plays the next start of the app. `exit` never came, so course 6 can only be
    // known from what was noted while the window was open.
    TestBed.runInInjectionContext(() => new PendingResults());
  } else {
    exit.next();
    await vi.advanceTimersByTimeAsync(5000);
    // Only the last call counts, since "on their way" may come before it.
    expect(ended).toHaveBeenLastCalledWith('unsent');
  }
  expect(waitingResults().map(({ courseID }) => courseID)).toEqual(courses);
});

it('on a phone, whoever works in the window is not idle in the app', async () => {
  signIn({ providers: [LaunchWindow, providePhone()] });
  const idle = TestBed.inject(IdleWatch);
  const noticed = vi.spyOn(idle, 'noticed');
  let there = '';
  const window = {
    executeScript: async (code: string) => [
      code.includes("getItem('lastActivity')") ? there : null,
    ],
    loadstart: EMPTY,
    loadstop: of({ url: '' }),
    loaderror: EMPTY,
    exit: EMPTY,
  };
  vi.spyOn(TestBed.inject(Device).windows, 'openInApp').mockReturnValue(window as never);
  TestBed.inject(LaunchWindow).open({ address: '/assets/a', type: 'SCORM Course' }, ended);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(noticed).not.toHaveBeenCalled();
  // The time changes once, so it counts once, however often the window is asked in these five
  // seconds.
  there = String(Date.now());
  await vi.advanceTimersByTimeAsync(5000);
  expect(noticed).toHaveBeenCalledOnce();
});

it.each([
  ['plan.pdf', 'https://acme.example/Courses/5/plan.pdf'],
  ['https://files.example/plan.pdf', 'https://files.example/plan.pdf'],
])('on a phone, a course that asks for %s has %s opened', async (pdfurl, address) => {
  signIn({ providers: [LaunchWindow, providePhone()] });
  const { windows } = TestBed.inject(Device);
  // A subject, so that the page finishes loading only after `open` has returned.
  const loadstop = new Subject<void>();
  vi.spyOn(windows, 'openInApp').mockReturnValue({
    ...{ loadstart: EMPTY, loaderror: EMPTY, loadstop, exit: EMPTY },
    executeScript: async (code: string) => [code.includes("getItem('pdfurl')") ? pdfurl : null],
  } as never);
  const outside = vi.spyOn(windows, 'openOutside').mockReturnValue();
  // A bare file name is looked for in this folder; a full address stays as it is.
  const folder = 'https://acme.example/Courses/5';
  const content = { address: 'https://acme.example/a', type: 'SCORM Course', folder };
  TestBed.inject(LaunchWindow).open(content, ended);
  await vi.advanceTimersByTimeAsync(0);
  loadstop.next();
  await vi.advanceTimersByTimeAsync(8000);
  expect(outside).toHaveBeenCalledWith(address);
});

describe('the address of a launch page', () => {
  const secrets = { pass: 'secret', apiSecretKey: 'key' };

  function address(...providers: Provider[]) {
    const session = { UserPassWord: secrets.pass, apiSecretKey: secrets.apiSecretKey };
    signIn({ session, providers: [LaunchWindow, ...providers] });
    const page = TestBed.inject(LaunchWindow).launchPage({ course_id: 5 }, 'course page');
    // Takes the data out of the address again, so that the tests compare values and not their
    // encoded form.
    return readLaunchData(page.split('data=')[1]!)!;
  }

  it("leaves the learner's secrets where the page can read them, out of the history", () => {
    const launch = address();
    localStorage.setItem('closeTime', String(new Date()));
    expect(launch).toMatchObject({ pass: '', apiSecretKey: '' });
    // The address has them blank, and the page fills them in from the store that it shares with
    // the app.
    expect(withSecrets(launch)).toMatchObject(secrets);
  });

  // Settings are functions because the table is built before any test runs: a `parent` stubbed
  // there would be gone after the first `afterEach`.
  it.each([
    ['on a phone', () => [providePhone()]],
    [
      "in another site's frame",
      () => {
        vi.stubGlobal('parent', {});
        return [];
      },
    ],
  ])('%s it carries them, since the page may have a store of its own', (_, setting) => {
    expect(address(...setting())).toMatchObject(secrets);
  });
});
