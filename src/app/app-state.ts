import { computed, inject, Injectable, signal } from '@angular/core';
import { CommonService } from '@/appservices';

/** What the root component shows, for the services that decide it. */
@Injectable({ providedIn: 'root' })
export class AppState {
  private readonly _commonService = inject(CommonService);

  readonly isLangLoaded = signal(false);
  /** False while an organisation is being loaded again or a partner is looked up. */
  readonly isDomainLoaded = signal(true);
  readonly isNeedToUpdate = signal(false);

  /** May the routed pages be seen? */
  readonly isPlatformIntialize = computed(
    () =>
      this._commonService.isMobile() ||
      (this.isLangLoaded() && this.isDomainLoaded() && !this.isNeedToUpdate()),
  );
}
