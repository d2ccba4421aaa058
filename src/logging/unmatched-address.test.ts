/*
 * Checks which part of a router error's message is returned as the unmatched address, first with
 * handwritten errors and then with one that the router raises.
 */
import { Router, provideRouter } from '@angular/router';
import { TestBed } from '@angular/core/testing';
import { unmatchedAddress } from './unmatched-address';

describe('the part of the address that no route took', () => {
  it.each([
    ['the production message', new Error("NG04002: 'acme'"), 'acme'],
    [
      'several segments',
      new Error("NG04002: Cannot match any routes. URL Segment: 'b2c/xyz'"),
      'b2c/xyz',
    ],
    ['a name with a quote', new Error("NG04002: 'o'neil'"), "o'neil"],
    ['another error', new Error("Cannot read 'acme'"), undefined],
    ['a failure without a message', null, undefined],
  ])('%s', (_, error, part) => expect(unmatchedAddress(error)).toBe(part));

  // With no routes at all, any address fails, so this case notices when the router's wording no
  // longer fits the pattern.
  it('is read from the error of the router itself', async () => {
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
    const error = await TestBed.inject(Router)
      .navigateByUrl('/acme')
      .catch((error: unknown) => error);
    expect(unmatchedAddress(error)).toBe('acme');
  });
});
