import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from './notice.component';

/** Stands in place of the app when the organisation has closed it on phones. */
@Component({
  selector: 'app-mobile-access',
  imports: [MarkupComponent, NoticeComponent, TranslatePipe],
  template: `
    <app-notice
      role="main"
      class="mainScreen parent"
      [heading]="'MOBILE_ACCESS_CLOSED' | translate"
    >
      <app-markup dir="auto" [text]="common.domainStatus_txt" />
    </app-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileAccessPage {
  readonly common = inject(CommonService);

  constructor() {
    this.common.isContinueLoading = false;
    this.common.showMainUI(true);
  }
}

export const mobileAccessRoutes: Routes = [{ path: '', component: MobileAccessPage }];
