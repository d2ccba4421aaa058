/*
 * Puts the team reports on screen and leaves the filters, the requests and the results to a
 * `TeamReports` of its own, which is created and dropped together with the component. The
 * constructor starts the first loads through `open`, and a request to see a report passes through
 * `teamViewReport`, which adds an entry to the log.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ReportLog } from '../report-log';
import { ReportSheetComponent } from '../sheet/report-sheet.component';
import type { TeamType } from './team-records';
import { TeamReports } from './team-reports';

/** How a manager's team does. What it shows loads when somebody first looks. */
@Component({
  selector: 'app-team-reports',
  imports: [
    ControlDirective,
    DecimalPipe,
    FieldComponent,
    NoticeComponent,
    ReportSheetComponent,
    TranslatePipe,
  ],
  providers: [TeamReports],
  templateUrl: './team-reports.component.html',
  styleUrl: '../report.component.css',
})
export class TeamReportsComponent {
  protected readonly team = inject(TeamReports);
  protected readonly log = inject(ReportLog);
  protected readonly teamSwitch = signal(true);
  protected readonly titles: Record<TeamType, string> = {
    1: _('COURSEORGREPORT'),
    2: _('ASSESSORGREPORT'),
  };

  constructor() {
    this.team.open();
  }

  protected readonly valueOf = (event: Event): string =>
    (event.target as HTMLSelectElement | HTMLInputElement).value;

  /**
   * The entry is recorded before the dates are checked, so a request that stops at a wrong range
   * is logged too.
   */
  protected teamViewReport(): void {
    this.log.record({ type: _('TEAMPERFORMANCEREPORT'), action: _('VIEWREPORT') });
    this.team.teamViewReport();
  }
}
