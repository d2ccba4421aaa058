/*
 * Shows one learning path and turns what the learner does on its step cards into calls on the
 * services for launching, enrolling, documents, feedback and certificates. Entering the page loads
 * the path into the shared state, and the head and the bookmark are computed from there, so the
 * component keeps no copy that could go stale. Step events run through one dispatcher, while
 * unfolding a path inside the path fetches its steps when they are lacking. After rendering it
 * measures whether the card of the next step lies beyond the first screenful.
 */
import { NgTemplateOutlet } from '@angular/common';
import { afterRenderEffect, Component, computed, ElementRef, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { onArrivals } from '@/core/learning/arrivals';
import { LaunchWindow } from '@/core/learning/launch/launch-window';
import { counts, isPath } from '@/core/learning/paths/step-completion';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { routeId } from '@/core/navigation/route-id';
import { AreaTrail } from '@/pages/shared/lists/lists.module';
import { BookmarkButtonComponent } from '@/pages/shared/paths/paths.exports';
import { DialogComponent } from '@/ui/dialog.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { readDay, readFlag } from '@/wire/answers';
import { SharedKeys } from '@/wire/storage-keys';
import { PathBookmarks } from '../path-bookmarks';
import { ExtendedPdfViewerComponent } from '../pdf-popup/extended-pdf-viewer.component';
import { PathCertificates } from '../path-certificates';
import { PathFeedback } from '../path-feedback';
import { type PathHead, PathPageComponent } from '../path-page.component';
import { documentsOf, type StepDetails } from '../rules/path-records';
import { showLPEnrolledBtn } from '../rules/step-rules';
import { StepDocuments } from './documents/step-documents';
import { Enrolment } from './enrolment';
import { StepLaunch } from './launch/step-launch';
import { StepProgress } from './launch/step-progress';
import { StepQuizComponent } from './launch/step-quiz.component';
import { MasterState, stepKey } from './master-state';
import { PathOnPhoneComponent } from './phone/path-on-phone.component';
import { StepOnPhoneComponent } from './phone/step-on-phone.component';
import { PathLoading } from './path-loading';
import { PATH_PLAYER } from './path-player';
import { StatusReport } from './status-report';
import { StepCardComponent } from '../step-card/step-card.component';
import type { StepEvent } from '../step-card/step-event';
import { actionOf, awaitsFeedback, isDone } from '../step-card/step-words';

export const playerParts = [
  BookmarkButtonComponent,
  DialogComponent,
  ExtendedPdfViewerComponent,
  IconButtonComponent,
  IconComponent,
  NgTemplateOutlet,
  PathPageComponent,
  StepCardComponent,
  StepQuizComponent,
  TranslatePipe,
];

/**
 * As providers of a component these live and die with it: two pages never share a state, but the
 * services of one page do.
 */
export const playerServices = [
  Enrolment,
  LaunchWindow,
  MasterState,
  PathLoading,
  StatusReport,
  StepDocuments,
  StepLaunch,
  StepProgress,
];

/** The player of a learning path. Its topics are services that work on one `MasterState`. */
@Component({
  selector: 'app-masterlp-details',
  // A browser loads none of what shows on phones alone, as long as it is named here and in no list.
  imports: [playerParts, PathOnPhoneComponent, StepOnPhoneComponent],
  providers: playerServices,
  templateUrl: './master-lp-details.component.html',
  styleUrls: ['../step-list.css', './master-lp-details.component.css'],
})
export class MasterDetailsComponent extends BaseComponent {
  protected readonly state = inject(MasterState);
  private readonly certificates = inject(PathCertificates);
  protected readonly documents = inject(StepDocuments);
  private readonly feedback = inject(PathFeedback);
  protected readonly launch = inject(StepLaunch);
  protected readonly loading = inject(PathLoading);
  private readonly bookmarks = inject(PathBookmarks);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly enrolment = inject(Enrolment);
  protected readonly player = inject(PATH_PLAYER);

  private readonly route = inject(ActivatedRoute);
  private readonly trail = new AreaTrail(pageNames.learningPaths);

  /**
   * Null until the path has loaded. Steps that counts turns down are in neither of the two totals.
   */
  protected readonly head = computed((): PathHead | null => {
    const path = this.state.masterLPDetails();
    if (!path) return null;
    const steps = path.StepDetails.filter(counts);
    const percent = this.state.percent();
    // A finished step that still awaits feedback is in all but not in done: of five steps with
    // three finished, one of them awaiting feedback, the head says 2 of 5. A certificate needs
    // both the path's flag and 100 percent.
    return {
      id: this.state.mainLPId,
      name: path.LearningPathName,
      percent,
      done: steps.filter((step) => isDone(step) && !awaitsFeedback(step)).length,
      all: steps.length,
      endsOn: readDay(path.ExpiryDate),
      completedOn: readDay(path.CompletionDate),
      isExpired: this.state.isExpired(),
      hasCertificate: !!path.IsCertificate && percent >= 100,
      record: path,
    };
  });
  protected readonly isBookmarked = computed(() =>
    readFlag(this.state.masterLPDetails()?.IsBookmarked),
  );
  /** How many the path itself has. */
  protected readonly documentCount = computed(
    () => documentsOf(this.state.masterLPDetails() ?? {}).length,
  );
  protected readonly isPhone = this._base._commonService.isMobile();
  protected readonly isOffline = computed(() => !this._base._commonService.isOnLine());
  protected readonly isCourse = ({ Step }: StepDetails) => Step.toUpperCase() === 'ELEARNING';
  /** Two levels of paths inside the path show their steps here; deeper ones have their own page. */
  protected readonly unfolds = (step: StepDetails, level: number) => isPath(step) && level < 2;
  /** With a network, its card has a button for that. */
  protected readonly canOpen = (step: StepDetails) =>
    !!actionOf(step) || showLPEnrolledBtn(step, this.isPhone);
  protected readonly stepKey = stepKey;
  protected readonly isNextBelow = signal(false);

  constructor() {
    super();
    // The id goes to storage before loading begins. An address without an assignment loads the
    // path with '0'.
    onPageEnter(this.player, async (params) => {
      const id = routeId(params, 'learningPathId');
      localStorage.setItem(SharedKeys.learningPathId, id);
      // The trail takes its label from the loaded path, so this has to be awaited; without a path
      // there is no name and the trail is not shown.
      await this.loading.openPath(id, routeId(params, 'assignmentid') || '0');
      const label = this.state.masterLPDetails()?.LearningPathName;
      if (label) this.trail.show([], { label, url: this.route.snapshot.url.join('/') });
    });
    onArrivals(() => this.loading.readAll());
    // The position of a card can be measured only once it has been rendered, so this can't be an
    // ordinary computed value.
    afterRenderEffect(() => this.lookForNext());
  }

  protected eventEmitted({ launchWhat, stepDetails: step }: StepEvent): void {
    const { _loggingService } = this._base;
    switch (launchWhat) {
      case 'module':
        // The log is not awaited: launch must still run within the click, or the browser may block
        // its window.
        void _loggingService.setEventslog('event_learningpath_launch', 'Success', step.ModuleName);
        return this.launch.launch(step);
      case 'enroll':
        return this.enrol(step);
      case 'released':
        return this.loading.release(step);
      case 'feedback': {
        // The form gets the player's page and the path's id along with the step's own ids; a step
        // without a FeedBackID passes 0.
        const back = { page: this.player.page, path: this.state.mainLPId };
        const { FeedBackID, ModuleID, ModuleName } = step;
        return this.feedback.loadFeedbackForm(back, ModuleID, FeedBackID ?? 0, ModuleName);
      }
      case 'certificate':
        return void this.certificates.showCourseCertificate(step);
      case 'openReferenceDoc':
        return this.documents.openRefDoc(step);
    }
  }

  protected toggle(step: StepDetails, isOpen: boolean): void {
    this.state.toggleStep(step, isOpen);
    // Only opening a path that holds neither list of inner steps asks for them. Closing, or
    // opening one that has its steps, makes no request.
    if (isOpen && isPath(step) && !step.level1StepDetails && !step.level2StepDetails) {
      void this.loading.getInternalLPData(step);
    }
  }

  protected bookmarkObject(): void {
    // The id is taken at the press, so the callback changes the path that was pressed even if the
    // page shows another by then.
    const { mainLPId } = this.state;
    void this.bookmarks.press(mainLPId, this.isBookmarked(), (isMarked) =>
      this.loading.setBookmark(mainLPId, isMarked),
    );
  }

  /**
   * The promise is handed on unresolved, because launch has to open its window within the click
   * and waits for the enrolment afterwards.
   */
  private enrol(step: StepDetails): void {
    const enrolled = this.enrolment.enrollForLP(step);
    // They have been told why not.
    enrolled.catch(() => undefined);
    // A phone launches the step only if its player has opensEnrolled set; otherwise the learner is
    // enrolled and stays on the page. The catch above matters there, since nobody else handles a
    // rejection.
    if (this.player.opensEnrolled || !this.isPhone) this.launch.launch(step, enrolled);
  }

  protected goToNext(): void {
    const card = this.nextCard();
    card?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    // Focus follows the scroll for those who use a keyboard. Without preventScroll the browser
    // would jump to the summary itself and disturb the smooth movement.
    card?.querySelector('summary')?.focus({ preventScroll: true });
  }

  /**
   * The last key of next() picks the card by its data-step attribute. It may be null, for instance
   * before the cards are drawn, which both callers allow for.
   */
  private nextCard(): HTMLElement | null {
    return this.element.querySelector(`[data-step="${this.state.next().at(-1)}"]`);
  }

  /** The page opens with the path's name in sight; on a phone the next step may lie below that. */
  private lookForNext(): void {
    // Adding scrollY turns the position in the window into one on the page, so scrolling doesn't
    // change the answer. In a window 700 high, a card at 900 counts as below, and still does after
    // scrolling by 400, when its top is 500.
    const { top = 0 } = this.nextCard()?.getBoundingClientRect() ?? {};
    this.isNextBelow.set(top + scrollY > innerHeight);
  }
}
