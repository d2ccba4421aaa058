import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BaseComponentHelper } from '@/core/base';
import {
  type EnrolProblem,
  EnrollCourseService,
} from '@/core/learning/courses/enroll-course-service';
import {
  type LearningPathRow,
  LearningPathService,
} from '@/core/learning/paths/learning-path-service';
import { answerOf } from '@/core/server/answer-of';
import { isSame } from '@/wire/answers';
import { PathReport } from './path-report';
import {
  hasPage,
  pageOfStep,
  pathSteps,
  type PathStep,
  type PathSteps as Steps,
  type StepKind,
  type StepRow,
} from './step-rules';

const countdown = 10;

/** The page of a step. */
export interface StepPage {
  kind: StepKind;
  /** Puts another step of that kind in the place of the page's own. */
  show?: (topicId: string, id: string) => void;
}

/**
 * The learning path that has led to the page of a step: where the learner stands on it, and the way on to
 * the next step. The page provides an instance, says what it is (`page`), calls `enter` each time the
 * learner comes to it and `show` each time it has the step's record from the server.
 */
@Injectable()
export class PathSteps implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly enrolment = inject(EnrollCourseService);
  private readonly reports = inject(PathReport);
  private readonly route = inject(ActivatedRoute);
  private readonly server = inject(LearningPathService);

  page: StepPage = { kind: 'ELEARNING' };
  /** By the page's address. Empty when it was reached in another way, or the path isn't for this learner. */
  readonly launchedFromLP = signal('');
  /** The step's content has closed: once the step is done, the next one is offered. */
  showLPPopup_onReload = false;
  /** The path isn't the learner's yet: they must be enrolled in it before they open the step. */
  enrollForLearningPath = false;

  readonly path = signal<LearningPathRow | null>(null);
  readonly steps = signal<Steps | null>(null);
  readonly percent = computed(() => Number(this.path()?.percentage) || 0);
  readonly nextStep = computed((): PathStep | undefined => {
    const steps = this.steps();
    return steps?.isCurrentDone
      ? steps.steps.slice(steps.currentStepNo + 1).find(hasPage)
      : undefined;
  });
  /** The pop-up after a step, and the seconds until the next one opens by itself. */
  readonly isOffering = signal(false);
  readonly secondsLeft = signal(0);
  private counting?: ReturnType<typeof setInterval>;
  private stepId = '';
  private turn = 0;
  /** The latest look at the learner's paths. */
  private finding?: Promise<void>;

  enter(): void {
    const path = this.route.snapshot.queryParamMap.get('path') ?? '';
    if (path === this.launchedFromLP()) return;
    this.launchedFromLP.set(path);
    this.enrollForLearningPath = false;
    this.path.set(null);
    this.finding = undefined;
  }

  /** The page shows the step of that id, as the server has it now. */
  show(stepId: string): Promise<void> {
    this.stepId = stepId;
    return this.getLearningPathDetails();
  }

  /** Tells the path that the learner was at the page's step, or did it. `sender` stands in the error log. */
  report(action: 'LastAccessedDate' | 'Percentage', sender: string): void {
    const { kind } = this.page;
    // The page of a test has its own word for it.
    const name = kind === 'ASSESSMENT' ? 'Assessment' : kind;
    this.reports.send(this.launchedFromLP(), action, kind, this.stepId, sender, name);
  }

  /** Whether the learner may go on to the step. The server may still have to say. */
  async isInPath(): Promise<boolean> {
    if (!this.launchedFromLP()) return true;
    let awaited: Promise<void>;
    do {
      awaited = this.finding ??= this.findPath();
      await awaited;
      // Only the latest answer counts.
    } while (awaited !== this.finding);
    return !this.enrollForLearningPath;
  }

  /** Takes the learner into the path, where they aren't in it yet. Gives what stood in the way. */
  async enrollLearningPath(): Promise<EnrolProblem> {
    if (await this.isInPath()) return null;
    const { domainId } = this._base._appSessionObject;
    const problem = await this.enrolment.enrollLearningPath(domainId, this.launchedFromLP());
    if (problem) return problem;
    this.enrollForLearningPath = false;
    this.report('LastAccessedDate', 'enrollLearningPath');
    return null;
  }

  /** Steps lie open up to the one to do next. */
  isOpen(index: number): boolean {
    return this.percent() >= 100 || index < (this.steps()?.bubblePosition ?? 0);
  }

  launchLPItem(index: number): void {
    const step = this.steps()?.steps[index];
    if (step && this.isOpen(index)) this.loadNextLPItem(step);
  }

  loadNextLPItem(step = this.nextStep()): void {
    this.closeLP_Popup();
    if (!step) return;
    const kind = step.LP_STEP.toUpperCase();
    const [topic, id] = [String(step.LP_CATEGORYID), String(step.LP_COURSEID)];
    if (kind === this.page.kind && this.page.show) return this.page.show(topic, id);

    const { _commonService, _encryptedStorage, _navigation } = this._base;
    const page = pageOfStep(kind, topic, kind === 'TMS' ? step.LP_BATCHID : id, (one) =>
      _encryptedStorage.encrypt(one),
    );
    if (!page) return;
    _commonService.isContinueLoading = true;
    // The next step takes the place of this one: "back" leads from any of them to the path.
    const queryParams = { path: this.launchedFromLP() };
    _navigation.navigate(page, null, { replaceUrl: true, queryParams }, kind === 'TMS');
  }

  /** The learner stays; nothing opens by itself any more. */
  closeLP_Popup(): void {
    clearInterval(this.counting);
    this.isOffering.set(false);
  }

  backtoLearningPath(): void {
    this.closeLP_Popup();
    this._base._commonService.isContinueLoading = true;
    const path = this._base._encryptedStorage.encrypt(this.launchedFromLP());
    this._base._navigation.navigate(['/learningpath', 'details', path]);
  }

  ngOnDestroy(): void {
    this.turn++;
    clearInterval(this.counting);
  }

  private async getLearningPathDetails(): Promise<void> {
    const { stepId } = this;
    const launchedFromLP = this.launchedFromLP();
    const turn = ++this.turn;
    if (!launchedFromLP) return;
    this.finding = this.findPath();
    await this.finding;
    if (turn !== this.turn || !this.path()) return;
    try {
      const { domainId } = this._base._appSessionObject;
      const rows = await answerOf(
        this.server.getLearningPathDetails<StepRow>(domainId, launchedFromLP),
      );
      if (turn !== this.turn) return;
      this.steps.set(rows?.length ? pathSteps(rows, this.page.kind, stepId) : null);
      if (this.steps()?.isCurrentDone) this.stepDone();
    } catch (error) {
      this.log(error);
    }
  }

  private async findPath(): Promise<void> {
    const { turn } = this;
    const launchedFromLP = this.launchedFromLP();
    const { domainId } = this._base._appSessionObject;
    try {
      const list = await answerOf(this.server.getLearningPathList(domainId));
      if (turn !== this.turn) return;
      const path = list?.find(({ REF_LP_ID }) => isSame(REF_LP_ID, launchedFromLP)) ?? null;
      this.path.set(path);
      // A link that somebody was given names the giver's path. Only the path's own page has others join it.
      this.enrollForLearningPath = !path && this.route.snapshot.queryParamMap.has('join');
      if (!path && !this.enrollForLearningPath) this.launchedFromLP.set('');
    } catch (error) {
      this.log(error);
    }
  }

  private log(error: unknown): void {
    const [module, page] =
      this.page.kind === 'ASSESSMENT'
        ? ['Assessment', 'Assessment Details']
        : ['Elearn', 'Course Details'];
    this._base._globalErrorHandler.logError(error, module!, page!, 'getLearningPathDetails');
  }

  private stepDone(): void {
    this.report('Percentage', 'getLearningPathDetails');
    if (!this.showLPPopup_onReload) return;
    this.showLPPopup_onReload = false;
    this.autoLoadNextLPItem();
  }

  private autoLoadNextLPItem(): void {
    clearInterval(this.counting);
    this.isOffering.set(true);
    if (!this.nextStep()) return;
    this.secondsLeft.set(countdown);
    this.counting = setInterval(() => {
      this.secondsLeft.update((seconds) => seconds - 1);
      if (this.secondsLeft() === 0) this.loadNextLPItem();
    }, 1000);
  }
}
