/*
 * Runs chkLogoutScenario on a fake clock and counts how often it takes the content away. The
 * module reads the session once, while it loads, so each test sets up the storage or the opener
 * first, imports the module next, and changes the session only after the call.
 */
import { SharedKeys } from '@/wire/storage-keys';
import { encrypt } from '@/wire/stored-value';

const ann = { userCode: 'ann', domain_id: '7' };

function signIn(userCode: string): void {
  localStorage.setItem(SharedKeys.domainID, encrypt('7'));
  localStorage.setItem(SharedKeys.UserCode, encrypt(userCode));
  // The module lets content go on while this stored text equals the one read at import, whoever is
  // signed in. The case with ben therefore needs a second encryption of the same word to give
  // another text.
  localStorage.setItem(SharedKeys.hasLoggedIn, encrypt('true'));
}

beforeEach(() => {
  vi.useFakeTimers();
  // A module kept from an earlier test would still hold the session that it read then.
  vi.resetModules();
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

it.each([
  ['goes on while the app is closed', () => undefined, 0],
  ['goes on when its learner signs in again', () => signIn('ann'), 0],
  ['ends when somebody else signs in', () => signIn('ben'), 1],
  ['ends when the learner signs out', () => localStorage.clear(), 1],
])("a learner's content %s", async (_, happen, ends) => {
  signIn('ann');
  const { chkLogoutScenario } = await import('./sign-out');
  const takeAway = vi.fn();
  chkLogoutScenario(takeAway, ann);
  happen();
  vi.advanceTimersByTime(60_000);
  expect(takeAway).toHaveBeenCalledTimes(ends);
});

// Here the import comes before signIn, so the module has begun without a session. The preview
// names no learner and nobody was signed in, so there is no person to watch for and the call
// returns at once.
it.each([
  ["a learner's, opened in a browser of its own", ann, 'ann', 0],
  ["a learner's, with somebody else", ann, 'ben', 1],
  ["an author's preview", undefined, 'ben', 0],
])('where nobody was signed in, a sign-in ends %s: %#', async (_, learner, user, ends) => {
  const { chkLogoutScenario } = await import('./sign-out');
  const takeAway = vi.fn();
  chkLogoutScenario(takeAway, learner);
  signIn(user);
  vi.advanceTimersByTime(60_000);
  expect(takeAway).toHaveBeenCalledTimes(ends);
});

it.each([
  ['keeps the session of its learner', 'ann', true],
  ["leaves a colleague's as it is", 'ben', false],
])('work there %s', async (_, user, isKept) => {
  signIn(user);
  // The entry begins with a time. The clock moves on by 60000 before the check, so an entry that
  // nobody has rewritten no longer matches Date.now().
  localStorage.setItem('lastActivity', `${Date.now()} 1200000 7:${user}`);
  const { chkLogoutScenario } = await import('./sign-out');
  chkLogoutScenario(() => undefined, ann);
  vi.advanceTimersByTime(60_000);
  window.dispatchEvent(new Event('pointermove'));
  const told = localStorage.getItem('lastActivity') === `${Date.now()} 1200000 7:${user}`;
  expect([told, localStorage.getItem('closeTime') !== null]).toEqual([isKept, isKept]);
});

it("in a window of another site's frame, content follows the session that the app has there", async () => {
  const app = { localStorage: { getItem: (): string | null => 'a session' } as object | null };
  vi.stubGlobal('opener', app);
  const { chkLogoutScenario } = await import('./sign-out');
  const takeAway = vi.fn();
  chkLogoutScenario(takeAway, ann);
  // A storage that cannot be reached is no sign-out: the content stays until a storage answers
  // without the session.
  app.localStorage = null;
  vi.advanceTimersByTime(60_000);
  expect(takeAway).not.toHaveBeenCalled();
  app.localStorage = { getItem: () => null };
  vi.advanceTimersByTime(60_000);
  expect(takeAway).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

it('one that needs the app ends with it', async () => {
  signIn('ann');
  const { chkLogoutScenario } = await import('./sign-out');
  const takeAway = vi.fn();
  let isAppOpen = true;
  // The last argument is asked at each look, and false ends the content although ann is still
  // signed in. Later looks must not call takeAway again.
  chkLogoutScenario(takeAway, ann, () => isAppOpen);
  vi.advanceTimersByTime(60_000);
  isAppOpen = false;
  vi.advanceTimersByTime(60_000);
  expect(takeAway).toHaveBeenCalledOnce();
});
