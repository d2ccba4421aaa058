import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { NoticeComponent } from '@/ui/notice.component';

/** Where the organisation offers no form. */
@Component({
  selector: 'app-no-registration',
  imports: [NoticeComponent, RouterLink, TranslatePipe],
  template: `
    <app-notice kind="empty" heading="NOREGISTRATIONHERE" text="NOREGISTRATIONHERETEXT">
      <a class="btn" routerLink="/b2chome">{{ 'BACKTOSIGNIN' | translate }}</a>
    </app-notice>
  `,
})
export class NoRegistrationComponent {}
