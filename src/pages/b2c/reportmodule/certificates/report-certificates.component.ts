import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject } from '@/appservices';
import { Latest } from '@/core/latest';
import { NoticeComponent } from '@/ui/notice.component';
import { MyPerformanceService } from '../performance/my-performance-service';

/** The certificates that the learner has earned for learning paths; the page opens with them. */
@Component({
  selector: 'app-report-certificates',
  imports: [NoticeComponent],
  template: `
    @if (certificates.value(); as rows) {
      @for (row of rows; track $index) {
        <div class="card">
          <b>{{ row['ObjectName'] }}</b>
        </div>
      } @empty {
        <app-notice kind="empty" heading="NO_CERTIFICATES" text="NO_CERTIFICATES_TEXT" />
      }
    } @else if (certificates.failed()) {
      <app-notice kind="failed" (act)="certificates.again()" />
    } @else {
      <app-notice kind="waiting" [expected]="3" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--gap);
      --place-height: 72px;
    }
    .card {
      padding: var(--gap);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReportCertificatesComponent {
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly session = inject(AppSessionObject);

  protected readonly certificates = new Latest(async () => {
    const { domainId } = this.session;
    const ask = this._myPerformanceService.getShowCertificate(domainId, 'Internal', 'learningpath');
    return (await firstValueFrom(ask)) ?? [];
  });

  constructor() {
    void this.certificates.load();
  }
}
