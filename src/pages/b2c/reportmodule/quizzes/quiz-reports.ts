import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject } from '@/appservices';
import { MyPerformanceService } from '../performance/my-performance-service';
import { isSame, type ReportType, type Sheet } from '../report-records';
import type { AssessDrivenLPRow, LPIndividualRow } from './quiz-records';
import { individualSheet, quizReportSheet, rankingSheet, topSheet } from './quiz-sheets';

/** Rankings and results of quizzes, and the learner's learning paths one by one. */
@Injectable()
export class QuizReports {
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly session = inject(AppSessionObject);

  readonly assessDrivenLPList = signal<readonly AssessDrivenLPRow[]>([]);
  /** '' for the first path of the list. */
  readonly ddlSelectedLP = signal('');
  readonly ddlSelectedStep = signal('0');
  private readonly path = computed(
    () =>
      this.assessDrivenLPList().findLast((one) => isSame(one.Ref_ADLP_ID, this.ddlSelectedLP())) ??
      this.assessDrivenLPList()[0],
  );
  readonly assessDrivenLPStepList = computed(() => this.path()?.adlpQuiz ?? []);

  /** `path` '' for the first path there is, `quiz` 0 for all of its quizzes. */
  async sheet(type: ReportType, path: string, quiz: string): Promise<Sheet> {
    const { domainId } = this.session;
    const service = this._myPerformanceService;
    if (type === 11) {
      const text = await firstValueFrom(service.getUserLearningPathIndividualDetail(domainId));
      return individualSheet((JSON.parse(text) as LPIndividualRow[] | null) ?? []);
    }
    if (!path) {
      const paths = (await firstValueFrom(service.getAssessDrivenLPList(domainId))) || [];
      this.assessDrivenLPList.set(paths);
      if (paths.length === 0) return { columns: [], rows: [] };
      path = String(paths[0]!.Ref_ADLP_ID);
    }
    const ids = [domainId, Number(path) || 0, Number(quiz) || 0] as const;
    if (type === 9) {
      const rows = await firstValueFrom(service.getMasterQuizReport(...ids, 'NORMAL'));
      return quizReportSheet(rows || []);
    }
    const rows = (await firstValueFrom(service.getQuizRankingList(...ids))) || [];
    return type === 10 ? topSheet(rows) : rankingSheet(rows);
  }
}
