import { DestroyRef, inject } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';
import { AppSessionObject } from '../session/app-session';
import { WaitingPage } from './waiting-page';

/**
 * Gives the `canDeactivate` of a page that people write on: whoever leaves `texts` behind before they are on their way
 * is asked. Call it while the page is built, and set `leaveGuard` on its route. What lies over a page asks for itself.
 */
export function keepsText(
  texts: () => string[],
  question: string = _('LEAVE_UNSENT'),
): () => Promise<boolean> {
  const { person } = inject(Device);
  const translate = inject(TranslateService);
  const waiting = inject(WaitingPage);
  const { owner } = inject(AppSessionObject);
  const isWritten = () => texts().some((text) => text.trim());

  // Another tab has changed who is signed in, and the page would begin anew.
  const keep = (event: Event) => {
    if (!isWritten()) return;
    event.preventDefault();
    waiting.waitFor(owner);
  };
  addEventListener('otherlearner', keep);
  inject(DestroyRef).onDestroy(() => removeEventListener('otherlearner', keep));

  return async () => !isWritten() || person.confirm(translate.instant(question) as string);
}
