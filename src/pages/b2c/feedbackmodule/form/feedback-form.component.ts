import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';

/** One feedback form. */
@Component({
  selector: 'app-feedbackform',
  imports: [NoticeComponent, TranslatePipe],
  template: `
    <h1>{{ 'YOUR_FEEDBACK' | translate }}</h1>
    <app-notice
      kind="empty"
      heading="PAGE_NOT_AVAILABLE"
      text="PAGE_NOT_AVAILABLE_TEXT"
      action=""
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackFormComponent {
  protected readonly data = onPageEnter({ key: PageKeys.PG_B2B_USER_FEEDBACKFORM }, () =>
    Promise.resolve(null),
  );
}
