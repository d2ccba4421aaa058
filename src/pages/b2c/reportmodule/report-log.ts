import { inject, Injectable } from '@angular/core';
import { LoggingService } from '@/appservices';
import { activityLog } from '@/logging/activity-log';
import type { Report } from './reports';
import type { Export } from './sheet/report-sheet.component';

const usualNames: Record<Export, string> = {
  image: 'exportimage',
  'chart pdf': '',
  'table pdf': 'downloadpdf',
  excel: '',
  print: 'printreport',
};

/** What people do on the report page, for the event log and the analytics services. */
@Injectable()
export class ReportLog {
  private readonly logging = inject(LoggingService);
  readonly record = activityLog({ section: 'REPORTMODULE', message: 'REPORTSUCCESS' });

  send(event: string, label?: string): void {
    void this.logging.setEventslog(event, 'Success', label);
  }

  /** Nobody counts the PDF of a learner's own chart, nor most spreadsheets. */
  exported(kind: Export, own: Report['exportedAs'] & { 'chart pdf'?: string } = {}): void {
    const { area = 'learningpathcompletion', ...names } = { ...usualNames, ...own };
    if (names[kind]) this.send(`event_${area}_${names[kind]}`);
  }
}
