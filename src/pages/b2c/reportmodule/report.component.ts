import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';

/** The reports. */
@Component({
  selector: 'app-index',
  imports: [NoticeComponent, TranslatePipe],
  template: `
    <h1>{{ 'REPORT' | translate }}</h1>
    <app-notice
      kind="empty"
      heading="PAGE_NOT_AVAILABLE"
      text="PAGE_NOT_AVAILABLE_TEXT"
      action=""
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReportComponent {
  protected readonly data = onPageEnter({ key: PageKeys.PG_B2C_USER_REPORT_INDEX }, () =>
    Promise.resolve(null),
  );
}
