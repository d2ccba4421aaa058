import { inject } from '@angular/core';
import type { CanDeactivateFn } from '@angular/router';
import { _, TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';

/** The way out of the session is always open: nobody stays signed in behind a dialog. */
const waysOut = /^\/(?:[^/?]+\/)?(?:logout|login|proxy)\b/;

export const endsSession = (path: string): boolean => waysOut.test(path);

/** Keeps the learner on a page whose `canDeactivate` says that it can't be left now. */
export const leaveGuard: CanDeactivateFn<
  {
    canDeactivate?: () => boolean | Promise<boolean>;
  } | null
> = (page, _route, _state, next) => endsSession(next.url) || (page?.canDeactivate?.() ?? true);

/**
 * Gives the `canDeactivate` of a page that holds what can't wait for its learner, such as a file: whoever leaves it
 * behind is asked. Call it while the page is built, and set `leaveGuard` on its route.
 */
export function asksToLeave(
  unsent: () => readonly unknown[],
  question: string = _('LEAVE_UNSENT'),
): () => Promise<boolean> {
  const { person } = inject(Device);
  const translate = inject(TranslateService);
  return async () =>
    unsent().every((one) => !String(one ?? '').trim()) ||
    person.confirm(translate.instant(question) as string);
}
