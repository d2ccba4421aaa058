import type { CanDeactivateFn } from '@angular/router';

/** The way out of the session is always open: nobody stays signed in behind a dialog. */
const waysOut = /^\/(?:[^/?]+\/)?(?:logout|login|proxy)\b/;

export const endsSession = (path: string): boolean => waysOut.test(path);

/** Keeps the learner on a page whose `canDeactivate` says that it can't be left now. */
export const leaveGuard: CanDeactivateFn<
  {
    canDeactivate?: () => boolean | Promise<boolean>;
  } | null
> = (page, _route, _state, next) => endsSession(next.url) || (page?.canDeactivate?.() ?? true);
