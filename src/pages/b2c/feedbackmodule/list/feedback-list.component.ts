import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';

/** What the learner has still to answer and to rate. */
@Component({
  selector: 'app-feedbacklist',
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
export class FeedbackListComponent {
  protected readonly data = onPageEnter({ key: PageKeys.PG_B2B_USER_FEEDBACKLIST }, () =>
    Promise.resolve(null),
  );
}
