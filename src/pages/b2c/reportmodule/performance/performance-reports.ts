/*
 * Fetches the learner's rows and turns them into sheets or into the rows of one report. Courses,
 * assessments and classes share one answer, from which `about` picks by report and then by id;
 * `choices` does the same with the list to choose from. Learning paths and assessment results have
 * requests of their own and go straight to the sheet builders with the organisation's colours.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, Switches } from '@/appservices';
import { isSame, rowsOf } from '@/wire/answers';
import { AskedOnce } from '../asked-once';
import type { ReportListRow, Sheet } from '../report-records';
import { MyPerformanceService } from './my-performance-service';
import type { PerformanceReportRow } from './performance-records';
import { assessmentSheet, learningPathSheet } from './performance-sheets';

/** The learner's reports on courses, assessments, classes and learning paths. */
@Injectable()
export class PerformanceReports {
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  /**
   * Read once, when the service is created, while the requests below read the session at the
   * moment they ask.
   */
  readonly userId = this.session.userId;
  /** Serves five reports and each choice in them. */
  readonly myPerformanceData = new AskedOnce(async () => {
    const { domainId, userId } = this.session;
    const ask = this._myPerformanceService.getPerformanceReport(userId, domainId, domainId);
    return rowsOf<PerformanceReportRow>(await firstValueFrom(ask));
  });
  private readonly myPerformanceDropddownData = new AskedOnce(async () => {
    const { domainId, userId } = this.session;
    const ask = this._myPerformanceService.getPerformanceDropdown(userId, domainId, domainId);
    return rowsOf<ReportListRow>(await firstValueFrom(ask));
  });

  async learningPaths(): Promise<Sheet> {
    const ask = this._myPerformanceService.getUserLearningPath(this.session.domainId, 'USER');
    return learningPathSheet(rowsOf(await firstValueFrom(ask)), this.colours());
  }

  async assessments(): Promise<Sheet> {
    const ask = this._myPerformanceService.getAssessmentCompletionReport(this.session.domainId);
    return assessmentSheet(rowsOf(await firstValueFrom(ask)), this.colours());
  }

  /** What the report can be narrowed to. */
  async choices(type: number): Promise<ReportListRow[]> {
    const rows = await this.myPerformanceDropddownData.get();
    // The flag may come as a number or as text, so `isSame` compares them instead of `===`.
    return rows.filter(({ TableFlag }) => isSame(TableFlag, type));
  }

  /** The rows of one report, about one course, assessment or class, or about all ("0"). */
  async about(type: number, id = '0'): Promise<PerformanceReportRow[]> {
    const rows = (await this.myPerformanceData.get()).filter(({ TableFlag }) =>
      isSame(TableFlag, type),
    );
    // With the rows of the test, `about(2)` gives all three attempts and `about(2, '2')` only the
    // one whose `Ref_Id` is 2.
    return isSame(id, 0) ? rows : rows.filter(({ Ref_Id }) => isSame(Ref_Id, id));
  }

  private colours(): (string | undefined)[] {
    const keys = [
      'txtPrimaryChartColorCode',
      'txtSecondaryChartColorCode',
      'txtTertiaryChartColorCode',
    ] as const;
    const codes = keys.map((key) => this.switches.value(key));
    // Six hex digits without a hash are expected: "ff8800" becomes "#ff8800", anything else
    // undefined. A bad code keeps its place in the list, because the charts pick colours by
    // position.
    return codes.map((code) => (/^[\da-f]{6}$/i.test(code) ? `#${code}` : undefined));
  }
}
