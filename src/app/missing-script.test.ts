/*
 * Hands openAnew navigation errors one after another and checks which addresses it opens, with a
 * mocked fetch as the connection.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationError, provideRouter } from '@angular/router';
import { openAnew } from './missing-script';

const gone = new TypeError(
  'Failed to fetch dynamically imported module: https://a.test/chunk-1.js',
);

it.each([
  ['whose script is gone', [gone], true, ['/b2b/support']],
  ['whose script is gone from the new page too', [gone, gone], true, ['/b2b/support']],
  ['that fails for another reason', [new Error('Cannot match any routes.')], true, []],
  ['without a connection', [gone], false, []],
])('a page %s', async (_, errors, isOnline, opened) => {
  // The time of the last try is kept here, and one from the test before would stop the next within
  // a minute.
  sessionStorage.clear();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  vi.spyOn(globalThis, 'fetch').mockImplementation(() =>
    isOnline ? Promise.resolve(new Response()) : Promise.reject(new TypeError('offline')),
  );
  const open = vi.fn();
  for (const error of errors) {
    const failure = new NavigationError(1, '/b2b/support', error);
    // openAnew injects the router, which works only in an injection context.
    TestBed.runInInjectionContext(() => openAnew(failure, open));
  }
  // The address opens only after the fetch has settled, so the promises get their turn first.
  await new Promise((resolve) => setTimeout(resolve));
  expect(open.mock.calls.flat()).toEqual(opened);
  vi.restoreAllMocks();
});
