/*
 * Turns the state that the loader fills into one `view` object for the template, and passes the
 * learner's actions on to the services. The route's parameters set the ids and the loader's
 * `place`; entering the page stamps the visit and asks the loader for the course. When the loader
 * reports a course through `shown`, the path steps are told its id, and a step chosen there goes
 * back to the loader, which swaps the course without a new address. The services listed as
 * providers belong to this component, so they share one state that lives and dies with the page.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Certificates } from '@/core/learning/certificates';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import { fiveStars } from '@/core/learning/feedback/ratings';
import { LaunchWindow } from '@/core/learning/launch/launch-window';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { QuizPlayerComponent } from '@/pages/b2c/assessmodule/quizplayer/quizplayer.module';
import { PathSteps, PathStepsComponent } from '@/pages/shared/path-steps/path-steps.exports';
import { NewRatingComponent } from '@/pages/shared/rating/rating.exports';
import { DocumentDialogComponent } from '@/ui/document-dialog.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NotRenewedComponent } from '@/ui/not-renewed.component';
import { NoticeComponent } from '@/ui/notice.component';
import { readDay, readScore } from '@/wire/answers';
import {
  DetailsComponent,
  FactsComponent,
  LearningArtComponent,
  statusClass,
} from '@/pages/shared/lists/lists.module';
import { courseFacts } from '../course-facts';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import {
  isAllDone,
  isCourseBegun,
  isCourseDone,
  isCourseExpired,
  isFutureDate,
  minutesOf,
  standingOfCourse,
} from '@/core/learning/courses/course-rules';
import { activityLog } from '@/logging/activity-log';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';
import { wayThrough } from './course-way';
import { Enrolment } from './enrolment';
import { CourseLaunch } from './launch/course-launch';
import { CourseOnPhoneComponent } from './phone/course-on-phone.component';
import { ratingPopover } from './ratings';

/** The page of one course. Its topics are services that work on one `CourseDetailsState`. */
@Component({
  selector: 'app-coursedetails',
  imports: [
    LearningArtComponent,
    CourseOnPhoneComponent,
    DatePipe,
    DetailsComponent,
    DocumentDialogComponent,
    FactsComponent,
    MarkupComponent,
    NewRatingComponent,
    NoticeComponent,
    NotRenewedComponent,
    PathStepsComponent,
    QuizPlayerComponent,
    TranslatePipe,
  ],
  providers: [CourseDetailsState, CourseLaunch, CourseLoader, Enrolment, LaunchWindow, PathSteps],
  templateUrl: './course-details.component.html',
  styleUrls: ['../../../shared/lists/details.css', './course-details.component.css'],
})
export class CourseDetailsComponent extends BaseComponent {
  protected readonly state = inject(CourseDetailsState);
  protected readonly certificates = inject(Certificates);
  protected readonly enrolment = inject(Enrolment);
  protected readonly launch = inject(CourseLaunch);
  protected readonly loader = inject(CourseLoader);
  private readonly log = activityLog({ type: 'ELEARN' });
  private readonly owed = inject(OwedFeedback);
  /**
   * Reading a required query throws while the template holds no player. `canDeactivate()` reads
   * it, so the player must not depend on a course having been loaded.
   */
  private readonly player = viewChild.required(QuizPlayerComponent);
  private readonly route = inject(ActivatedRoute);
  private readonly steps = inject(PathSteps);

  protected readonly isPhone = this._base._commonService.isMobile();

  /**
   * Null until there is a course, so everything below may rely on one. Done wins over begun for
   * the button's text. A detail without a value carries an empty text or a null day. Ratings wait
   * for the tests too: a course that is done with a test still open gives 'RATE_AFTER_TESTS', and
   * only when all is done is `notYet` empty.
   */
  protected readonly view = computed(() => {
    const course = this.state.course();
    if (!course) return null;
    const isDone = isCourseDone(course);
    const isExpired = isCourseExpired(course);
    const minutes = minutesOf(course.Total_AccessTime);
    // `isCourseNext` below is false only if the next station is a test that can be taken. With a
    // first test open under id 3 the strong button is the test's; if the next test is locked it
    // has no `assessmentId`, and the course keeps the button.
    const way = wayThrough(course);
    return {
      course,
      facts: courseFacts(course),
      isDone,
      isExpired,
      details: [
        { term: 'SCORE', text: scoreOf(course) },
        { term: 'LAST_VISIT', day: readDay(course.lastAccessedDate) },
        { term: 'TIME_SPENT', text: minutes ? 'MINUTES' : '', count: minutes },
        { term: 'STARTS', day: isFutureDate(course) ? readDay(course.courseStartDate) : null },
        {
          term: isExpired ? 'ENDED' : 'OPEN_UNTIL',
          day: isDone ? null : readDay(course.CourseExpiredOn),
        },
      ],
      standing: standingOfCourse(course),
      /** What the button of the course says, and whether it is the one strong button of the page. */
      action: isDone ? 'OPEN_AGAIN' : isCourseBegun(course) ? 'CONTINUE' : 'START',
      isCourseNext: !way.some(({ standing, assessmentId }) => standing === 'next' && assessmentId),
      /** Without a network a course opens from the phone, or not at all. */
      opensOnline: !this.isPhone || this._base._commonService.isOnLine(),
      mustEnrol: this.state.mustEnrol(course),
      way,
      asksFeedback: this.owed.isAsked('ELEARN') && Number(course.FF_ID) > 0,
      ratings: {
        rows: ratingPopover(course.allRatings, course.avgRating),
        options: this.state.isCatalogue ? [] : fiveStars,
        notYet: isAllDone(course) ? '' : isDone ? 'RATE_AFTER_TESTS' : 'ISCOMPLETED',
      },
    };
  });

