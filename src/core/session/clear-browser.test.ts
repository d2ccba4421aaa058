import { clearBrowser } from './clear-browser';

it('empties the browser, but for what the server lacks and what the caller keeps', () => {
  localStorage.clear();
  const stored = { 30: 'signed in', UserKeyValues: 'results', LMSver: '1.0.0', clear: 'odd name' };
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  sessionStorage.setItem('state', 'x');
  clearBrowser(['LMSver']);
  expect({ ...localStorage }).toEqual({ UserKeyValues: 'results', LMSver: '1.0.0' });
  expect(sessionStorage).toHaveLength(0);
  clearBrowser();
  expect({ ...localStorage }).toEqual({ UserKeyValues: 'results' });
});
