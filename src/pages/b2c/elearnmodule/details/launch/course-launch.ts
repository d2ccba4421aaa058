import { inject, Injectable, type OnDestroy } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { isCourseDone, isFutureDate } from '@/core/learning/courses/course-rules';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import {
  documentViewerAddress,
  isFile,
  type Opening,
  openingOf,
  plannedTime,
} from '@/core/learning/launch/launch-rules';
import { type Delivery, LaunchWindow } from '@/core/learning/launch/launch-window';
import { PendingValues } from '@/core/learning/launch/pending-values';
import { pathsOf } from '@/core/learning/paths/path-pings';
import { type DoneStep, StepNews } from '@/core/learning/paths/step-news';
import { PendingResults } from '@/core/learning/pending-results';
import { webAddress } from '@/core/navigation/web-address';
import { activityLog } from '@/logging/activity-log';
import { inTime } from '@/offline/in-time';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.exports';
import { courseType, isInteractive } from '@/wire/launch-data';
import { CourseLists } from '../../lists/course-lists';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { Enrolment } from '../enrolment';
import { contentAddress, markAtLaunch } from './launch-rules';

type CourseStatus = NonNullable<ReturnType<typeof markAtLaunch>>;

/** Opens the page's course, each kind in its own way, and shows what the learner has done in it. */
@Injectable()
export class CourseLaunch implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly enrolment = inject(Enrolment);
  private readonly lists = inject(CourseLists);
  private readonly loader = inject(CourseLoader);
  private readonly log = activityLog({ type: 'ELEARN' });
  private readonly news = inject(StepNews);
  private readonly results = inject(PendingResults);
  private readonly state = inject(CourseDetailsState);
  private readonly steps = inject(PathSteps);
  private readonly values = inject(PendingValues);
  private readonly window = inject(LaunchWindow);
  private isLeft = false;
  private marking?: ReturnType<typeof setTimeout>;
  /** How a course stands that doesn't say so itself, once it is shown. */
  private toMark: { course: CourseRecord; status: CourseStatus } | null = null;

  async launchCourse(): Promise<void> {
    const course = this.state.course();
    if (!course) return;
    if (isFutureDate(course)) return this.futurelaunchCourse(course);
    const { _commonService } = this._base;
    const isOnLine = _commonService.isOnLine();
    // Browsers let only the click open a window: it waits until the learner is in the learning path.
    const isIn = !this.steps.launchedFromLP() || !!this.steps.path();
    const entry = isOnLine && !isIn ? this.enrolment.enterPath() : undefined;
    const type = courseType(course.type);
    const content = this.addressOf(course);
    const kind = openingOf(type, content);
    const status = markAtLaunch(type, isCourseDone(course), _commonService.isMobile());
    clearTimeout(this.marking);
    this.toMark = status && { course, status };
    const opening = isOnLine ? this.open(course, kind, content, entry) : 'Please check Internet';
    if (entry && !(await entry)) return;
    this.steps.report('LastAccessedDate', 'launchCourse');
    this.log({
      section: 'LAUNCHSCORM',
      action: 'LAUNCHSCORMCLICKED',
      message: 'USERCLICKEDONLAUNCHSCORM',
      object: course.name,
    });
    const problem = await opening;
    if (problem) return this._base._modalService.error(problem);

    if (isInteractive(type)) void this.values.getCommunicationID(this.state.courseId);
    // Other people's pages don't tell when they have come.
    const isOthers = kind === 'link' || kind === 'document viewer';
    if (isOthers) this.marking = setTimeout(() => this.shown(), 1000);
  }

  /** The content is there. Where no player reports what the learner does with it, that is all there is to do. */
  readonly shown = (): void => {
    if (this.toMark) void this.mark(this.toMark.course, this.toMark.status);
    this.toMark = null;
  };

  futurelaunchCourse({ courseStartDate }: CourseRecord): void {
    alert(
      `The course is not yet started. The Launch button will get activated once the course starts. The course start date is ${courseStartDate} .`,
    );
  }

  /** Sends once more what the server has not taken. */
  sendResults(): void {
    this.state.results.set('on their way');
    void this.window.sendResults((results) => this.state.results.set(results));
  }

  ngOnDestroy(): void {
    this.isLeft = true;
    clearTimeout(this.marking);
  }

  private addressOf(course: CourseRecord): string {
    return contentAddress(course, (path) => this._base._commonService.addressOnSite(path));
  }

  /** Gives the text of what stood in the way. Nothing opens in the end when `entry` is refused. */
  private async open(
    course: CourseRecord,
    opening: Opening,
    content: string,
    entry?: Promise<boolean>,
  ): Promise<string | null> {
    const onceIn = (address: string) =>
      entry ? entry.then((isIn) => (isIn ? address : '')) : address;
    if (opening === 'pdf') {
      this.state.pdfURL.set(await onceIn(content));
      return null;
    }
    if (opening === 'link') {
      const { _commonService, _navigation } = this._base;
      // A file lies on the organisation's site, which a phone's own pages do not.
      const address = webAddress(
        isFile(course.type) ? _commonService.addressOnSite(content) : content,
      );
      if (!address) return 'CONTENT_MISSING';
      const hasOpened = _navigation.openTab(onceIn(address));
      // It fails only when there was no way in, which the learner has been told.
      return (await hasOpened.catch(() => true)) ? null : 'WINDOW_BLOCKED';
    }
    if (!content) return 'CONTENT_MISSING';
    const outside = opening === 'document viewer';
    const isOpen = this.window.open(
      {
        address: onceIn(
          outside ? documentViewerAddress(content) : this.launchPage(course, content),
        ),
        type: course.type,
        folder: course.launchURL,
        size: { width: course.Course_Width, height: course.Course_Height },
        orientation: course.CourseOrientations,
        status: course.courseStatus,
        score: course.Score,
        outside,
        step: asStep(course),
        id: this.state.courseId,
        shown: this.shown,
      },
      this.ended,
    );
    return isOpen ? null : 'WINDOW_BLOCKED';
  }

  private launchPage(course: CourseRecord, url: string): string {
    const coursetype = courseType(course.type);
    const SessionTimeSendByCourse = plannedTime(course.Course_Time);
    const course_id = this.state.courseId;
    return this.window.launchPage(
      { course_id, url, coursetype, SessionTimeSendByCourse },
      'course page',
    );
  }

  private readonly ended = (results: Delivery): void => {
    this.steps.showLPPopup_onReload = true;
    this.state.results.set(results);
  };

  /** Tells the server how the learner stands in a course that doesn't say so itself. */
  private async setStatus(course: CourseRecord, status: CourseStatus): Promise<boolean> {
    const body = {
      DomainID: Number(this.state.domain_id),
      CourseID: Number(course.id),
      Course_Status: status,
      LastAccessedDate: this.state.p_LastAccessedDate,
      TotalAccessTime: plannedTime(course.Course_Time),
    };
    await firstValueFrom(this.elearn.setStatus(body));
    return true;
  }

  /** On a phone, which keeps it with the course when this fails. */
  async setCompletion(course: CourseRecord): Promise<void> {
    this.news.keep(asStep(course));
    await this.setStatus(course, 'Completed');
    void this.news.tell(asStep(course));
  }

  /** The course counts as begun, or done. */
  private async mark(course: CourseRecord, status: CourseStatus): Promise<void> {
    const isDone = status === 'Completed';
    const store = isDone ? await this.lists.storeWith(course.id) : undefined;
    const tell = () => this.setStatus(course, status);
    try {
      // The app may be closed while a weak network still tries.
      if (store) await inTime(this.setCompletion(course), 2000);
      else if (isDone) await this.results.complete(doneWith(course), tell, pathsOf(course));
      else await tell();
    } catch (error) {
      const method = isDone ? 'setCompletion' : 'setIncompleteStatus';
      this._base._globalErrorHandler.logError(error, 'Elearn', 'launchmedia', method);
      if (!isDone) return;
      if (!store) return this.sendResults();
      await store.setDone(course.id, this.state.p_LastAccessedDate).catch(console.warn);
    }
    if (isDone && !this.isLeft) await this.loader.getCourseDetails();
  }
}

/** As its learning paths know it. */
const asStep = (course: CourseRecord): DoneStep => ({
  kind: 'ELEARNING',
  id: course.id,
  paths: pathsOf(course),
});

const doneWith = (course: CourseRecord) => ({
  AssignmentID: 0,
  CourseID: Number(course.id),
  AccessedTime: plannedTime(course.Course_Time),
});
