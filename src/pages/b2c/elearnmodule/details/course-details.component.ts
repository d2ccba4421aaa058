import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/page-entry';
import { DialogComponent } from '@/ui/dialog.component';
import { PdfViewComponent } from '@/ui/pdf-view.component';
import { ActionLog } from '../action-log';
import { CourseArtComponent } from '../course-art.component';
import {
  isCourseDone,
  isCourseExpired,
  isFutureDate,
  isPostAssessmentDone,
  isPreAssessmentDone,
  showStatus,
} from '../course-rules';
import { courseFacts } from '../courses/course-facts';
import { EnrollCourseService } from '../services/elearnshareddata/enroll-course-service';
import { Certificate } from './certificate';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';
import { Enrolment } from './enrolment';
import { CourseLaunch } from './launch/course-launch';
import { LaunchWindow } from './launch/launch-window';
import { PendingValues } from './launch/pending-values';

/** The page of one course. Its topics are services that work on one `CourseDetailsState`. */
@Component({
  selector: 'app-coursedetails',
  imports: [CourseArtComponent, DialogComponent, PdfViewComponent, TranslatePipe],
  providers: [
    Certificate,
    CourseDetailsState,
    CourseLaunch,
    CourseLoader,
    EnrollCourseService,
    Enrolment,
    LaunchWindow,
    PendingValues,
  ],
  templateUrl: './course-details.component.html',
  styleUrl: './course-details.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CourseDetailsComponent extends BaseComponent {
  protected readonly state = inject(CourseDetailsState);
  protected readonly certificate = inject(Certificate);
  protected readonly loader = inject(CourseLoader);
  protected readonly enrolment = inject(Enrolment);
  protected readonly launch = inject(CourseLaunch);
  private readonly log = inject(ActionLog);
  private readonly route = inject(ActivatedRoute);

  protected readonly facts = computed(() => {
    const course = this.state.course();
    return course && courseFacts(course);
  });
  protected readonly steps = computed(() => {
    const course = this.state.course();
    if (!course) return [];
    return [
      {
        text: 'PREASSESSMENT',
        name: course.PreAssessmentName,
        isDone: isPreAssessmentDone(course),
      },
      { text: 'COURSE', name: course.name, isDone: isCourseDone(course) },
      {
        text: 'POSTASSESSMENT',
        name: course.PostAssessmentName,
        isDone: isPostAssessmentDone(course),
      },
    ].filter(({ name }) => !!name);
  });
  /** What the one strong button says; null when there is nothing to open. */
  protected readonly action = computed(() => {
    const course = this.state.course();
    if (!course || isCourseExpired(course)) return null;
    if (isFutureDate(course)) return 'START';
    if (isCourseDone(course)) return 'OPEN_AGAIN';
    return course.courseStatus?.toLowerCase() === 'in progress' ? 'CONTINUE' : 'START';
  });
  protected readonly status = computed(() => showStatus(this.state.course()?.courseStatus));
  protected readonly isDone = computed(() => {
    const course = this.state.course();
    return !!course && isCourseDone(course);
  });
  protected readonly mustEnrol = computed(
    () => this.state.isCatalogue && this.state.course()?.IsEnrolled === 'NO',
  );

  constructor() {
    super();
    this.route.paramMap.pipe(takeUntilDestroyed()).subscribe((params) => {
      const { _encryptedStorage } = this._base;
      const [topic, course] = ['topicID', 'courseID'].map((name) => {
        const id = params.get(name);
        return id ? _encryptedStorage.decrypt(decodeURIComponent(id)) : '';
      });
      this.state.topicId = topic!;
      this.state.courseId = course!;
      const own = this.route.snapshot.url.join('/');
      this.loader.address = `courses/${params.get('topicID')}/${own}`;
      localStorage.setItem('coursedetailsID', course!);
      localStorage.setItem('courseId', course!);
    });
    onPageEnter(() => void this.enter());
  }

  canDeactivate(): boolean {
    return !this.state.modalRunning;
  }

  private async enter(): Promise<void> {
    const { _commonService, _loggingService, _navigation } = this._base;
    this.state.opened();
    await _commonService.isAppInitialized();
    _navigation.route = this.route;
    _loggingService.savePageSession(PageKeys.PG_B2C_USER_ELEARN_COURSEDETAILS);
    _loggingService.setPageEventslog('evt_vpv_tracking_coursedetails');
    this.log.record('ELEARNDETAILS', 'ELEARNDETAILSCLICKED', 'USERCLICKEDONELEARNDETAILS');
    await this.loader.getCourseDetails();
  }
}
