import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';

/** The learner's journey, badges and certificates. */
@Component({
  selector: 'app-accomplishment-certificate',
  imports: [NoticeComponent, TranslatePipe],
  template: `
    <h1>{{ 'ACCOMPLISHMENTS' | translate }}</h1>
    <app-notice
      kind="empty"
      heading="PAGE_NOT_AVAILABLE"
      text="PAGE_NOT_AVAILABLE_TEXT"
      action=""
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccomplishmentCertificateComponent {
  protected readonly data = onPageEnter(
    { key: PageKeys.PG_B2C_USER_ACCOMPLISHMENT_CERTIFICATE },
    () => Promise.resolve(null),
  );
}
