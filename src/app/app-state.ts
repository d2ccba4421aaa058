import { computed, inject, Injectable, signal } from '@angular/core';
import { CommonService, MultiTenancy } from '@/appservices';

/** What the root component shows, for the services that decide it. */
@Injectable({ providedIn: 'root' })
export class AppState {
  private readonly _commonService = inject(CommonService);
  private readonly tenancy = inject(MultiTenancy);

  // Phones alone
  readonly showAnimatedsplashscreen = signal(false);
  readonly showAppflowscreen = signal(false);
  readonly isShowOfflineMessage = signal(false);
  readonly receivesConsumerPush = signal(false);

  /** The organisation may want to know what its learners think of the app. */
  readonly asksForFeedback = signal(false);

  readonly isLangLoaded = signal(false);
  /** False while an organisation is being loaded again or a partner is looked up. */
  readonly isDomainLoaded = signal(true);

  readonly isNeedToUpdate = signal(false);
  readonly isShowUpdateMessage = signal(false);
  readonly isShowUpdateButton = signal(false);
  readonly updateMessageText = signal('');

  /** May the routed pages be seen? */
  readonly isPlatformIntialize = computed(
    () =>
      this._commonService.isMobile() ||
      (this.isLangLoaded() &&
        this.isDomainLoaded() &&
        !this.tenancy.awaitsAccess() &&
        !this.isNeedToUpdate()),
  );

  /** Hides the pages until whoever hid them knows more. */
  setReady(ready: boolean): void {
    this.isDomainLoaded.set(ready);
    this.isLangLoaded.set(ready);
  }
}
