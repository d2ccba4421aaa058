import { inject, Injectable } from '@angular/core';
import { enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import type { Id } from '@/core/learning/courses/course-record';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { documentViewerAddress, openingOf, plannedTime } from '@/core/learning/launch/launch-rules';
import { type Delivery, LaunchWindow } from '@/core/learning/launch/launch-window';
import { PendingValues } from '@/core/learning/launch/pending-values';
import { LearningOpener } from '@/core/learning/learning-opener';
import { PendingResults } from '@/core/learning/pending-results';
import { webAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { pageOfStep } from '@/pages/shared/path-steps/path-steps.exports';
import { courseType, isInteractive } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import { wait } from '@/wire/wait';
import type { ReadDocument } from '../../pdf-popup/reading';
import type { StepDetails } from '../../rules/path-records';
import { MasterState, stepKey } from '../master-state';
import { PathLoading } from '../path-loading';
import { canGoOn, contentAddress, isDoneAtLaunch, pathOfStep } from './step-content';
import { type ResumePoint, StepProgress } from './step-progress';

/** Whoever may not open the step has been told why. */
export const whenReady = (ready: Promise<StepDetails>, go: (step: StepDetails) => void): void =>
  void ready.then(go, () => undefined);

/** Opens a step, each kind in its own way, and has the page show what was done in it. */
@Injectable()
export class StepLaunch {
  protected readonly _base = inject(BaseComponentHelper);
  private readonly elearn = inject(ElearnSharedDataService);
  protected readonly loading = inject(PathLoading);
  private readonly opener = inject(LearningOpener);
  private readonly progress = inject(StepProgress);
  private readonly results = inject(PendingResults);
  protected readonly state = inject(MasterState);
  private readonly switches = inject(Switches);
  private readonly values = inject(PendingValues);
  protected readonly window = inject(LaunchWindow);
  /** What is told of a step as it opens must not overtake what is told as it closes. */
  private marking = Promise.resolve(true);
  /** Whether the learner gets to see what was opened last, or has closed it before. */
  tellShown: (isShown: boolean) => void = () => undefined;

  /**
   * Call it within the click: browsers let only that open a window. `entry` is the step once the learner
   * may open it, when that takes a moment; it rejects when they may not.
   */
  launch(step: StepDetails, entry?: Promise<StepDetails>): void {
    const ready = entry ?? Promise.resolve(step);
    if (!this._base._commonService.isOnLine()) return this.tell('Please check Internet');
    localStorage.setItem(SharedKeys.learningPathId, pathOfStep(step));
    whenReady(ready, () => this.loading.begin());
    switch (step.Step.toUpperCase()) {
      case 'ELEARNING':
        return this.launchCourse(step, ready, !entry);
      case 'ASSESSMENT':
        return whenReady(ready, (current) => this.state.quiz.set(current));
      case 'TMS':
        return whenReady(ready, ({ ModuleID }) => this.redirectToTms(ModuleID));
      case 'LEARNINGPATH':
        // The page's own steps unfold: who enrols at one goes on below it.
        if (!step.parentLPID) return;
        return whenReady(ready, ({ ModuleID, AssignmentID }) =>
          this.opener.openLearningPath(ModuleID, AssignmentID),
        );
    }
  }

  /** A class has a page of its own. */
  private redirectToTms(batch: Id): void {
    const { _encryptedStorage, _navigation } = this._base;
    const page = pageOfStep('TMS', 0, batch, (one) => _encryptedStorage.encrypt(one));
    _navigation.navigate(page!, null, null, false);
  }

  /** The learner has handed in the assessment, or left it. */
  async quizClosed(): Promise<void> {
    const step = this.state.quiz();
    this.state.quiz.set(null);
    if (step) await this.loading.readListOf(step);
  }

  private launchCourse(step: StepDetails, ready: Promise<StepDetails>, isReady: boolean): void {
    // What an earlier film has left belongs to that one.
    localStorage.removeItem(SharedKeys.CurrentSessionTime);
    localStorage.removeItem(SharedKeys.TotalAccessTime);

    const content = webAddress(
      contentAddress(step, (path) => this._base._commonService.addressOnSite(path)),
    );
    if (!content) return this.tell('CONTENT_MISSING');
    switch (openingOf(courseType(step.ModuleType), content)) {
      case 'link':
        return void this.openLink(step, ready, isReady ? content : ready.then(() => content));
      case 'pdf':
        return void this.openDocument(ready, content);
      case 'document viewer':
        return this.openWindow(step, ready, () => documentViewerAddress(content), true);
      case 'launch page':
        return this.openWindow(step, ready, (one, point) => this.launchPage(one, point, content));
    }
  }

  /** The learner has closed the document that they read in the page. */
  async pdfstatus({ currentpdfpage, status }: ReadDocument): Promise<void> {
    const document = this.state.document();
    this.state.document.set(null);
    this.tellShown(false);
    if (document) await this.savePage(document.step, currentpdfpage, status);
  }

  private async savePage(
    step: StepDetails,
    page: number,
    status: ReadDocument['status'],
  ): Promise<void> {
    this.state.problem.set(null);
    this.state.busyStep.set(stepKey(step));
    const isMarked = await this.marking;
    const isSaved =
      status === 'Completed' || !isMarked
        ? await this.complete(step, String(page))
        : await this.progress.save(step, status, String(page));
    if (isSaved) await this.loading.readListOf(step);
    else this.tell('RESULTS_UNSENT', () => this.savePage(step, page, status));
    this.state.busyStep.set('');
  }

  private openWindow(
    step: StepDetails,
    ready: Promise<StepDetails>,
    addressOf: (step: StepDetails, point: ResumePoint) => string,
    outside = false,
  ): void {
    const isCourse = isInteractive(step.ModuleType ?? '');
    let tellOpen: (isOpen: boolean) => void;
    const opened = new Promise<boolean>((resolve) => (tellOpen = resolve));
    let current = step;
    const shown = outside ? undefined : this.untilShown();
    const { tellShown } = this;
    const address = ready.then(async (one) => {
      // Where the browser lets no window open, nothing has begun. Firefox runs this while it still opens one.
      if (!(await opened)) throw new Error('There is no window.');
      current = one;
      if (isCourse) {
        void this.values.getCommunicationID(one.ModuleID);
        return addressOf(one, { AccessedTime: '', LessonLocation: '' });
      }
      const point = await this.progress.begin(one);
      this.marking = this.mark(one, point, shown);
      return addressOf(one, point);
    });
    address.catch(() => undefined);
    const isOpen = this.window.open(
      {
        address,
        type: step.ModuleType ?? '',
        folder: isCourse ? step.ModuleLaunchUrl : '',
        size: { width: step.ModuleLaunchWidth, height: step.ModuleLaunchHeight },
        orientation: step.ModuleOrientations,
        status: step.ModuleStatus ?? '',
        score: step.ModuleScore,
        outside,
        ...(isCourse && { step: { kind: 'ELEARNING', id: step.ModuleID } }),
        id: String(step.ModuleID),
        shown: () => tellShown(true),
      },
      (results) => {
        tellShown(false);
        void this.marking.then(() => this.ended(current, results));
      },
    );
    tellOpen!(isOpen);
    if (!isOpen) this.tell('WINDOW_BLOCKED');
  }

  private async openLink(
    step: StepDetails,
    ready: Promise<StepDetails>,
    address: string | Promise<string>,
  ): Promise<void> {
    try {
      const isOpen = await this._base._navigation.openTab(address);
      if (!isOpen) return this.tell('WINDOW_BLOCKED');
      const current = await ready;
      await this.mark(current, await this.progress.begin(current));
      await this.loading.readListOf(current);
    } catch {
      // The learner may not open it, and knows.
    }
  }

  private async openDocument(ready: Promise<StepDetails>, address: string): Promise<void> {
    const step = await ready.catch(() => null);
    if (!step) return;
    this.state.busyStep.set(stepKey(step));
    const point = await this.progress.begin(step);
    this.state.busyStep.set('');
    this.state.document.set({
      step,
      downloadurl: address,
      name: step.ModuleName,
      status: step.ModuleStatus ?? '',
      PageLocation: Number(point.LessonLocation) || 1,
    });
    this.marking = this.mark(step, point, this.untilShown());
  }

  private untilShown(): Promise<boolean> {
    return new Promise((resolve) => (this.tellShown = resolve));
  }

  /**
   * Done once it is shown, where no player tells more; other people's pages don't tell when they have come.
   * False when the server lacks that.
   */
  private async mark(
    step: StepDetails,
    point: ResumePoint,
    shown = wait(1000).then(() => true),
  ): Promise<boolean> {
    if (!isDoneAtLaunch(step) || !(await shown)) return true;
    // The server has one time for both: where to go on, and how long it took.
    const time = canGoOn(step) ? point.AccessedTime : plannedTime(step.ModuleDuration);
    return this.complete(step, point.LessonLocation, time);
  }

  private complete(
    step: StepDetails,
    LessonLocation: string,
    AccessedTime = plannedTime(step.ModuleDuration),
  ): Promise<boolean> {
    const done = {
      AssignmentID: Number(step.AssignmentID),
      CourseID: Number(step.ModuleID),
      AccessedTime,
      LessonLocation,
    };
    return this.results.complete(done, () =>
      this.progress.save(step, 'Completed', LessonLocation, AccessedTime),
    );
  }

  protected async ended(step: StepDetails, results: Delivery): Promise<void> {
    const { state } = this;
    state.busyStep.set(stepKey(step));
    if (state.problem()?.text === 'RESULTS_UNSENT') state.problem.set(null);
    if (results === 'on their way') return;
    // A phone's page says by itself what waits there.
    if (results === 'unsent' && !this._base._commonService.isMobile()) {
      this.tell('RESULTS_UNSENT', () => {
        state.problem.set(null);
        return this.window.sendResults((again) => void this.ended(step, again));
      });
    }
    await this.tellTimes(step);
    await this.loading.readListOf(step);
    state.busyStep.set('');
  }

  /** Where the learner has stopped a film: on a phone any, on the web one that can go on there. */
  private async tellTimes(step: StepDetails): Promise<void> {
    const session = localStorage.getItem(SharedKeys.CurrentSessionTime);
    const isWanted = this._base._commonService.isMobile() || canGoOn(step);
    if (!isWanted || !session || session === 'null') return;
    const time = localStorage.getItem(SharedKeys.TotalAccessTime) ?? '';
    if (!(await this.progress.save(step, 'InProgress', '1', time))) return;
    localStorage.removeItem(SharedKeys.CurrentSessionTime);
    localStorage.removeItem(SharedKeys.TotalAccessTime);
  }

  protected launchPage(step: StepDetails, { AccessedTime }: ResumePoint, url: string): string {
    const { _appSessionObject } = this._base;
    return this.window.launchPage(
      {
        course_id: step.ModuleID,
        url,
        coursetype: courseType(step.ModuleType),
        SessionTimeSendByCourse: String(step.SessionTimeSendByCourse ?? ''),
        p_TotalAccessTime: canGoOn(step) ? AccessedTime : plannedTime(step.ModuleDuration),
        learningPathId: step.Ref_LearningPath_ID ?? '',
        couponcode: _appSessionObject.text(enAppSession.couponCode),
        oldStatus: step.ModuleStatus,
        deviceDetails: this.elearn.getDeviceDetails(),
        isSCORMlogEnabled: this.switches.isOn('rbtAllowSCORMLogs'),
        courseLaunchedFromModule: 'LP',
        AssignmentID: step.AssignmentID,
        internalApiurl: environment.internalApiurl,
        userEmail: _appSessionObject.text(enAppSession.Email),
      },
      'learning path',
    );
  }

  private tell(text: string, again?: () => unknown): void {
    this.state.problem.set({ text, again });
  }
}
