/*
 * Exports real entries of the reports table through ReportLog, with a spy in place of the
 * analytics service, and checks which event goes out.
 */
import { TestBed } from '@angular/core/testing';
import { LoggingService } from '@/appservices';
import { signIn } from '@/core/testing';
import { ReportLog } from './report-log';
import { reports, type ReportType } from './reports';
import type { Export } from './sheet/report-sheet.component';

// An undefined event means that nothing may be sent. Report 1 brings no names and shows the usual
// ones, 6 replaces two of them, and 12 changes the area as well.
it.each<[ReportType, Export, string | undefined]>([
  [1, 'image', 'event_learningpathcompletion_exportimage'],
  [1, 'chart pdf', undefined],
  [1, 'table pdf', 'event_learningpathcompletion_downloadpdf'],
  [1, 'excel', undefined],
  [6, 'table pdf', 'event_learningpathcompletion_exporttopdf'],
  [6, 'excel', 'event_learningpathcompletion_exporttoexcel'],
  [9, 'excel', undefined],
  [12, 'image', 'event_AssessmentCompletion_printreport'],
  [12, 'excel', 'event_AssessmentCompletion_exporttoexcel'],
  [12, 'print', 'event_AssessmentCompletion_printreport'],
])('analytics count report %s as %s by the event %s', (type, kind, event) => {
  const setEventslog = vi.fn();
  signIn({
    providers: [ReportLog, { provide: LoggingService, useValue: { setEventslog } }],
  });
  TestBed.inject(ReportLog).exported(kind, reports[type].exportedAs);
  // Comparing the whole list of calls also catches a second event.
  expect(setEventslog.mock.calls.map(([name]) => name as string)).toEqual(event ? [event] : []);
});
