import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, Switches } from '@/appservices';
import { isSame, rowsOf } from '@/wire/answers';
import { AskedOnce } from '../asked-once';
import type { ReportListRow, Sheet } from '../report-records';
import type { ReportType } from '../reports';
import { MyPerformanceService } from './my-performance-service';
import type { PerformanceReportRow } from './performance-records';
import {
  assessmentSheet,
  attemptSheet,
  attendanceSheet,
  courseSheet,
  date,
  learningPathSheet,
  name,
  score,
  scoreSheet,
} from './performance-sheets';

/** The learner's reports on courses, assessments, classes and learning paths. */
@Injectable()
export class PerformanceReports {
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  /** Serves five reports and each choice in them. */
  private readonly myPerformanceData = new AskedOnce(async () => {
    const { domainId, userId } = this.session;
    const ask = this._myPerformanceService.getPerformanceReport(userId, domainId, domainId);
    return rowsOf<PerformanceReportRow>(await firstValueFrom(ask));
  });
  private readonly myPerformanceDropddownData = new AskedOnce(async () => {
    const { domainId, userId } = this.session;
    const ask = this._myPerformanceService.getPerformanceDropdown(userId, domainId, domainId);
    return rowsOf<ReportListRow>(await firstValueFrom(ask));
  });

  async courses(): Promise<Sheet> {
    return courseSheet(await this.myPerformanceData.get(), await this.about(1));
  }

  async courseAttempts(course: string): Promise<Sheet> {
    return attemptSheet(await this.about(2, course), [name, date]);
  }

  async assessmentAttempts(assessment: string): Promise<Sheet> {
    return attemptSheet(await this.about(3, assessment), [name, date, score]);
  }

  async scores(assessment: string): Promise<Sheet> {
    return scoreSheet(await this.about(4, assessment), this.session.userId);
  }

  async attendance(training: string): Promise<Sheet> {
    return attendanceSheet(await this.about(5, training));
  }

  async learningPaths(): Promise<Sheet> {
    const ask = this._myPerformanceService.getUserLearningPath(this.session.domainId, 'USER');
    return learningPathSheet(rowsOf(await firstValueFrom(ask)), this.colours());
  }

  async assessments(): Promise<Sheet> {
    const ask = this._myPerformanceService.getAssessmentCompletionReport(this.session.domainId);
    return assessmentSheet(rowsOf(await firstValueFrom(ask)), this.colours());
  }

  /** What the report can be narrowed to. */
  async choices(type: ReportType): Promise<ReportListRow[]> {
    const rows = await this.myPerformanceDropddownData.get();
    return rows.filter(({ TableFlag }) => isSame(TableFlag, type));
  }

  /** The rows of one report, about one course, assessment or class, or about all ("0"). */
  private async about(type: ReportType, id = '0'): Promise<PerformanceReportRow[]> {
    const rows = (await this.myPerformanceData.get()).filter(({ TableFlag }) =>
      isSame(TableFlag, type),
    );
    return isSame(id, 0) ? rows : rows.filter(({ Ref_Id }) => isSame(Ref_Id, id));
  }

  private colours(): (string | undefined)[] {
    const keys = [
      'txtPrimaryChartColorCode',
      'txtSecondaryChartColorCode',
      'txtTertiaryChartColorCode',
    ] as const;
    const codes = keys.map((key) => this.switches.value(key));
    return codes.map((code) => (/^[\da-f]{6}$/i.test(code) ? `#${code}` : undefined));
  }
}
