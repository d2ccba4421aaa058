import { computed, Injectable, signal } from '@angular/core';
import type { ReportListRow } from './report-records';
import { reports, type ReportType, reportTypes } from './reports';

/** What the learner has chosen on the report page, and what shows. */
@Injectable()
export class ReportState {
  /** The report that the selector names, and "View report" brings. */
  readonly ddlType = signal<ReportType>(6);
  /** The report on the screen. At first they differ: the page opens with the certificates. */
  readonly ddlTypeId = signal<ReportType>(7);
  /** What the page opens with. */
  perfomanceDivReset: ReportType = 7;
  /** The course, assessment or class that the report is about; "0" for all. */
  readonly ddlCourse = signal('0');
  readonly myDropData = signal<readonly ReportListRow[]>([]);
  /** Chart (true) or table. */
  readonly myPerformanceSwitch = signal(true);
  /** The page of the table; other grids open there, too. */
  readonly activeIndex = signal(0);

  /** The organisation has classes. */
  readonly moduletDataValue = signal<'TMS' | undefined>(undefined);
  readonly isMasterMindReportOn = signal<'YES' | 'NO'>('NO');

  readonly report = computed(() => reports[this.ddlTypeId()]);
  readonly performanceTitle = computed(() => this.report().title);
  /** The name of what the report on the screen is narrowed to; "" for reports that never are. */
  readonly performanceSubTitle = signal('');

  /** What the selector offers. */
  readonly types = computed(() => {
    const has = {
      classes: this.moduletDataValue() === 'TMS',
      ranking: this.isMasterMindReportOn() === 'YES',
    };
    return reportTypes.filter((type) => {
      const { needs } = reports[type];
      return !needs || has[needs];
    });
  });

  /** The subtitle that belongs to the current choice. */
  chosenText(all: string): string {
    if (reports[this.ddlType()].narrowedTo !== 'course') return '';
    const chosen = this.myDropData().find(({ Ref_Id }) => String(Ref_Id) === this.ddlCourse());
    return chosen?.Name ?? all;
  }
}
