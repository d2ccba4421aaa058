import { enAppSession } from '@/core/session/app-session';
import type { LogTexts } from './records';
import { startLogging } from './testing';

const address = '10.0.0.7';
const enciphered = btoa(btoa(btoa(address)));
const session = {
  defaultLanguage: 'en',
  domainID: '7',
  domainUrl: 'https://learn.example',
  UserCode: 'ann',
  full_name: 'Ann Ek',
  UserType: 'User',
};
const launch: LogTexts = ['ELEARN', 'COURSES', 'LAUNCH', 'Course 5', 'OPENED', 'SUCCESS'];
const file = 'data/LocalDB/localLogData.json';

const phone = {
  isPhone: true,
  app: {
    facts: async () => ({
      appName: 'Learning',
      appId: 'app',
      appVersion: '1',
      shellVersion: 'undefined',
      model: 'Pixel 9',
      osVersion: '16',
      id: 'id',
      serial: null,
    }),
  },
};

// Fetched on demand, which takes longer than the tests' clock.
beforeAll(() => import('./offline-events'));
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

const posts = ({ http }: ReturnType<typeof startLogging>) =>
  http.match(({ url }) => url.endsWith('/Admin/Logging'));

describe('an event', () => {
  it('reaches the server 1.5 s later, with its fields in order', async () => {
    const test = startLogging({ session });
    test.logging.setEventlog(...launch);
    // The learner signs out meanwhile.
    test.storage.clear();
    await vi.advanceTimersByTimeAsync(0);
    test.http.expectOne(({ url }) => url.endsWith('/getipaddress')).flush(address);
    await vi.advanceTimersByTimeAsync(1499);
    expect(posts(test)).toHaveLength(0);
    await vi.advanceTimersByTimeAsync(1);

    const [post] = posts(test);
    expect(post!.request.headers.get('authorization')).toMatch(/^amx ann:/);
    expect(Object.entries(post!.request.body as object)).toEqual([
      ['LogType', 'ELEARN'],
      ['SectionType', 'COURSES'],
      ['SelectedLanguage', 'en'],
      ['CurrentDomainID', '7'],
      ['CurrentDomainURL', 'https://learn.example'],
      ['CurrentBrowser', test.common.platform()],
      ['MachineUser', ' version: '],
      ['UserCode', 'ann'],
      ['UserName', 'Ann Ek'],
      ['UserType', 'User'],
      ['Action', 'LAUNCH'],
      ['Message', 'Course 5'],
      ['AlertMessage', 'OPENED'],
      ['ClientIPAddress', enciphered],
      ['ActionStatus', 'SUCCESS'],
    ]);
  });

  it('tells no query of an address that a failure names', async () => {
    const test = startLogging({ session });
    const failed = 'No answer from https://learn.example/verify?token=abc: 500';
    test.logging.setEventlog('SSO', 'SSO', 'SIGNIN', failed, undefined, 'FAILED');
    await vi.advanceTimersByTimeAsync(0);
    test.http.expectOne(({ url }) => url.endsWith('/getipaddress')).flush(address);
    await vi.advanceTimersByTimeAsync(1500);
    const [post] = posts(test);
    const told = 'No answer from https://learn.example/verify 500';
    expect(post!.request.body).toMatchObject({ Message: told });
  });

  it('is lost when the address look-up fails; the next ones carry "-"', async () => {
    vi.spyOn(console, 'error').mockImplementationOnce(() => undefined);
    const test = startLogging({ session });
    test.logging.setEventlog(...launch);
    await vi.advanceTimersByTimeAsync(0);
    test.http
      .expectOne(({ url }) => url.endsWith('/getipaddress'))
      .flush('', { status: 500, statusText: 'down' });
    await vi.advanceTimersByTimeAsync(0);
    test.logging.setEventlog(...launch);
    await vi.advanceTimersByTimeAsync(2000);
    const sent = posts(test);
    expect(sent).toHaveLength(1);
    expect(sent[0]!.request.body).toMatchObject({ ClientIPAddress: btoa(btoa(btoa('-'))) });
  });

  it('waits for no address look-up that another one has left without an answer', async () => {
    const test = startLogging({ session });
    const lookUps = () => test.http.match(({ url }) => url.endsWith('/getipaddress'));
    test.logging.setEventlog(...launch);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(lookUps()).toHaveLength(1);
    test.logging.setEventlog(...launch);
    await vi.advanceTimersByTimeAsync(0);
    lookUps()[0]!.flush(address);
    await vi.advanceTimersByTimeAsync(1500);
    expect(posts(test)).toHaveLength(1);
  });
});

