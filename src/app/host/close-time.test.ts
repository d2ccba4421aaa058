/*
 * Drives validateLastCloseTime on a fake clock with a filled local storage, and reads the outcome
 * from the storage itself. The first table tells by address and time away who stays signed in; the
 * second lists pages and a referrer that leave everything alone. Address and referrer are passed
 * as arguments, so the page itself need not move. The last test advances the clock to reach the
 * cookies, which are emptied by a timer.
 */
import { validateLastCloseTime } from './close-time';

const home = 'https://learn.acme.test/b2b/elearn';

describe('a page opened after a while', () => {
  beforeEach(() => {
    // A whole second, because the text that String makes of a Date carries no milliseconds:
    // closedBefore(1000) parses back to exactly 1000 ms ago.
    vi.useFakeTimers({ now: new Date('2027-03-01T09:00:00') });
    vi.spyOn(console, 'log').mockReturnValue();
    localStorage.clear();
    localStorage.setItem('30', 'signed in');
    localStorage.setItem('mode', 'admin');
    localStorage.setItem('LMSver', '1.0.0');
    localStorage.setItem('selected_org', 'acme');
    localStorage.setItem('UserKeyValues', '{"communicationid":"7"}');
  });
  afterEach(() => vi.useRealTimers());

  const closedBefore = (ms: number) => String(new Date(Date.now() - ms));

  // The limit itself still counts as a reload: 10,000 ms is not more than 10,000, while 11,000 is.
  // Without a stored time the count starts at 1970, so a first visit clears as well; an unreadable
  // one gives NaN, which is never greater. On localhost only the mode is emptied.
  it.each([
    ['a first visit', home, null, '', false],
    ['a reload', home, 1000, 'admin', true],
    ['ten seconds to the point', home, 10_000, 'admin', true],
    ['eleven seconds', home, 11_000, '', false],
    ['a host named like a spared page', 'https://sso.acme.test/b2b', 11_000, '', false],
    [
      "a portal's page with a spared name in it",
      'https://learn.acme.test/b2b/sso',
      11_000,
      '',
      false,
    ],
    ['a spared name behind the page', 'https://learn.acme.test/login;x=logout', 11_000, '', false],
    ['a spared page in the query alone', `${home}?x=/sso&y=logout`, 11_000, '', false],
    ['a time that nobody can read', home, 'yesterday', 'admin', true],
    ['a developer at work', 'http://localhost:4200/login', 11_000, '', true],
  ])('%s', (_, address, closed, mode, staysSignedIn) => {
    const text = typeof closed === 'number' ? closedBefore(closed) : closed;
    if (text !== null) localStorage.setItem('closeTime', text);
    // Watched because the final value alone would not show a time that was removed and then
    // written again.
    const removed = vi.spyOn(Storage.prototype, 'removeItem');
    validateLastCloseTime(address, '');
    expect(removed).not.toHaveBeenCalledWith('closeTime');
    expect(localStorage.getItem('mode')).toBe(mode);
    expect(localStorage.getItem('30') !== null).toBe(staysSignedIn);
    expect(localStorage.getItem('closeTime')).toBe(closedBefore(0));
    expect(localStorage.getItem('LMSver')).toBe('1.0.0');
    expect(localStorage.getItem('selected_org')).toBe('acme');
    expect(localStorage.getItem('UserKeyValues')).toBe('{"communicationid":"7"}');
  });

  it.each([
    ['https://learn.acme.test/sso/17', ''],
    ['https://learn.acme.test/17/sso?x=1', ''],
    ['https://learn.acme.test/logout', ''],
    ['https://learn.acme.test/home?code=a', ''],
    ['https://learn.acme.test/redirect?code=a', ''],
    ['https://learn.acme.test/b2b/home', ''],
    ['https://learn.acme.test/deeplinkurl/17', ''],
    ['https://investor.acme.test/b2c/index', ''],
    [home, 'https://lms.acme.test/toppage.aspx?x=1'],
  ])('%s from "%s" keeps everything as it is', (address, referrer) => {
    localStorage.setItem('closeTime', closedBefore(600_000));
    validateLastCloseTime(address, referrer);
    expect(localStorage.getItem('30')).toBe('signed in');
    expect(localStorage.getItem('closeTime')).not.toBeNull();
  });

  it('leaves other scripts no cookies, and the session and the visitor count theirs', () => {
    const written: string[] = [];
    vi.spyOn(document, 'cookie', 'get').mockReturnValue('x-s-uuid=a; _pk_id.7=b; theme=dark');
    vi.spyOn(document, 'cookie', 'set').mockImplementation((text) => written.push(text));
    validateLastCloseTime(home, '');
    expect(written).toEqual([]);
    vi.advanceTimersByTime(8000);
    // The leading space comes from splitting the cookies at the semicolon alone.
    expect(written).toEqual([' theme=;secure;max-age=3600;sameSite=strict']);
    vi.restoreAllMocks();
  });
});
