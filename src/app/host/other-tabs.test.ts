/*
 * Plays another tab by writing encrypted values and sending the storage events that a browser
 * sends to a site's other pages. Key 21 holds the learner and 30 the session's flag. A restart is
 * decided when 30 changes, so the first table's tests write 21 before it.
 */
import { encrypt } from '@/wire/stored-value';
import { followOtherTabs } from './other-tabs';

const restart = vi.fn();
// Once for all tests: the listener is never taken off, so one per test would call restart several
// times.
beforeAll(() => followOtherTabs(restart));
beforeEach(() => {
  localStorage.clear();
  restart.mockClear();
});

/** What this page hears when another tab writes. */
function write(key: string, text: string | null) {
  const oldValue = localStorage.getItem(key);
  const newValue = text && encrypt(text);
  // Storage changes before the event goes out, as in a browser, because the listener reads it as
  // well.
  if (newValue) localStorage.setItem(key, newValue);
  else localStorage.removeItem(key);
  dispatchEvent(new StorageEvent('storage', { key, oldValue, newValue }));
}

// With Ann, Bert, Ann the first one is remembered, and Ann equals Ann. After a sign-out the
// remembered learner is empty and stays so, and Ann counts as another.
it.each([
  ['somebody signs in where nobody was', '', ['ann'], 1],
  ['somebody else signs in', 'ann', ['bert'], 1],
  ['the same learner signs in again', 'ann', ['ann'], 0],
  ['the same learner comes back after a sign-out', 'ann', ['', 'ann'], 1],
  ['the same learner comes back after an attempt as somebody else', 'ann', ['bert', 'ann'], 0],
])('another tab, in which %s', (_, own, users, restarts) => {
  if (own) localStorage.setItem('21', encrypt(own));
  for (const user of users) write('21', user);
  expect(restart).not.toHaveBeenCalled();
  write('30', 'true');
  expect(restart).toHaveBeenCalledTimes(restarts);
});

it.each([
  ['/b2b/support', 1],
  ['/login?returnUrl=%2Fb2b%2Fsupport', 0],
  ['/logout', 0],
])('another tab that signs out while this one shows %s', (address, restarts) => {
  history.replaceState(null, '', address);
  localStorage.setItem('30', encrypt('true'));
  write('30', null);
  expect(restart).toHaveBeenCalledTimes(restarts);
});

it('another tab whose session ends by itself says why, and once', () => {
  history.replaceState(null, '', '/b2b/support');
  localStorage.setItem('30', encrypt('true'));
  write('30', 'SESSION_OVER');
  write('30', null);
  expect(restart.mock.calls).toEqual([['SESSION_OVER']]);
});

it('a tab that was asleep meanwhile signs nobody out who is back', () => {
  history.replaceState(null, '', '/b2b/support');
  // Sent by hand: write() would also replace the stored flag, which has to say true here.
  const [oldValue, newValue] = [encrypt('true'), encrypt('SETTINGS_CHANGED')];
  localStorage.setItem('30', encrypt('true'));
  dispatchEvent(new StorageEvent('storage', { key: '30', oldValue, newValue }));
  expect(restart.mock.calls).toEqual([['']]);
});