describe('a phone without network', () => {
  const offline = () => {
    const test = startLogging({ session, machine: phone });
    test.common.ipAddress = address;
    test.common.isOnline = false;
    const stored = () =>
      JSON.parse(test.storage.decrypt(test.files.get(file)!)) as Record<string, string>[];
    const log = async (...actions: string[]) => {
      for (const action of actions) {
        test.logging.setEventlog('ELEARN', 'COURSES', action, '', '', 'SUCCESS');
      }
      await vi.advanceTimersByTimeAsync(2000);
    };
    return { ...test, test, stored, log };
  };
  const actions = (records: Record<string, string>[]) => records.map(({ Action }) => Action);

  it('keeps its events, unreadable for others, until all of them have reached the server', async () => {
    const { test, files, logging, log, stored } = offline();
    await log('first', 'second', 'third');
    expect(actions(stored())).toEqual(['first', 'second', 'third']);
    expect(stored()[0]).toMatchObject({ CurrentBrowser: 'Pixel 9', IsSyn: '0' });
    expect(files.get(file)).not.toContain('first');
    expect(atob(atob(files.get(file)!))).not.toContain('first');
    expect(posts(test)).toHaveLength(0);

    const before = files.get(file);
    const failed = logging.setEventLogFromLocaljsonToServer().catch(() => 'failed');
    await vi.advanceTimersByTimeAsync(0);
    const [one, two, three] = posts(test);
    one!.flush(null);
    two!.flush(null, { status: 500, statusText: 'down' });
    three!.flush(null);
    expect(await failed).toBe('failed');
    expect(files.get(file)).toBe(before);

    const replay = logging.setEventLogFromLocaljsonToServer();
    await vi.advanceTimersByTimeAsync(0);
    const sent = posts(test);
    expect(sent.map(({ request }) => Object.keys(request.body as object).length)).toEqual([
      15, 15, 15,
    ]);
    for (const post of sent) post.flush(null);
    expect(await replay).toBe('all offline logs post to server');
    expect(stored()).toEqual([]);
    expect(await logging.setEventLogFromLocaljsonToServer()).toBe(
      'all offline logs post to server',
    );
  });

  it('sends them for whoever they are, and leaves those of others to them', async () => {
    const { test, log, logging, storage, stored } = offline();
    await log('of Ann');
    storage.set(enAppSession.UserCode, 'bob');
    storage.set(enAppSession.domainID, '8');
    await log('of Bob');

    const sendFor = async () => {
      const replay = logging.setEventLogFromLocaljsonToServer();
      await vi.advanceTimersByTimeAsync(0);
      const sent = posts(test);
      for (const post of sent) post.flush(null);
      await replay;
      return sent.map(({ request }) => (request.body as { Action: string }).Action);
    };
    expect(await sendFor()).toEqual(['of Bob']);
    expect(actions(stored())).toEqual(['of Ann']);
    storage.remove(enAppSession.UserCode);
    expect(await sendFor()).toEqual([]);
    storage.set(enAppSession.UserCode, 'ann');
    storage.set(enAppSession.domainID, '7');
    expect(await sendFor()).toEqual(['of Ann']);
    expect(stored()).toEqual([]);
  });

  it('never writes over a file that is out of reach for a moment', async () => {
    const { files, log, stored } = offline();
    await log('first');
    const { readText } = files;
    files.readText = () => Promise.reject(new Error('busy'));
    await log('second');
    expect(actions(stored())).toEqual(['first']);
    files.readText = readText;
    await log('third');
    expect(actions(stored())).toEqual(['first', 'second', 'third']);
  });

  it('takes a damaged file for a missing one', async () => {
    const { files, logging, log, stored } = offline();
    files.set(file, 'damaged');
    expect(await logging.setEventLogFromLocaljsonToServer()).toBe('no file find');
    await log('first');
    expect(actions(stored())).toEqual(['first']);
  });
});
