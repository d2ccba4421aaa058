import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';

/**
 * Gives the `canDeactivate` of a page that people write on: whoever leaves `texts` behind before they are on their way
 * is asked. Call it while the page is built, and set `leaveGuard` on its route.
 */
export function keepsText(texts: () => string[]): () => Promise<boolean> {
  const { person } = inject(Device);
  const translate = inject(TranslateService);
  return async () =>
    !texts().some((text) => text.trim()) ||
    person.confirm(translate.instant('LEAVE_UNSENT') as string);
}
