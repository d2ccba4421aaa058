import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';

/** Gives a function that asks whoever leaves a half-written message behind. Call it while something is built. */
export function keepsText(texts: () => string[]): () => Promise<boolean> {
  const { person } = inject(Device);
  const translate = inject(TranslateService);
  return async () =>
    !texts().some((text) => text.trim()) ||
    person.confirm(translate.instant('LEAVE_UNSENT_MESSAGE') as string);
}
