/*
 * Shows one assessment and starts its quiz. The address or a learning path sets `place`;
 * `getAssessmentDetails` loads the record for that place into `data`, and the computed
 * `assessment` and `view` turn it into what the template needs. Launching and enrolling both go
 * through `press`, which lets one run at a time and shows the problem text that comes back. After
 * a quiz end, an enrolment or a resend, `data.again()` loads the record anew. `place` has to be
 * set before a load, since both the request and the check on its answer read it.
 */
import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onArrivals } from '@/core/learning/arrivals';
import { Certificates } from '@/core/learning/certificates';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { type HandedIn, PendingAttempts } from '@/core/learning/pending-attempts';
import { standingOf } from '@/core/learning/standing';
import { awaitsResult, isOpen, standingOfTest } from '@/core/learning/test-standing';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { answerOf } from '@/core/server/answer-of';
import { activityLog } from '@/logging/activity-log';
import { PathSteps, PathStepsComponent } from '@/pages/shared/path-steps/path-steps.exports';
import { TourModule } from '@/pages/shared/tour/tour.module';
import { AlertComponent } from '@/ui/alert.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NotRenewedComponent } from '@/ui/not-renewed.component';
import { NoticeComponent } from '@/ui/notice.component';
import { isSame, readDay, readScore, readText, readWord } from '@/wire/answers';
import {
  DetailsComponent,
  FactsComponent,
  LearningArtComponent,
  statusClass,
} from '@/pages/shared/lists/lists.module';
import { dueDay, isExpired, isPassed, mustEnrol } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';
import { AssessmentSharedDataService, inCatalogue } from '../assessment-shared-data-service';
import { AssessLists } from '../lists/assess-lists';
import { QuizPlayerComponent } from '../quizplayer/quiz-player.component';
import type { QuizEnd } from '../quizplayer/run/quiz-submission';
import { ExpiryCommentComponent } from './expiry-comment.component';

/** One assessment: what awaits the learner, how they stand, and the way in. */
@Component({
  selector: 'app-assessdetails',
  imports: [
    AlertComponent,
    LearningArtComponent,
    DetailsComponent,
    ExpiryCommentComponent,
    FactsComponent,
    MarkupComponent,
    NotRenewedComponent,
    NoticeComponent,
    PathStepsComponent,
    QuizPlayerComponent,
    TourModule,
    TranslatePipe,
  ],
  providers: [PathSteps],
  templateUrl: './assess-details.component.html',
  styleUrls: ['../../../shared/lists/details.css', './assess-details.component.css'],
})
export class AssessDetailsComponent extends BaseComponent {
  protected readonly certificates = inject(Certificates);
  private readonly destroyed = inject(DestroyRef);
  private readonly enrolment = inject(EnrollCourseService);
  private readonly lists = inject(AssessLists);
  private readonly log = activityLog({ type: 'ASSESS' });
  private readonly pending = inject(PendingAttempts);
  private readonly player = viewChild.required(QuizPlayerComponent);
  private readonly route = inject(ActivatedRoute);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly steps = inject(PathSteps);
  private readonly translate = inject(TranslateService);

