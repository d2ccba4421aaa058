/*
 * Asks for quiz results, rankings and learning paths, and holds which path and step are selected.
 * Results and rankings first go through `ids`, which settles the path and the quiz; when no path
 * is given it loads the list, publishes it in `assessDrivenLPList` and takes the first. The
 * computed `path` falls back to the same first entry, so selection and request agree.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject } from '@/appservices';
import { MyPerformanceService } from '../performance/my-performance-service';
import { isSame, rowsOf } from '@/wire/answers';
import type { Sheet } from '../report-records';
import type { Narrowed } from '../reports';
import type { AssessDrivenLPRow, LPIndividualRow, QuizRankingRow } from './quiz-records';
import { individualSheet, quizReportSheet } from './quiz-sheets';

/** Rankings and results of quizzes, and the learner's learning paths one by one. */
@Injectable()
export class QuizReports {
  private readonly _myPerformanceService = inject(MyPerformanceService);
  private readonly session = inject(AppSessionObject);

  readonly assessDrivenLPList = signal<readonly AssessDrivenLPRow[]>([]);
  /** '' for the first path of the list. */
  readonly ddlSelectedLP = signal('');
  readonly ddlSelectedStep = signal('0');
  /**
   * If an id occurs twice, the last entry wins. An id that matches nothing gives the first path,
   * and an empty list gives undefined, which the step list turns into no steps.
   */
  readonly path = computed(
    () =>
      this.assessDrivenLPList().findLast((one) => isSame(one.Ref_ADLP_ID, this.ddlSelectedLP())) ??
      this.assessDrivenLPList()[0],
  );
  readonly assessDrivenLPStepList = computed(() => this.path()?.adlpQuiz ?? []);

  async results(to: Narrowed): Promise<Sheet> {
    const ids = await this.ids(to);
    // Without any path there is nothing to ask for, so an empty sheet is returned and the second
    // request is spared.
    if (!ids) return quizReportSheet([]);
    const ask = this._myPerformanceService.getMasterQuizReport(...ids, 'NORMAL');
    return quizReportSheet((await firstValueFrom(ask)) || []);
  }

  /** The learner's learning paths, one by one. */
  async learningPaths(): Promise<Sheet> {
    const { domainId } = this.session;
    const ask = this._myPerformanceService.getUserLearningPathIndividualDetail(domainId);
    // An answer that is no JSON rejects the promise; the caller has to deal with it.
    return individualSheet(rowsOf<LPIndividualRow>(JSON.parse(await firstValueFrom(ask))));
  }

  async ranking(to: Narrowed): Promise<QuizRankingRow[]> {
    const ids = await this.ids(to);
    if (!ids) return [];
    return (await firstValueFrom(this._myPerformanceService.getQuizRankingList(...ids))) || [];
  }

  /** None while the organisation has no quizzes. */
  private async ids({ path, quiz }: Narrowed) {
    const { domainId } = this.session;
    // A path that is given is used as it is, and the list in the signal stays untouched.
    if (!path) {
      const ask = this._myPerformanceService.getAssessDrivenLPList(domainId);
      const paths = (await firstValueFrom(ask)) || [];
      // Set before the check for an empty list, so that an earlier list does not linger.
      this.assessDrivenLPList.set(paths);
      if (paths.length === 0) return null;
      path = String(paths[0]!.Ref_ADLP_ID);
    }
    // "12" becomes 12, while an empty or non-numeric text becomes 0. The fixed tuple lets the
    // callers spread it into the arguments of a request.
    return [domainId, Number(path) || 0, Number(quiz) || 0] as const;
  }
}
