import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { CommonService, GlobalErrorHandler } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { isPath } from '@/core/learning/paths/step-completion';
import { StepNews } from '@/core/learning/paths/step-news';
import { PathReader } from '../path-reader';
import type { LPWithCourseDetails, StepDetails } from '../rules/path-records';
import { pathTree } from '../rules/path-tree';
import { percentOf } from '../rules/read-path';
import { processLpDetails, type RollUp, type StatusPost } from '../rules/roll-up';
import { nextSteps } from '../rules/step-rules';
import { MasterState, stepKey } from './master-state';
import { StatusReport } from './status-report';

/** Reads the page's path and those inside it, and works out from all of them what the page shows. */
@Injectable()
export class PathLoading {
  protected readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly news = inject(StepNews);
  protected readonly reader = inject(PathReader);
  private readonly report = inject(StatusReport);
  protected readonly state = inject(MasterState);

  /** The server's records by the path's id. */
  private readonly records = new Map<string, LPWithCourseDetails>();
  /** The latest question about each path: only its answer counts. */
  private readonly turns = new Map<string, number>();
  /** How the error log names a path that did not come. */
  protected readonly failure: readonly [module: string, page: string, method: string] = [
    'Learning Path',
    'Learning Path Details',
    'getLearningPathDetails',
  ];
  /** Paths inside the path whose steps did not come. */
  readonly failed = signal<ReadonlySet<string>>(new Set());

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.news.openPaths.clear();
      // Answers that come later show nothing any more.
      this.turns.clear();
      this.state.mainLPId = '';
    });
  }

  /** Opens another path in the page. */
  async openPath(learningPathId: string, assignmentId: string): Promise<void> {
    const { state } = this;
    if (learningPathId !== state.mainLPId) {
      this.records.clear();
      this.news.openPaths.clear();
      this.failed.set(new Set());
      state.masterLPDetails.set(null);
      state.openSteps.set(new Set());
      state.problem.set(null);
      state.noPath.set('loading');
    }
    state.mainLPId = learningPathId;
    state.assignmentLPid = assignmentId;
    // A damaged address names none.
    if (!learningPathId) state.noPath.set('missing');
    await this.readAll();
  }

  /** Reads the path again, and those inside it that have been opened. */
  async readAll(): Promise<void> {
    const { mainLPId, assignmentLPid } = this.state;
    if (!mainLPId) return;
    const inside = [...this.records].filter(([id]) => id !== mainLPId);
    await Promise.all([
      this.getLearningPathDetails(mainLPId, assignmentLPid),
      ...inside.map(([id, { AssignmentID }]) => this.getLearningPathDetails(id, AssignmentID ?? 0)),
    ]);
  }

  /** Reads again the list that a step stands in, after something was done in it. */
  async readListOf(step: StepDetails): Promise<void> {
    const id = String(step.Ref_LearningPath_ID);
    const assignment = id === this.state.mainLPId ? this.state.assignmentLPid : step.AssignmentID;
    await this.getLearningPathDetails(id, assignment ?? 0);
  }

  /** Brings the steps of a path inside the path. */
  async getInternalLPData(step: StepDetails): Promise<void> {
    await this.getLearningPathDetails(String(step.ModuleID), step.AssignmentID ?? 0);
  }

  /** The learner begins with the path, which the server calls "not started" until it is told. */
  begin(): void {
    const record = this.records.get(this.state.mainLPId);
    const isNew = Number(record?.Percentage) < 0 && this.state.percent() === 0;
    if (isNew && this.state.isEnrolled()) void this.tell(this.ownPost(0));
  }

  /** The organisation has released a step while the learner was looking at it. */
  release({ Ref_LearningPath_ID, StepNo }: StepDetails): void {
    const record = this.records.get(String(Ref_LearningPath_ID));
    for (const step of record?.StepDetails ?? []) {
      if (step.StepNo === StepNo) step.Availability = 'Launch';
    }
    this.show();
  }

  setBookmark(learningPathId: string, isMarked: boolean): void {
    const record = this.records.get(learningPathId);
    if (record) record.IsBookmarked = isMarked ? 'Yes' : 'No';
    this.show();
  }

  /** Works out which steps are done and open, and how far the learner has come. */
  protected rollUp(path: LPWithCourseDetails): RollUp {
    return processLpDetails(path, percentOf(path));
  }

  private async getLearningPathDetails(id: string, assignmentId: Id): Promise<void> {
    const turn = (this.turns.get(id) ?? 0) + 1;
    this.turns.set(id, turn);
    try {
      // A phone shows at once what it holds, and then how the server has it.
      const stored = await this.reader.stored(id);
      if (turn !== this.turns.get(id)) return;
      const isOnLine = this.common.isOnLine();
      if (stored) this.take(id, stored, !isOnLine);
      if (stored && !isOnLine) return;
      const record = await this.ask(id, assignmentId);
      if (turn !== this.turns.get(id)) return;
      this.take(id, record);
    } catch (error) {
      this.errors.logError(error, ...this.failure);
      if (turn !== this.turns.get(id)) return;
      this.markFailed(id, true);
      if (id === this.state.mainLPId) this.showFailure();
    }
  }

  /** The learner can have another assignment of the path than the page's address says. */
  protected async ask(id: string, assignmentId: Id): Promise<LPWithCourseDetails | undefined> {
    const record = await this.reader.path(id, assignmentId);
    const own = Number(record?.AssignmentID);
    return own && own !== Number(assignmentId) ? this.reader.path(id, own) : record;
  }

  private take(id: string, record: LPWithCourseDetails | undefined, isNews = true): void {
    const { state } = this;
    const isMain = id === state.mainLPId;
    this.markFailed(id, !record);
    if (record) {
      this.records.set(id, record);
      this.news.openPaths.add(id);
      if (isMain) state.assignmentLPid = String(record.AssignmentID || state.assignmentLPid);
      if (isMain && state.problem()?.text === 'PATH_NOT_REFRESHED') state.problem.set(null);
      this.show(isNews);
    } else if (isMain) {
      state.masterLPDetails.set(null);
      state.noPath.set('missing');
    }
  }

  /** The server hears of progress once it has said how it has the path itself. */
  private show(tells = true): void {
    const { state } = this;
    const main = this.records.get(state.mainLPId);
    if (!main) return;
    const path = pathTree(main, this.records);
    const { percent, posts } = this.rollUp(path);
    const before = state.next();
    state.masterLPDetails.set(path);
    state.percent.set(Math.max(0, percent));
    if (tells) void this.tellAll(posts);
    this.openNext(path, before);
  }

  /** Folds what is done and unfolds what comes next, once: afterwards the learner decides. */
  private openNext(path: LPWithCourseDetails, before: string[]): void {
    const { state } = this;
    const next = nextSteps(path.StepDetails);
    const keys = next.map(stepKey);
    const open = new Set(state.openSteps());
    for (const key of before) if (!keys.includes(key)) open.delete(key);
    for (const key of keys) if (!before.includes(key)) open.add(key);
    state.openSteps.set(open);
    const last = next.at(-1);
    // Below two levels of paths inside the path nothing shows.
    if (last && isPath(last) && next.length < 3 && !this.isKnown(last)) {
      void this.getInternalLPData(last);
    }
  }

  /** The steps of a path inside the path have been asked for, whatever came of it. */
  private isKnown({ ModuleID }: StepDetails): boolean {
    const id = String(ModuleID);
    return this.records.has(id) || this.failed().has(id);
  }

  /** One after the other: a path that has ended takes only what the server knows of the paths inside it. */
  private async tellAll(posts: StatusPost[]): Promise<void> {
    for (const post of posts) await this.tell(post);
  }

  private async tell(post: StatusPost): Promise<void> {
    const isOwn = String(post.learningPathId) === this.state.mainLPId;
    const isTaken = await this.report.updateStatus(isOwn ? this.ownPost(post.percentage) : post);
    // A path that has just been completed has a date and perhaps a certificate now.
    if (isTaken && isOwn && post.percentage === 100) {
      void this.getLearningPathDetails(this.state.mainLPId, this.state.assignmentLPid);
    }
  }

  private ownPost(percentage: number): StatusPost {
    return {
      assignmentId: this.state.assignmentLPid,
      learningPathId: this.state.mainLPId,
      percentage,
      status: percentage === 100 ? 'Completed' : 'InProgress',
    };
  }

  private showFailure(): void {
    this.state.noPath.set(this.common.isOnLine() ? 'failed' : 'not on this phone');
    if (this.state.masterLPDetails()) {
      this.state.problem.set({ text: 'PATH_NOT_REFRESHED', again: () => this.readAll() });
    }
  }

  private markFailed(id: string, hasFailed: boolean): void {
    const failed = new Set(this.failed());
    if (hasFailed) failed.add(id);
    else failed.delete(id);
    this.failed.set(failed);
  }
}
