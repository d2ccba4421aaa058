/*
 * Checks the rules for a session's length by themselves, then runs the session service on a fake
 * clock. Storage, events, modal messages and the idle watch are real, while the device, the common
 * service and logging are plain objects. Each test of the second part begins with a stored session
 * of 20 minutes, then moves the clock, changes what is stored or sets the server's reply. The
 * outcome is read mostly from two lists, message texts and published topics, both in the order
 * they came.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { createHmac } from 'node:crypto';
import { of, throwError } from 'rxjs';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { LoggingService } from '@/logging/logging-service';
import { ModalService } from '@/ui/modal-service';
import { noteActivity } from '@/wire/activity';
import { enAppSession } from './app-session';
import { CommonService } from '../common/common-service';
import { EncryptedStorage } from './encrypted-storage';
import { Events } from '../events';
import { IdleWatch } from './idle-watch';
import { provideLanguage } from '../language/language-files';
import { sessionPeriods, watchedPeriod } from './session-periods';
import { UserSessionService } from './user-session-service';

const minute = 60_000;

describe('the length of a session', () => {
  // After the name come the two settings, whether it is an app, and the expected `web`,
  // `retention` and watched period. With "1" the limit is 60,000 ms, yet the watched period is 0,
  // because it has to be longer than the minute of warning. In an app "0", "" and null fall back
  // to 30 minutes.
  it.each([
    ['web', '20', '', false, 20 * minute, undefined, 20 * minute],
    ['web without limit', '0', '', false, 0, undefined, 0],
    ['web without the switch', '', '', false, 0, undefined, 0],
    ['web with one minute', '1', '', false, minute, undefined, 0],
    ['web with a setting without a value', null, '', false, 2 * minute, undefined, 2 * minute],
    ['app', '20', '45', true, 20 * minute, 45, 45 * minute],
    ['app with "0"', '20', '0', true, 20 * minute, 30, 30 * minute],
    ['app without the switch', '20', '', true, 20 * minute, 30, 30 * minute],
    ['app with an empty setting', '20', null, true, 20 * minute, 30, 30 * minute],
  ])('%s', (_, timeout, kept, isApp, web, retention, watched) => {
    const periods = sessionPeriods(timeout, kept, isApp);
    expect(periods).toEqual({ web, ...(retention && { retention }) });
    expect(watchedPeriod(periods)).toBe(watched);
  });
});

describe('a session', () => {
  // Fetched on demand, which takes longer than the tests' clock.
  beforeAll(() => import('./device-check'));

  const device = {
    isPhone: false,
    isDesktopShell: false,
    app: { facts: async () => ({ id: null }) },
  };
  const common = {
    checkDeviceValidity: vi.fn(),
    setCookie: vi.fn(),
    guid: () => 'guid',
    DeviceDetails: () => ({ browser: 'Some Browser', osVersion: '11' }),
  };
  let session: UserSessionService;
  let storage: EncryptedStorage;
  let modal: ModalService;
  let messages: string[];
  let published: string[];

  beforeEach(() => {
    // The fake clock comes first, so that the sign-in date stored below and the service's
    // Date.now() agree and elapsed times are exact.
    vi.useFakeTimers();
    localStorage.clear();
    history.replaceState(null, '', '/');
    Object.assign(device, { isPhone: false, isDesktopShell: false });
    common.checkDeviceValidity.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideLanguage(),
        { provide: Device, useValue: device },
        { provide: CommonService, useValue: common },
        { provide: LoggingService, useValue: { initializeGoogleAnalytics: vi.fn() } },
      ],
    });
    storage = TestBed.inject(EncryptedStorage);
    modal = TestBed.inject(ModalService);
    session = TestBed.inject(UserSessionService);
    messages = [];
    published = [];
    modal.getMessage().subscribe(({ text }) => messages.push(String(text)));
    for (const topic of ['signIn', 'clearUserData', 'logoutDevice'] as const) {
      TestBed.inject(Events).subscribe(topic, () => published.push(topic));
    }
    const switches = [{ SwitchKey: 'txtSessionTimeout', SwitchName: '', SwitchValue: '20' }];
    storage.set(enAppSession.DomainObject, JSON.stringify([switches]));
    storage.set(enAppSession.hasLoggedIn, true);
    storage.set(enAppSession.LastLoginDate, new Date());
    storage.set(enAppSession.domainID, 7);
  });
  afterEach(() => {
    TestBed.inject(IdleWatch).stop();
    vi.useRealTimers();
  });

  it('is taken up: watched, announced, and over after its time without activity', async () => {
    const timeout = vi.fn();
    TestBed.inject(IdleWatch).timeout.subscribe(timeout);
    expect(await session.initUserSession()).toBe(true);
    expect(published).toEqual([]);
    vi.advanceTimersByTime(1000);
    expect(published).toEqual(['signIn']);
    expect(common.setCookie).toHaveBeenCalledWith('x-s-uuid', environment.sessionCookie, 60);
    vi.advanceTimersByTime(20 * minute);
    expect(timeout).toHaveBeenCalledOnce();
  });

  // The desktop shell has a retention of 30 minutes as well, since no switch sets one, but the 20
  // minutes of `web` run out first, and either limit ends the session.
  it.each([
    ['on the web', {}, 20],
    ['in the desktop shell', { isDesktopShell: true }, 20],
  ])('ends when its learner was away for its period %s', async (_, machine, minutes) => {
    Object.assign(device, machine);
    vi.advanceTimersByTime((minutes - 1) * minute);
    expect(await session.initUserSession()).toBe(true);
    // By the sign-in, 21 minutes ago, the session would be over. The activity noted one minute ago
    // saves it, because the later of the two dates counts.
    vi.advanceTimersByTime(2 * minute);
    localStorage.setItem('lastActivity', String(Date.now() - minute));
    expect(await session.initUserSession()).toBe(true);
    vi.advanceTimersByTime(minutes * minute + 1000);
    // The starts before have published signIn. With the list emptied, it shows that an expired
    // session announces nothing.
    published = [];
    expect(await session.initUserSession()).toBe(false);
    vi.advanceTimersByTime(1000);
    expect([storage.read(enAppSession.hasLoggedIn), published]).toEqual([null, []]);
    expect(await session.initUserSession()).toBeUndefined();
  });

  it('goes on in the phone app, and stays overdue whatever is done there, until somebody signs in', async () => {
    device.isPhone = true;
    vi.advanceTimersByTime(29 * minute);
    // The phone's period is 30 minutes, counted from the sign-in and not from this start: 29 is
    // within it, 60 is not. A start on a phone resolves with true even then, so isOverdue has to
    // tell.
    expect([await session.initUserSession(), session.isOverdue()]).toEqual([true, false]);
    vi.advanceTimersByTime(31 * minute);
    expect([await session.initUserSession(), session.isOverdue()]).toEqual([true, true]);
    // Activity after the period has run out doesn't bring the session back; the newer sign-in date
    // below does.
    noteActivity(() => true);
    expect([await session.initUserSession(), session.isOverdue()]).toEqual([true, true]);
    storage.set(enAppSession.LastLoginDate, new Date());
    expect([await session.initUserSession(), session.isOverdue()]).toEqual([true, false]);
  });

  it('has its usual length where the server has the setting without a value', async () => {
    const switches = [{ SwitchKey: 'txtSessionTimeout', SwitchName: '', SwitchValue: null }];
    // Takes the place of the 20 minutes from the setup. null gives two minutes, while an empty
    // text would mean no limit.
    storage.set(enAppSession.DomainObject, JSON.stringify([switches]));
    const timeout = vi.fn();
    TestBed.inject(IdleWatch).timeout.subscribe(timeout);
    expect(await session.initUserSession()).toBe(true);
    vi.advanceTimersByTime(2 * minute);
    expect(timeout).toHaveBeenCalledOnce();
  });

  /** Asks as often as it takes for the server to be asked. */
  async function check(reply: object | null) {
    common.checkDeviceValidity.mockReturnValue(of(reply));
    // The first five requests only raise the count from 0 to 5. The sixth sets it back to 0 and
    // starts a timer of one second, so the server hears nothing inside this loop.
    for (let request = 0; request < 6; request++) {
      expect(common.checkDeviceValidity).not.toHaveBeenCalled();
      session.isSingleDeviceMessageShown = true;
      session.validateDeviceAndaccountStatus();
      // Pages don't ask again meanwhile.
      if (request < 5) expect(session.isSingleDeviceMessageShown).toBe(true);
    }
    // The async form lets promises settle between timers. The check needs that: it is loaded on
    // demand and looks up the device before it asks.
    await vi.advanceTimersByTimeAsync(1000);
    expect(common.checkDeviceValidity).toHaveBeenCalledOnce();
  }

  const fine = { IsUserActive: true, IsUserLock: false, IsDeviceActive: true };
  const later = { PasswordChangeDate: 'later', DomainChangeDate: 'later' };

  // Each row gives isPhone, the server's reply, and the messages and topics expected, in order. A
  // locked account ends the session on the phone, while the same reply on the web passes silently.
  // Another device comes before the dates: one message, although both dates have changed.
  it.each([
    ['nothing to say', true, null, [], []],
    ['all in order', true, fine, [], []],
    [
      'a locked account',
      true,
      { ...fine, IsUserLock: true },
      ['ACCOUNT_LOCKED'],
      ['clearUserData'],
    ],
    [
      'a deactivated account',
      true,
      { ...fine, IsUserActive: 0 },
      ['ACCOUNT_DEACTIVATED'],
      ['clearUserData'],
    ],
    ['a locked account, on the web', false, { ...fine, IsUserLock: true }, [], []],
    [
      'another device, before any dates',
      false,
      { ...fine, ...later, IsDeviceActive: false },
      ['SIGNINOTHERDEVICE'],
      ['logoutDevice'],
    ],
    [
      'a new password and new settings',
      false,
      { ...fine, ...later },
      ['PASSWORD_CHANGED_ELSEWHERE', 'SETTINGS_CHANGED'],
      ['logoutDevice', 'logoutDevice'],
    ],
  ])('hears from the server of %s', async (_, isPhone, reply, texts, topics) => {
    device.isPhone = isPhone;
    storage.set(enAppSession.id, 3);
    storage.set(enAppSession.PasswordChangeDate, 'at sign-in');
    storage.set(enAppSession.DomainChangeDate, 'at sign-in');
    await check(reply);
    // The browser's name without its space, the stored id 3, domain 7 and system version 11 are
    // joined: "SomeBrowser" + "3" + "7" + "11".
    expect(common.checkDeviceValidity).toHaveBeenCalledWith('7', 'SomeBrowser3711', '');
    expect(session.isSingleDeviceMessageShown).toBe(texts.length > 0);
    for (const text of texts) {
      // The second message opens only after the first is closed, so each must be the latest one
      // before it is dismissed.
      expect(messages.at(-1)).toBe(text);
      modal.announceClosed();
      await vi.advanceTimersByTimeAsync(0);
    }
    expect([messages, published]).toEqual([texts, topics]);
  });

  // In the first row the learner changes before the server is asked, so there is no question and
  // no message. In the second, one message is already open; closing it publishes nothing, and the
  // other change is never told.
  it.each([
    ['the device is looked up', 1, 0],
    ['they read why they must leave', 0, 1],
  ])('asks and tells nothing of a learner who leaves while %s', async (_, early, questions) => {
    const leave = () => storage.set(enAppSession.UserCode, 'ben');
    storage.set(enAppSession.UserCode, 'ann');
    storage.set(enAppSession.PasswordChangeDate, 'at sign-in');
    storage.set(enAppSession.DomainChangeDate, 'at sign-in');
    common.checkDeviceValidity.mockReturnValue(of({ ...fine, ...later }));
    const facts = vi.spyOn(device.app, 'facts').mockImplementation(async () => {
      if (early) leave();
      return { id: null };
    });
    for (let request = 0; request < 6; request++) session.validateDeviceAndaccountStatus();
    await vi.advanceTimersByTimeAsync(1000);
    leave();
    modal.announceClosed();
    await vi.advanceTimersByTimeAsync(0);
    expect(common.checkDeviceValidity).toHaveBeenCalledTimes(questions);
    expect([messages.length, published]).toEqual([questions, []]);
    facts.mockRestore();
  });

  it('compares no date that it never had, and goes on when the server cannot be asked', async () => {
    // The text "null" counts as no date, and the date of the settings isn't stored at all, so
    // neither new date is taken for a change.
    storage.set(enAppSession.PasswordChangeDate, 'null');
    await check({ ...fine, ...later });
    expect(messages).toEqual([]);

    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    common.checkDeviceValidity.mockReset().mockReturnValue(throwError(() => new Error('offline')));
    for (let request = 0; request < 6; request++) session.validateDeviceAndaccountStatus();
    // Raised by hand, as a page frame does, to show that a failed check lowers it again.
    session.isSingleDeviceMessageShown = true;
    await vi.advanceTimersByTimeAsync(1000);
    expect(log).toHaveBeenCalledOnce();
    expect(session.isSingleDeviceMessageShown).toBe(false);
    log.mockRestore();
  });

  it('leads to the server’s own pages, already signed in', async () => {
    const secret = 'the-key';
    storage.set(enAppSession.domainUrl, 'https://learn.example');
    storage.set(enAppSession.apiSecretKey, secret);
    storage.set(enAppSession.apiId, 'id');
    storage.set(enAppSession.UserCode, 'ann');
    storage.set(enAppSession.UserPassWord, 'pass');
    storage.set(enAppSession.UserAccountID, 42);
    const url = new URL((await session.getAutoLoginUrl())!);
    // "42" in base64 is "NDI=", whose equals sign is escaped in the address.
    expect(url.href).toMatch(/^https:\/\/learn\.example\/autologin\.aspx\?RequestedID=NDI%3D&p=/);
    // The proof signs user code, password, domain and apiId, joined by colons; another order would
    // give another digest.
    const proof = createHmac('sha256', secret).update('ann:pass:7:id').digest('base64');
    expect(url.searchParams.get('p')).toBe(proof);
    const key = (secret + environment.autoLoginSuffix).slice(0, 16);
    expect(storage.clientServerDecrypt(url.searchParams.get('q')!, key)).toBe('guid');
    expect(storage.decrypt((await session.getAutoSession())!)).toBe('ann:pass:7:42');

    // Both ways need a domain, and resolve without a value rather than build something from empty
    // parts.
    storage.remove(enAppSession.domainID);
    expect(await session.getAutoLoginUrl()).toBeUndefined();
    expect(await session.getAutoSession()).toBeUndefined();
  });
});
