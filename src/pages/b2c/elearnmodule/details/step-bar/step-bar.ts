/*
 * Loads the steps of the learning path that led to the course, opens steps on request and counts
 * down to the next one. Each time the loader reports a course as shown, the path is fetched first
 * and then its steps; a finished current step is reported and may bring up the pop-up. The pop-up
 * shares one interval with everything that opens a step, so closing it is also what stops the
 * countdown. What is asked for depends on CourseDetailsState, whose `showLPPopup_onReload` flag
 * must be up before the load for the pop-up to appear.
 */
import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { isSame } from '@/core/learning/courses/course-record';
import {
  LearningPathService,
  type LearningPathRow,
} from '@/core/learning/paths/learning-path-service';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { PathReport } from '../path-report';
import { pathSteps, type PathStep, type PathSteps, type StepRow } from './step-rules';

/**
 * In seconds, one for each tick of the interval.
 */
const countdown = 10;

/** The learning path that the course was opened from: its steps, and the way on to the next one. */
@Injectable()
export class StepBar implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly loader = inject(CourseLoader);
  private readonly report = inject(PathReport);
  private readonly server = inject(LearningPathService);
  private readonly state = inject(CourseDetailsState);

  readonly path = signal<LearningPathRow | null>(null);
  readonly steps = signal<PathSteps | null>(null);
  /**
   * A missing or unreadable percentage counts as 0.
   */
  readonly percent = computed(() => Number(this.path()?.percentage) || 0);
  readonly nextStep = computed((): PathStep | undefined => {
    const steps = this.steps();
    // `currentStepNo` is an index here: with three steps, 1 leads to steps[2], while 2 is the last
    // and gives undefined.
    return steps?.isCurrentDone ? steps.steps[steps.currentStepNo + 1] : undefined;
  });
  /** The pop-up after a step, and the seconds until the next one opens by itself. */
  readonly isOffering = signal(false);
  readonly secondsLeft = signal(0);
  private counting?: ReturnType<typeof setInterval>;

  constructor() {
    // The promise can be dropped because the method catches and logs its own failures.
    this.loader.shown.subscribe(() => void this.getLearningPathDetails());
  }

  async getLearningPathDetails(): Promise<void> {
    const { launchedFromLP, domain_id, courseId } = this.state;
    if (!launchedFromLP) return;
    try {
      const list = await firstValueFrom(this.server.getLearningPathList(domain_id));
      const path = list?.find(({ REF_LP_ID }) => isSame(REF_LP_ID, launchedFromLP)) ?? null;
      // A path that isn't in the learner's list marks the course as still needing enrolment in it,
      // and its steps aren't fetched.
      this.state.enrollForLearningPath = !path;
      this.path.set(path);
      if (!path) return;
      const rows = await firstValueFrom(
        this.server.getLearningPathDetails<StepRow>(domain_id, launchedFromLP),
      );
      // The learner can have moved to another course during the requests. Steps worked out for the
      // earlier one would then mark the wrong position, so they are dropped.
      if (courseId !== this.state.courseId) return;
      this.steps.set(rows?.length ? pathSteps(rows, courseId) : null);
      if (this.steps()?.isCurrentDone) this.stepDone();
    } catch (error) {
      this._base._globalErrorHandler.logError(
        error,
        'Elearn',
        'Course Details',
        'getLearningPathDetails',
      );
    }
  }

  /** Steps lie open up to the one to do next. */
  isOpen(index: number): boolean {
    // A `bubblePosition` of 2 opens the indexes 0 and 1. At 100 percent every step is open, and
    // without steps the limit is 0.
    return this.percent() >= 100 || index < (this.steps()?.bubblePosition ?? 0);
  }

  launchLPItem(index: number): void {
    const step = this.steps()?.steps[index];
    // Checked here as well, so a call for a locked or nonexistent step does nothing.
    if (step && this.isOpen(index)) this.loadNextLPItem(step);
  }

  loadNextLPItem(step = this.nextStep()): void {
    // Comes first so that a step chosen by hand isn't followed by the countdown opening another.
    // It also closes the pop-up when there is no next step.
    this.closeLP_Popup();
    if (!step) return;
    const { _commonService, _encryptedStorage, _navigation } = this._base;
    const [topic, course, batch] = [step.LP_CATEGORYID, step.LP_COURSEID, step.LP_BATCHID].map(
      String,
    ) as [string, string, string];
    const encrypt = (id: string) => _encryptedStorage.encrypt(id);
    // A course is shown within this page through the loader; tests and classes navigate away.
    // Another category closes the pop-up and opens nothing.
    switch (step.LP_STEP.toUpperCase()) {
      case 'ELEARNING':
        void this.loader.showCourse(topic, course);
        break;
      case 'ASSESSMENT':
        _commonService.isContinueLoading = true;
        _navigation.navigate(
          ['/assess', 'assesslist', encrypt(topic), 'assessdetails', encrypt(course)],
          null,
          null,
          false,
        );
        break;
      case 'TMS':
        _commonService.isContinueLoading = true;
        _navigation.navigate(['/classroomtraining', 'agenda', encrypt(batch), encrypt('USER')]);
        break;
    }
  }

  /** The learner stays; nothing opens by itself any more. */
  closeLP_Popup(): void {
    clearInterval(this.counting);
    this.isOffering.set(false);
  }

  backtoLearningPath(): void {
    this.closeLP_Popup();
    this._base._commonService.isContinueLoading = true;
    const path = this._base._encryptedStorage.encrypt(this.state.launchedFromLP);
    this._base._navigation.navigate(['/learningpath', 'details', path]);
  }

  ngOnDestroy(): void {
    // Otherwise the countdown would go on after the page is left and open the next step from
    // there.
    clearInterval(this.counting);
  }

  private stepDone(): void {
    // Sent whenever the current step is found done; the pop-up below appears only after a reload
    // that asked for it.
    this.report.send('Percentage', 'getLearningPathDetails');
    if (!this.state.showLPPopup_onReload) return;
    // Lowered at once, so the next load of the same finished course doesn't offer again.
    this.state.showLPPopup_onReload = false;
    this.autoLoadNextLPItem();
  }

  private autoLoadNextLPItem(): void {
    // A second countdown would overwrite the handle of the first, which could then no longer be
    // stopped.
    clearInterval(this.counting);
    this.isOffering.set(true);
    // After the last step the pop-up shows without a countdown.
    if (!this.nextStep()) return;
    this.secondsLeft.set(countdown);
    this.counting = setInterval(() => {
      this.secondsLeft.update((seconds) => seconds - 1);
      // Loading the step clears this interval, so the count ends at 0 and doesn't go below it.
      if (this.secondsLeft() === 0) this.loadNextLPItem();
    }, 1000);
  }
}