  protected readonly news = {
    // The loader sets 'old' when a request fails while a course is on the page. Without a course
    // it sets 'failed', which is not covered here.
    failed: () => this.state.view() === 'old',
    again: () => this.loader.getCourseDetails(),
  };
  protected readonly statusClass = statusClass;

  constructor() {
    super();
    // `paramMap` emits at once on subscription, so the ids and `place` are set before `enter()` is
    // registered below, which reads them.
    this.route.paramMap.pipe(takeUntilDestroyed()).subscribe((params) => {
      // The trail's addresses keep the parameter as it stands in the URL, while the state gets the
      // id that `routeId` reads from it.
      const list = `courses/${params.get('topicID')}`;
      const own = this.route.snapshot.url.join('/');
      this.state.topicId = routeId(params, 'topicID');
      // A new object each time: the loader compares `place` by identity to drop a trail that was
      // still being worked out for an earlier address.
      this.loader.place = { topicId: this.state.topicId, list, page: `${list}/${own}` };
      this.state.courseId = routeId(params, 'courseID');
    });
    // Set before `enter()` can run, which calls `steps.enter()`.
    this.steps.page = {
      kind: 'ELEARNING',
      show: (topicId, courseId) => void this.loader.showStep(topicId, courseId),
    };
    // The id is read when the loader emits, not when this subscribes, so after a step it is that
    // step's course.
    this.loader.shown
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.steps.show(this.state.courseId));
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_ELEARN_COURSEDETAILS,
        view: 'evt_vpv_tracking_coursedetails',
      },
      () => this.enter(),
    );
  }

  /**
   * `CourseDetailsGuard` asks this before the router leaves. While the player is open the learner
   * stays, except on the way to logout, login or proxy, where the guard doesn't ask.
   */
  canDeactivate(): boolean {
    return !this.player().isOpen();
  }

  /** One of the course's two tests. */
  protected launchAssessment(assessmentId: Id, courseId: Id): void {
    // Both ids must be on the player before the last call, which takes no arguments.
    const player = this.player();
    player.assessmentID = assessmentId;
    player.courseID = courseId;
    player.loadAssessmentDataAndInitialize();
  }

  protected showCertificate(course: CourseRecord): void {
    // Only a missing score becomes null; a score of 0 is passed on as it is.
    void this.certificates.show({
      ModuleType: 'LMS',
      ModuleName: course.name,
      ModuleDate: course.CourseCompletionDate,
      ModuleScore: course.Score ?? null,
      ModuleID: course.id,
      isByCoupon: true,
    });
  }

  /** A course that is a document has been read, and may have another status now. */
  protected deleteCertificate(): void {
    // Only the document goes: the course stays in the state while the loader asks again, and if
    // that fails the view turns to 'old' instead of going blank.
    this.state.pdfURL.set('');
    void this.loader.getCourseDetails();
  }

  protected loadFeedbackForm({ id, FF_ID }: CourseRecord): void {
    const { _commonService, _encryptedStorage, _modalService, _navigation } = this._base;
    if (!_commonService.isOnLine()) return _modalService.error('Please check Internet');
    // The order is that of the address: course, feedback form, then 0. Course 12 with form 7 gives
    // the texts '12', '7' and '0', each encrypted by itself.
    const ids = [id, FF_ID, 0].map((one) => _encryptedStorage.encrypt(String(one)));
    _navigation.navigate(['feedback', 'feedbackform', ...ids]);
  }

  protected goToTopics(): void {
    this._base._navigation.navigate(this.state.isCatalogue ? ['catalogue', 'elearn'] : ['elearn']);
  }

  private enter(): Promise<void> {
    // The time of the visit is stamped first, before the course is requested.
    this.state.opened();
    this.steps.enter();
    this.log({
      section: 'ELEARNDETAILS',
      action: 'ELEARNDETAILSCLICKED',
      message: 'USERCLICKEDONELEARNDETAILS',
    });
    // The loader clears a different course from the state before it asks for this one, so the old
    // one can't be acted on meanwhile.
    return this.loader.showCourse(this.state.topicId, this.state.courseId);
  }
}

/** 0 is a score too. */
function scoreOf({ Score }: CourseRecord): string {
  // The test below counts on text: '0' is truthy and gives '0 %', whereas a number 0 would be
  // dropped. '-' and an empty score give no text.
  const score = readScore(Score);
  return score && score !== '-' ? `${score} %` : '';
}
