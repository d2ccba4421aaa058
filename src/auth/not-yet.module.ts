/*
 * Answers addresses whose page doesn't exist yet with a notice and a link to `/proxy`. `notYet` is
 * a route list to be mounted wherever such pages are missing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { type Routes, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { NoticeComponent } from '@/ui/notice.component';

/** Says at an address that its page isn't built yet. */
@Component({
  selector: 'app-not-yet',
  imports: [NoticeComponent, RouterLink, TranslatePipe],
  template: `
    <app-notice kind="empty" heading="PAGE_NOT_AVAILABLE" text="PAGE_NOT_AVAILABLE_TEXT" action="">
      <a class="btn main" routerLink="/proxy">{{ 'GO_TO_START_PAGE' | translate }}</a>
    </app-notice>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NotYetComponent {
  constructor() {
    inject(CommonService).showMainUI(true);
  }
}

/**
 * `**` matches whatever is left of the address, so a route added after it would not be reached.
 */
export const notYet: Routes = [{ path: '**', component: NotYetComponent }];
