/*
 * Fills local storage with keys to keep and keys to drop, then checks what is left after a call
 * that names an extra key and after one that names none.
 */
import { clearBrowser } from './clear-browser';

it('empties the browser, but for what the server and other tabs need and what the caller keeps', () => {
  localStorage.clear();
  const kept = { UserKeyValues: 'results', closeTime: 'now' };
  const stored = { ...kept, 30: 'signed in', LMSver: '1.0.0', clear: 'odd name' };
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  sessionStorage.setItem('state', 'x');
  clearBrowser(['LMSver']);
  expect({ ...localStorage }).toEqual({ ...kept, LMSver: '1.0.0' });
  expect(sessionStorage).toHaveLength(0);
  clearBrowser();
  expect({ ...localStorage }).toEqual(kept);
});
