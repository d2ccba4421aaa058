import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, Switches } from '@/appservices';
import { isSame, type ReportListRow, type ReportType, type Sheet } from '../report-records';
import { MyPerformanceService } from './my-performance-service';
import type { PerformanceReportRow } from './performance-records';
import { assessmentSheet, learningPathSheet, performanceSheet } from './performance-sheets';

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

  async sheet(type: ReportType, course: string): Promise<Sheet> {
    const { domainId, userId } = this.session;
    if (type === 6) {
      const ask = this._myPerformanceService.getUserLearningPath(domainId, 'USER');
      const [rows, colours] = await Promise.all([firstValueFrom(ask), this.colours()]);
      return learningPathSheet(rows ?? [], colours);
    }
    if (type === 12) {
      const ask = this._myPerformanceService.getAssessmentCompletionReport(domainId);
      const [rows, colours] = await Promise.all([firstValueFrom(ask), this.colours()]);
      return assessmentSheet(rows ?? [], colours);
    }
    return performanceSheet(await this.rows(), type, course, userId);
  }

  /** What the report can be narrowed to. */
  async courses(type: ReportType): Promise<ReportListRow[]> {
    const { domainId, userId } = this.session;
    this.myPerformanceDropddownData ??= firstValueFrom(
      this._myPerformanceService.getPerformanceDropdown(userId, domainId, domainId),
    );
    try {
      const rows = (await this.myPerformanceDropddownData) ?? [];
      return rows.filter(({ TableFlag }) => isSame(TableFlag, type));
    } catch (error) {
      this.myPerformanceDropddownData = undefined;
      throw error;
    }
  }

  private async rows(): Promise<PerformanceReportRow[]> {
    const { domainId, userId } = this.session;
    this.myPerformanceData ??= firstValueFrom(
      this._myPerformanceService.getPerformanceReport(userId, domainId, domainId),
    );
    try {
      return (await this.myPerformanceData) ?? [];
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
