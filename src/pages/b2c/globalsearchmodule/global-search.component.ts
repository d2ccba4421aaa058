import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';

/** What the header's search finds. */
@Component({
  selector: 'app-globalsearch-component',
  imports: [NoticeComponent, TranslatePipe],
  template: `
    <h1>{{ 'SEARCH' | translate }}</h1>
    <app-notice
      kind="empty"
      heading="PAGE_NOT_AVAILABLE"
      text="PAGE_NOT_AVAILABLE_TEXT"
      action=""
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GlobalSearchComponent {
  protected readonly data = onPageEnter(
    { key: PageKeys.PG_B2C_USER_GLOBALSEARCH, view: 'evt_vpv_tracking_globalsearch' },
    () => Promise.resolve(null),
  );
}
