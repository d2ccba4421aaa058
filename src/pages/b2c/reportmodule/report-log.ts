import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';
import type { ReportType } from './report-records';
import type { Export } from './sheet/report-sheet.component';

/** What people do on the report page, for the event log and the analytics services. */
@Injectable()
export class ReportLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  /** Takes translation keys. */
  record(type: string, message: string): void {
    const keys = [type, 'REPORTMODULE', message, 'REPORTSUCCESS', 'CLICKEDSUCCESSFUL', 'SUCCESS'];
    const [a, b, c, d, e, f] = keys.map((key) => this.translate.instant(key) as string);
    this.logging.setEventlog(a!, b!, c!, d!, e!, f!);
  }

  send(event: string, label?: string): void {
    void this.logging.setEventslog(event, 'Success', label);
  }

  exported(kind: Export, type: ReportType | 'team'): void {
    const area = type === 12 ? 'AssessmentCompletion' : 'learningpathcompletion';
    const names: Record<Export, string> = {
      image: type === 12 ? 'printreport' : 'exportimage',
      'chart pdf': type === 'team' ? 'downloadpdf' : '',
      'table pdf': type === 6 || type === 12 ? 'exporttopdf' : 'downloadpdf',
      excel: 'exporttoexcel',
      print: 'printreport',
    };
    if (names[kind]) this.send(`event_${area}_${names[kind]}`);
  }
}
