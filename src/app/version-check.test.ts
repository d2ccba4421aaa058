/*
 * Checks what VersionCheck makes of the server's answers: the update notice, a changed
 * organisation and a refused call. start() replaces the version question, the loading of an
 * organisation and the way to the login page with spies, while storage, AppState and events stay
 * real. The tests therefore prepare storage, call checkForUpdate() or send a refusal, and read the
 * outcome from signals, storage and the spies' calls.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, of, throwError } from 'rxjs';
import {
  ApiService,
  CommonService,
  enAppSession,
  EncryptedStorage,
  ModalService,
  MultiTenancy,
} from '@/appservices';
import type { VersionReply } from '@/core/common/replies';
import { Events } from '@/core/events';
import * as StoredKeys from '@/core/session/stored-keys';
import { AppState } from './app-state';
import { SessionRestore } from './session-restore';
import { VersionCheck } from './version-check';

/**
 * An answer that asks for nothing. Each test overrides just the fields it is about.
 */
const current: VersionReply = {
  isOldVersion: false,
  promptToUser: false,
  mandatoryUpdate: false,
  releaseNote: 'New: certificates',
  DomainChangeDate: '',
};

/**
 * Has to run before a test sends a refusal, since VersionCheck subscribes to `refused` in its
 * constructor and is created here.
 */
function start(reply: Partial<VersionReply>) {
  TestBed.configureTestingModule({
    providers: [provideRouter([]), provideTranslateService()],
  });
  const common = TestBed.inject(CommonService);
  vi.spyOn(common, 'checkForNewVersion').mockResolvedValue({ ...current, ...reply });
  const load = vi.spyOn(TestBed.inject(MultiTenancy), 'initMultiTenancy').mockResolvedValue('1');
  const leave = vi.spyOn(TestBed.inject(SessionRestore), 'redirectToLogin').mockReturnValue();
  const state = TestBed.inject(AppState);
  state.isLangLoaded.set(true);
  return { versions: TestBed.inject(VersionCheck), state, load, leave };
}

beforeEach(() => {
  vi.useFakeTimers();
  // localStorage outlives a test, so dates and sign-ins from one would decide the next.
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

it.each([
  ['nothing for an old version that nobody need know of', { isOldVersion: true }, false, true],
  ['a note over the usable app', { isOldVersion: true, promptToUser: true }, true, true],
  [
    'a note alone, and clears the learner’s data, when the update must be',
    { isOldVersion: true, promptToUser: true, mandatoryUpdate: true },
    true,
    false,
  ],
])('shows %s', async (_, reply, isNoted, isUsable) => {
  const { versions, state } = start(reply);
  const cleared = vi.fn();
  TestBed.inject(Events).subscribe('clearUserData', cleared);
  await versions.checkForUpdate();
  // clearUserData is published 2000 ms after a mandatory notice. The async form also lets the
  // promise behind that wait settle, which a plain advance of the clock wouldn't.
  await vi.advanceTimersByTimeAsync(2000);
  expect(state.isShowUpdateMessage()).toBe(isNoted);
  expect(state.isPlatformIntialize()).toBe(isUsable);
  expect(cleared).toHaveBeenCalledTimes(isUsable ? 0 : 1);
});

it('leaves who has said "later" in peace, until the update must be', async () => {
  const note = { isOldVersion: true, promptToUser: true };
  const { versions, state } = start(note);
  await versions.checkForUpdate();
  versions.postpone();
  await versions.checkForUpdate();
  expect(state.isShowUpdateMessage()).toBe(false);
  // Spying again on a method that is already spied on gives back the same spy, so this changes the
  // answer that start() laid down.
  const ask = vi.spyOn(TestBed.inject(CommonService), 'checkForNewVersion');
  ask.mockResolvedValue({ ...current, ...note, mandatoryUpdate: true });
  // Postponing silences only optional updates: a mandatory one passes the test in askForUpdate()
  // although isPostponed is still true.
  await versions.checkForUpdate();
  expect(state.isShowUpdateMessage()).toBe(true);
});

it.each([
  ['as it was', '2027-01-01', '2027-01-01', 'stays'],
  ['as it was, in other signs', '2027-01-01T23:45:11', '2027-01-01 23:45:11 ', 'stays'],
  ['loaded for the first time', '', '2027-02-02', 'stays'],
  ['changed', '2027-01-01', '2027-02-02', 'signs its learners out'],
  ['changed, with nobody signed in', '2027-01-01', '2027-02-02', 'is loaded again'],
])('an organisation %s', async (_, known, answered, outcome) => {
  const { versions, load, leave } = start({ DomainChangeDate: answered });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.DomainChangeDate, known);
  // The outcome's name also decides who is there: only the case 'is loaded again' has nobody
  // signed in.
  storage.set(enAppSession.hasLoggedIn, outcome !== 'is loaded again');
  storage.set(enAppSession.domainUrl, 'https://linked.example');
  // Both entries have to outlive clearBrowser(). The organisation is named to it as something to
  // keep; UserKeyValues isn't, so clearBrowser() must spare it by itself.
  const staying = { UserKeyValues: '{"communicationid":"7"}', [StoredKeys.organisation]: 'chosen' };
  Object.assign(localStorage, staying);
  await versions.checkForUpdate();
  const isLoaded = outcome === 'is loaded again';
  // The stored address is gone, yet the load below still receives it, because startAfresh() reads
  // it before it clears the browser. Swapping those two steps would fail here.
  expect(storage.read(enAppSession.domainUrl)).toBe(isLoaded ? null : 'https://linked.example');
  expect({ ...localStorage }).toMatchObject(staying);
  // With somebody signed in nothing is loaded at this point, as signing out brings the
  // organisation anew.
  expect(load.mock.calls).toEqual(isLoaded ? [['https://linked.example']] : []);
  const signsOut = outcome === 'signs its learners out';
  expect(leave.mock.calls).toEqual(signsOut ? [['SETTINGS_CHANGED']] : []);
});

it('follows no change of an organisation that the app has left meanwhile', async () => {
  const { versions, load } = start({});
  const storage = TestBed.inject(EncryptedStorage);
  const enter = (domainId: string, changed: string) => {
    storage.set(enAppSession.domainID, domainId);
    storage.set(enAppSession.DomainChangeDate, changed);
  };
  enter('1', '2027-01-01');
  // The app moves from organisation 1 to 2 while the question is under way. The answer's
  // 2027-01-01 differs from the stored 2027-02-02 and would pass for a change; only the comparison
  // of the domainId before and after prevents a load.
  vi.spyOn(TestBed.inject(CommonService), 'checkForNewVersion').mockImplementation(async () => {
    enter('2', '2027-02-02');
    return { ...current, DomainChangeDate: '2027-01-01' };
  });
  await versions.checkForUpdate();
  expect(load).not.toHaveBeenCalled();
});

it.each([
  ['es', 'es'],
  ['en', null],
])('a change of settings leaves "%s" as %j, where English is usual', async (chosen, left) => {
  const { versions } = start({ DomainChangeDate: '2027-02-02' });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.DomainChangeDate, '2027-01-01');
  storage.set(enAppSession.defaultLanguage, chosen);
  // Nobody is signed in, so clearBrowser() does the removing. It is told to keep the language only
  // if hasChosenLanguage() says that one was chosen, which the usual 'en' doesn't count as.
  await versions.checkForUpdate();
  expect(storage.read(enAppSession.defaultLanguage)).toBe(left);
});