  /** The assessment that the page shows. A learning path can put another one in the place of the address's. */
  private readonly place = signal({ topicId: '', assementId: '' });
  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSDETAILS,
      view: 'evt_vpv_tracking_assessmentdetails',
      failure: ['AssessDetailsModule', 'AssessDetailsComponent', 'getAssessmentDetails'],
    },
    () => this.getAssessmentDetails(),
  );
  /** What the list has just shown stands until the answer is there. */
  protected readonly assessment = computed((): AssessmentRow | null => {
    const loaded = this.data.value();
    // `undefined` means no answer yet, so the list's rows stand in. `null` means that the server
    // had no such row: `[null]` then finds nothing, instead of falling back to the list.
    const rows = loaded === undefined ? (this.lists.held?.rows ?? []) : [loaded];
    // A loaded row has to match `place` too, so a record left from another assessment doesn't show
    // under the new one.
    return rows.find((row) => row && this.isShown(row)) ?? null;
  });
  protected readonly view = computed(() => {
    const row = this.assessment();
    if (!row) return null;
    const hasPassed = isPassed(row);
    const { isBegun, isOver: hasResult } = standingOf(row.status);
    // A saved attempt outweighs an earlier result: with `canGoOn` true and a status that is over,
    // the action is still CONTINUE. Without a saved attempt the same status gives TAKE_AGAIN.
    const isUnderWay = this.canGoOn() || (isBegun && !hasResult);
    // The same record can mean an attempt handed in or one that was broken off. Only without a
    // saved attempt does it count as handed in.
    const isHandedIn = awaitsResult(row) && !this.canGoOn();
    // A missing count becomes NaN or 0, which the filter on `facts` drops, so no "0 questions"
    // appears. A count of 1 takes the singular text.
    const count = Number(row.questionCount);
    // `isMissed` needs all three: the test has ended, no attempt was made and there is no result.
    // An ended test with 0 attempts is missed; with 2 attempts it is not.
    return {
      row,
      hasPassed,
      isHandedIn,
      isOpen: isOpen(row),
      isMissed: isExpired(row) && !Number(row.assessementAttempts) && !hasResult,
      /** Whoever has passed, or waits for the result, needs no further attempt. */
      isLocked: readWord(row.availability) === 'locked' && !hasPassed && !isHandedIn,
      action: isUnderWay ? 'CONTINUE' : hasResult || isHandedIn ? 'TAKE_AGAIN' : 'START',
      mustEnrol: mustEnrol(row) && !this.steps.launchedFromLP(),
      standing: standingOfTest(row),
      facts: [
        { text: count === 1 ? 'QUESTION_COUNT_ONE' : 'QUESTION_COUNT', count },
        { text: 'MINUTES', count: row.duration },
        { text: 'PASS_MARK', count: row.passingScore },
      ].filter((fact) => fact.count),
      details: [
        { term: isExpired(row) ? 'ENDED' : 'OPEN_UNTIL', day: dueDay(row) },
        { term: 'ATTEMPTS', text: readText(row.assessementAttempts || '') },
        { term: 'BEST_RESULT', text: hasResult ? `${readScore(row.percentage)} %` : '' },
        { term: 'LAST_TAKEN', day: readDay(row.Date) },
      ],
    };
  });

  /** A saved attempt waits. */
  private readonly canGoOn = signal(false);
  /** What the learner has handed in, and the server still lacks. */
  protected readonly unsent = signal<HandedIn | undefined>(undefined);
  /** The press on the strong button is being answered. It keeps the focus, to go on from after the quiz. */
  protected readonly isBusy = signal(false);
  protected readonly tour = [
    'ASSESSMENT_TOUR_READ',
    'ASSESSMENT_TOUR_SAVED',
    'ASSESSMENT_TOUR_RESULT',
  ];
  /**
   * The assessment last logged. Reloads of the same record compare against it, so one visit is not
   * logged several times.
   */
  private loggedId: AssessmentRow['id'] = '';

  protected readonly statusClass = statusClass;

  constructor() {
    super();
    this.route.paramMap.pipe(takeUntilDestroyed()).subscribe((params) =>
      this.place.set({
        topicId: routeId(params, 'topicID'),
        assementId: routeId(params, 'assessID'),
      }),
    );
    // Lets a learning path swap the assessment on this page through `showAssessment`, with no
    // navigation.
    this.steps.page = { kind: 'ASSESSMENT', show: (topic, id) => this.showAssessment(topic, id) };
    onPageEnter(() => this.steps.enter());
    onArrivals(() => this.data.again());
    effect(() => {
      const row = this.data.value();
      if (row && this.isShown(row)) untracked(() => this.shown(row));
    });
  }

  /**
   * False while a quiz lies over the page. The player is a required view child, so reading it
   * before the template exists throws.
   */
  canDeactivate(): boolean {
    return !this.player().isOpen();
  }

  protected goToTopics(): void {
    this._base._navigation.navigate(inCatalogue() ? ['catalogue', 'assess'] : ['assess']);
  }

  /**
   * The learning path's enrolment comes first, and a problem there ends the launch before anything
   * is reported or opened.
   */
  protected async launchAssessment(): Promise<void> {
    await this.press(async () => {
      const problem = await this.steps.enrollLearningPath();
      if (problem) return problem;
      this.steps.report('LastAccessedDate', 'launchAssessment');
      // It can have ended, or been locked, since the page came.
      await this.data.again();
      // Read only after the reload, so the checks below judge the present record and not the one
      // that was on screen at the press.
      const row = this.assessment();
      // A row alone doesn't prove that the server answered, since `assessment` can fall back to
      // the list's rows. A failed load is therefore asked for separately.
      if (!row || this.data.failed()) return 'QUIZ_CANT_BEGIN';
      // Translated here because the row's values fill the gaps in this text; the other problem is
      // passed on as a bare key.
      if (!isOpen(row)) return this.translate.instant('ASSESSMENT_IS', row);
      this.open(row);
      return '';
    });
  }

  /**
   * Shares the lock in `press` with the launch, so the two can't run at once. The reload
   * afterwards brings the record as it stands with the enrolment.
   */
  protected async enrollassess({ id }: AssessmentRow): Promise<void> {
    const { _alertService, _appSessionObject } = this._base;
    await this.press(async () => {
      const problem = await this.enrolment.enrollassess(_appSessionObject.domainId, id);
      if (problem) return problem;
      _alertService.success('Module Enrolment Successfull');
      await this.data.again();
      return '';
    });
  }

  /** One at a time. `answer` gives the text of what stood in the way. */
  private async press(answer: () => Promise<string>): Promise<void> {
    // No `await` lies between this check and the `set` below, so a second press can't slip in
    // between.
    if (this.isBusy()) return;
    this.isBusy.set(true);
    this._base._alertService.hide();
    // `finally` frees the button on failure too. A rejection still goes on to the caller and
    // raises no alert here; only returned text does.
    const problem = await answer().finally(() => this.isBusy.set(false));
    // Another page has nothing to do with it.
    if (problem && !this.destroyed.destroyed) this._base._alertService.error(problem);
  }

  /**
   * Other ends leave the page as it is. At "finalclose" the player has already cleared its
   * request, so `canDeactivate` allows leaving again. The flag is set before the reload, whose
   * arrival calls `steps.show` by way of `shown`.
   */
  protected onAssessFormSubmit(how: QuizEnd): void {
    if (how !== 'finalclose') return;
    this.steps.showLPPopup_onReload = true;
    void this.data.again();
  }

  /**
   * Puts the comment into a copy of the row, without asking the server again. The new object is
   * what makes the signal's readers update; an empty value stays as it is.
   */
  protected commented(expiry_Comment: string): void {
    this.data.value.update((row) => row && { ...row, expiry_Comment });
  }

  protected showCertificate(row: AssessmentRow): void {
    void this.certificates.show({
      ModuleType: 'AMS',
      ModuleName: row.name,
      ModuleDate: row.Date,
      ModuleScore: row.percentage,
      ModuleID: row.id,
    });
  }

  /**
   * Both ids must agree: assessment 7 under topic 3 is not shown when the place says assessment 7
   * under topic 4.
   */
  private isShown({ id, Topic_ID }: AssessmentRow): boolean {
    const { topicId, assementId } = this.place();
    return isSame(id, assementId) && isSame(Topic_ID, topicId);
  }

  private async getAssessmentDetails(): Promise<AssessmentRow | null> {
    const { assementId } = this.place();
    if (!assementId) return null;
    // Set before the request, so an unsent attempt shows even if the server can't be reached.
    this.unsent.set(this.pending.unsent(assementId));
    const { domainId } = this._base._appSessionObject;
    const rows = await this.server.getAssessmentDetails(domainId, assementId);
    // `place` is read again after the wait, so an answer for an assessment that the page has since
    // moved away from is not taken.
    const row = rows.find((one) => this.isShown(one)) ?? null;
    const isTaken = Number(row?.assessementAttempts) > 0;
    // The server is asked about a saved attempt only if the row counts at least one. Otherwise
    // this sets false, which also clears what an earlier assessment left here.
    this.canGoOn.set(!!row && isTaken && (await this.hasSaved(row)));
    return row;
  }

  /** Lists don't tell an attempt that goes on from one that was handed in. */
  private async hasSaved(row: AssessmentRow): Promise<boolean> {
    const { domainId } = this._base._appSessionObject;
    try {
      // An absent or empty answer leaves `action` undefined, which counts as nothing saved.
      const [action] = (await answerOf(this.server.getResumeStatus(domainId, row.id))) ?? [];
      return action?.ObjectExtraDetails === 'Resume Available';
    } catch {
      // The question failed, so the record decides: an attempt that awaits its result is taken as
      // one to go on with, and the page offers CONTINUE.
      return awaitsResult(row);
    }
  }

  protected async sendAgain(attempt: HandedIn): Promise<void> {
    // A failed attempt to hand in is only logged. The reload follows either way and asks `pending`
    // afresh what is still unsent.
    await this.pending.handIn(attempt).catch(console.warn);
    await this.data.again();
  }

  /** Puts another assessment in the place of the page's own, without a change of address. */
  private showAssessment(topicId: string, assementId: string): void {
    this.place.set({ topicId, assementId });
    // `undefined` and not `null`, so that the list's row for the new place can show until the
    // answer comes.
    this.data.value.set(undefined);
    void this.data.again();
  }

  private open({ id, type }: AssessmentRow): void {
    // The player copies these fields into its request when the last call runs, so they have to be
    // set before it.
    const player = this.player();
    player.assessmentID = id;
    player.type = type;
    player.loadAssessmentDataAndInitialize();
  }

  /** The record has come, or come anew. */
  private shown(row: AssessmentRow): void {
    // The steps hear of each arrival; the log and the trail below follow only when the assessment
    // is a different one.
    void this.steps.show(String(row.id));
    if (isSame(this.loggedId, row.id)) return;
    this.loggedId = row.id;
    this.log({
      section: 'ASSESSMENTDETAILS',
      action: 'ASSESSDETAILCLICKED',
      message: 'USERCLICKEDONASSESSDETAILS',
      object: row.name,
    });
    void this.layTrail(row);
  }

  private async layTrail({ Topic_ID, name }: AssessmentRow): Promise<void> {
    // If the path can't be loaded, the trail is laid without the topics above.
    const path = await this.lists.pathTo(Topic_ID).catch(() => []);
    // During the wait the page may have moved to another topic, whose trail this one must not
    // overwrite.
    if (!this.assessment() || !isSame(this.assessment()!.Topic_ID, Topic_ID)) return;
    const { paramMap, url } = this.route.snapshot;
    // Links keep the parameter as it stands in the address, while `topicId` below gets the id that
    // `routeId` reads from it. With `t1` as parameter and `assessdetails/a9` as the route's own
    // segments, the page's link is `assesslist/t1/assessdetails/a9`.
    const list = `assesslist/${paramMap.get('topicID')}`;
    const page = { label: name, url: `${list}/${url.join('/')}` };
    this.lists.trail.showPage(path, { topicId: routeId(paramMap, 'topicID'), url: list }, page);
  }
}
