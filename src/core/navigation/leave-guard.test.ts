/*
 * Shows that the ways out of the session stay open even when the page says no. At most one segment
 * may stand before them, so "/b2b/elearn/courses/logout" still asks the page.
 */
import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { leaveGuard } from './leave-guard';

it.each([
  ['/b2b/elearn', true, true],
  ['/b2b/elearn', false, false],
  ['/b2b/elearn/courses/logout', false, false],
  ['/logout', false, true],
  ['/b2b/logout?x=1', false, true],
  ['/login', false, true],
  ['/proxy', false, true],
])('to %s from a page that may be left (%s): %s', (url, mayLeave, expected) => {
  const allowed = leaveGuard(
    { canDeactivate: () => mayLeave },
    {} as ActivatedRouteSnapshot,
    {} as RouterStateSnapshot,
    { url } as RouterStateSnapshot,
  );
  expect(allowed).toBe(expected);
});
