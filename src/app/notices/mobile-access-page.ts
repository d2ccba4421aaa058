import { Component, inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import {
  CommonService,
  enAppSession,
  EncryptedStorage,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { PageNoticeComponent } from './page-notice.component';

/** Stands in place of the app when the organisation has closed it on phones. */
@Component({
  selector: 'app-mobile-access',
  imports: [MarkupComponent, PageNoticeComponent, TranslatePipe],
  template: `
    <app-page-notice
      role="main"
      class="mainScreen parent"
      [heading]="'MOBILE_ACCESS_CLOSED' | translate"
    >
      <app-markup [text]="common.domainStatus_txt" />
      @if (servesMany) {
        <button noticeAction type="button" class="btn main" (click)="leaveOrganisation()">
          {{ 'ANOTHERORGANISATION' | translate }}
        </button>
      }
    </app-page-notice>
  `,
})
export class MobileAccessPage {
  readonly common = inject(CommonService);
  private readonly navigation = inject(NavigationService);
  private readonly storage = inject(EncryptedStorage);
  private readonly tenancy = inject(MultiTenancy);
  /** People of one organisation have nowhere else to go. */
  protected readonly servesMany = environment.isDynamicBinding;

  constructor() {
    this.common.isContinueLoading = false;
    this.common.showMainUI(true);
  }

  /** The app begins as on its first day, with the question whose it is. */
  protected leaveOrganisation(): void {
    for (const key of [StoredKeys.organisation, enAppSession.DomainObject]) {
      this.storage.remove(key);
    }
    this.tenancy.domainName = '';
    this.navigation.navigate(['/logout']);
  }
}

export const mobileAccessRoutes: Routes = [{ path: '', component: MobileAccessPage }];
