import { DestroyRef, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';

/**
 * For a page behind which there is no other on a phone: "back" leaves the app, once confirmed.
 * `isTaken`: something on the page has used the button. Call it while the page is built.
 */
export function exitByBackButton(isTaken = (): boolean => false): void {
  const { person, app } = inject(Device);
  const translate = inject(TranslateService);
  const free = person.onBackButton(99, () => {
    if (isTaken()) return;
    const question = translate.instant('CONFIRMEXIT') as string;
    void person.confirm(question).then((leaves) => leaves && app.exit());
  });
  inject(DestroyRef).onDestroy(free);
}