it('loads an organisation once whose two dates never read alike', async () => {
  const { versions, load } = start({ DomainChangeDate: 'Jan  1 2027 11:45PM' });
  const storage = TestBed.inject(EncryptedStorage);
  load.mockImplementation(async () => {
    storage.set(enAppSession.domainID, '1');
    storage.set(enAppSession.DomainChangeDate, '2027-01-01T23:45:11');
    return '1';
  });
  // The first load, as at the start of the app; it counts as a call of the spy.
  await load();
  for (let page = 0; page < 3; page++) await versions.checkForUpdate();
  // One call is the test's own and one comes from the first check, which sees two different dates.
  // That check also notes the answered date through dates.follow(), so the second and third find
  // nothing new.
  expect(load).toHaveBeenCalledTimes(2);
});

const refusal = new HttpErrorResponse({ status: 401 });

// The columns are the case, the answer on a new key, the answer to the second question, the
// reasons given at sign-out and the texts shown. A refusal of the first question means the clock;
// of the second, the password. Any other error proves nothing and leaves the learner signed in.
it.each([
  ['another key of the organisation', of(true), of([]), ['SETTINGS_CHANGED'], []],
  ['a wrong clock', throwError(() => refusal), of([]), [], ['CLOCK_WRONG\nCLOCK_WRONG_TEXT']],
  ['a new password', of(false), throwError(() => refusal), ['PASSWORD_CHANGED_ELSEWHERE'], []],
  ['that one call alone', of(false), of([]), [], []],
  ['a server that is busy', throwError(() => new Error()), of([]), [], []],
])('finds the cause of a refusal: %s', async (_, newKey, modules, reasons, texts) => {
  const { leave } = start({});
  const ask = vi.spyOn(TestBed.inject(MultiTenancy), 'hasNewKey');
  // Turned into a promise only when asked, so a failing case doesn't reject before anybody handles
  // it.
  ask.mockImplementation(() => firstValueFrom(newKey));
  vi.spyOn(TestBed.inject(CommonService), 'getUserModule').mockReturnValue(modules);
  const told: unknown[] = [];
  TestBed.inject(ModalService)
    .getMessage()
    .subscribe(({ text }) => told.push(text));
  // Without a sign-in the search ends after the question about the key, and the password is never
  // considered.
  TestBed.inject(EncryptedStorage).set(enAppSession.hasLoggedIn, true);
  const { refused } = TestBed.inject(ApiService);
  refused.next();
  // explainedAt is set before the first await, so this second refusal already falls within the
  // minute and starts no search of its own.
  refused.next();
  await vi.advanceTimersByTimeAsync(0);
  expect(ask).toHaveBeenCalledOnce();
  // No translations are loaded, so the dialog's text consists of the bare keys.
  expect([leave.mock.calls.flat(), told]).toEqual([reasons, texts]);
});
