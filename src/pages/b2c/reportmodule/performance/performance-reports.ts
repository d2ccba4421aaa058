import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, Switches } from '@/appservices';
import { isSame, rowsOf } from '@/wire/answers';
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
  /** One answer serves five reports and each choice in them; a page's visit begins without it. */
  private myPerformanceData?: Promise<PerformanceReportRow[]>;
  private myPerformanceDropddownData?: Promise<ReportListRow[]>;

  forget(): void {
    this.myPerformanceData = this.myPerformanceDropddownData = undefined;
  }

  async courses(): Promise<Sheet> {
    return courseSheet(await this.rows(), await this.about(1));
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
    const [rows, colours] = await Promise.all([firstValueFrom(ask), this.colours()]);
    return learningPathSheet(rowsOf(rows), colours);
  }

  async assessments(): Promise<Sheet> {
    const ask = this._myPerformanceService.getAssessmentCompletionReport(this.session.domainId);
    const [rows, colours] = await Promise.all([firstValueFrom(ask), this.colours()]);
    return assessmentSheet(rowsOf(rows), colours);
  }

  /** What the report can be narrowed to. */
  async choices(type: ReportType): Promise<ReportListRow[]> {
    const { domainId, userId } = this.session;
    this.myPerformanceDropddownData ??= firstValueFrom(
      this._myPerformanceService.getPerformanceDropdown(userId, domainId, domainId),
    );
    try {
      const rows = rowsOf<ReportListRow>(await this.myPerformanceDropddownData);
      return rows.filter(({ TableFlag }) => isSame(TableFlag, type));
    } catch (error) {
      this.myPerformanceDropddownData = undefined;
      throw error;
    }
  }

  /** The rows of one report, about one course, assessment or class, or about all ("0"). */
  private async about(type: ReportType, id = '0'): Promise<PerformanceReportRow[]> {
    const rows = (await this.rows()).filter(({ TableFlag }) => isSame(TableFlag, type));
    return isSame(id, 0) ? rows : rows.filter(({ Ref_Id }) => isSame(Ref_Id, id));
  }

  private async rows(): Promise<PerformanceReportRow[]> {
    const { domainId, userId } = this.session;
    this.myPerformanceData ??= firstValueFrom(
      this._myPerformanceService.getPerformanceReport(userId, domainId, domainId),
    );
    try {
      return rowsOf(await this.myPerformanceData);
    } catch (error) {
      this.myPerformanceData = undefined;
      throw error;
    }
  }

  private async colours(): Promise<(string | undefined)[]> {
    const codes = await Promise.all([
      this.switches.value('txtPrimaryChartColorCode'),
      this.switches.value('txtSecondaryChartColorCode'),
      this.switches.value('txtTertiaryChartColorCode'),
    ]);
    return codes.map((code) => (/^[\da-f]{6}$/i.test(code ?? '') ? `#${code}` : undefined));
  }
}
