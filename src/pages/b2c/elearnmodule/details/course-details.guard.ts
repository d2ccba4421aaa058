import { Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanDeactivate, RouterStateSnapshot } from '@angular/router';

/** The way out of the session is always open: nobody stays signed in behind a dialog. */
const waysOut = /^\/(?:[^/?]+\/)?(?:logout|login|proxy)\b/;

/** Keeps the learner on the course page while a dialog of it is open. */
@Injectable()
export class CourseDetailsGuard implements CanDeactivate<{ canDeactivate?: () => boolean }> {
  canDeactivate(
    page: { canDeactivate?: () => boolean } | null,
    _route: ActivatedRouteSnapshot,
    _state: RouterStateSnapshot,
    next: RouterStateSnapshot,
  ): boolean {
    return waysOut.test(next.url) || (page?.canDeactivate?.() ?? true);
  }
}
