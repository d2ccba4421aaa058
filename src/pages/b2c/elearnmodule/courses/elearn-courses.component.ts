import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
} from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PageKeys } from '@/appservices';
import { ListEndDirective } from '@/ui/list-end.directive';
import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import { isCourseExpired } from '@/core/learning/courses/course-rules';
import { CarryOnComponent } from '../lists/carry-on.component';
import { FilterBarComponent } from '../lists/filter-bar.component';
import { ListFilters } from '../lists/list-filters-service';
import { ListNoticeComponent } from '../lists/list-notice.component';
import { ListPage } from '../lists/list-page';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { pathTo } from '../topics/topic-list';
import { CourseCardComponent } from './course-card.component';
import { courseList } from './course-list';

const piece = 48;

/** The courses of one topic. */
@Component({
  selector: 'app-elearncourses',
  imports: [
    CarryOnComponent,
    CourseCardComponent,
    FilterBarComponent,
    ListEndDirective,
    ListNoticeComponent,
    RouterOutlet,
    TranslatePipe,
  ],
  providers: [EnrollCourseService, ListFilters],
  templateUrl: './elearn-courses.component.html',
  styleUrls: ['../lists/list-page.css', './elearn-courses.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnCoursesComponent extends ListPage {
  private readonly enrolment = inject(EnrollCourseService);
  private readonly translate = inject(TranslateService);

  readonly topicId: Id = this.topicOfRoute();

  protected readonly path = computed(() => pathTo(this.data().topics, this.topicId));
  protected readonly topic = computed(() => this.path().at(-1));
  protected readonly list = computed(() =>
    courseList(this.data().courses, this.topicId, this.filters.state(), this.isCatalogue),
  );
  /** A long list is drawn piece by piece; new filters begin with the first one. */
  protected readonly drawn = linkedSignal({ source: this.filters.state, computation: () => piece });
  protected readonly cards = computed(() => this.list().shown.slice(0, this.drawn()));

  constructor() {
    super('courses', PageKeys.PG_B2C_USER_ELEARN_ELEARNCOURSES, 'evt_vpv_tracking_courselist');
  }

  protected hasRows(): boolean {
    return this.list().shown.length > 0;
  }

  protected hasCourses(): boolean {
    return this.list().all.length > 0;
  }

  protected entered(): void {
    this.log.record('ELEARNCOURSE', 'ELEARNCOURSECLICKED', 'USERCLICKEDONELEARNCOURSE');
    this.filters.getFilterDataFromLocalStorage();
    localStorage.setItem('currenttopicId', String(this.topicId));
  }

  protected loaded(): void {
    const topic = this.topic();
    if (!topic) return;
    const url = this.route.snapshot.url.join('/');
    this.trail.show(this.path().slice(0, -1), { label: topic.Topic_Name, url });
  }

  protected logFailure(error: unknown): void {
    this._base._globalErrorHandler.logError(error, 'Elearn', 'elearncourses', 'getCourseList');
  }

  protected showMore(): void {
    if (this.drawn() < this.list().shown.length) this.drawn.update((count) => count + piece);
  }

  /** The catalogue is the same for everybody: it doesn't tell what the learner has just chosen. */
  protected readonly enrolled = signal<readonly Id[]>([]);

  protected canEnrol(course: CourseRecord): boolean {
    return (
      this.isCatalogue &&
      course.IsEnrolled === 'NO' &&
      !isCourseExpired(course) &&
      !this.enrolled().includes(course.id)
    );
  }

  protected async enrollcourse(courseId: Id): Promise<void> {
    const domainId = await this._base._commonService.isAppInitialized();
    try {
      await firstValueFrom(this.enrolment.enrollcourse(domainId, courseId));
      this.enrolled.update((ids) => [...ids, courseId]);
      await this.load();
    } catch {
      this._base._modalService.error(this.translate.instant('ENROL_FAILED'));
    }
  }
}
