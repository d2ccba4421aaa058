/*
 * Checks which text a learner gets when a sign-in is turned down and when the call itself fails,
 * so that a fault elsewhere isn't put down to the password.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { failureOf, refusalOf } from './refusals';

it('takes a text that the server never agreed on for wrong credentials', () => {
  expect(refusalOf('MAXCONCURRENCYREACH').alert).toBe('MAXCONCURRENCYREACH');
  expect(refusalOf('Something else').alert).toBeUndefined();
});

it.each([
  [401, 'WRONGCLOCK'],
  [500, 'TECHNICALISSUE'],
  [0, 'TECHNICALISSUE'],
])('blames no password for a sign-in call that failed with %i', (status, text) =>
  expect(failureOf(new HttpErrorResponse({ status }))).toBe(text),
);

it('blames nobody for a missing network', () => {
  // Status 0 gives TECHNICALISSUE in the table above; here the browser's own word that it is
  // offline decides. The mock covers one read, and failureOf makes just one.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
  expect(failureOf(new HttpErrorResponse({ status: 0 }))).toBe(
    'Please_check_internet_connectivity',
  );
});

it('says that the browser has no room left', () =>
  expect(failureOf(new DOMException('', 'QuotaExceededError'))).toBe('STORE_FULL_TEXT'));
