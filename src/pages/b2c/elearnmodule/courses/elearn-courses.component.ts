import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { PageKeys } from '@/appservices';
import { isSame, type CourseRecord, type Id } from '@/core/learning/courses/course-record';
import { isCourseExpired } from '@/core/learning/courses/course-rules';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { onPageEnter } from '@/core/navigation/page-entry';
import { ListsModule, ListView } from '@/pages/shared/lists/lists.module';
import { CarryOnComponent } from '../lists/carry-on.component';
import { catalogueFilters, courseFilters, storedCourseChoices } from '../lists/course-filters';
import { CoursePage, topicOf } from '../lists/course-page';
import { CourseCardComponent } from './course-card.component';

/** The courses of one topic. */
@Component({
  selector: 'app-elearncourses',
  imports: [CarryOnComponent, CourseCardComponent, ListsModule],
  providers: [EnrollCourseService],
  templateUrl: './elearn-courses.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ElearnCoursesComponent extends CoursePage {
  private readonly enrolment = inject(EnrollCourseService);

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ELEARN_ELEARNCOURSES,
      view: 'evt_vpv_tracking_courselist',
      failure: ['Elearn', 'elearncourses', 'getCourseList'],
    },
    () => this.lists.load('courses'),
  );
  protected readonly list = new ListView(
    () => this.now().courses.filter((course) => isSame(topicOf(course), this.topicId)),
    () => (this.isCatalogue ? catalogueFilters : courseFilters),
    storedCourseChoices(),
  );
  protected readonly idOf = ({ id }: CourseRecord) => id;

  constructor() {
    super();
    this.list.restore();
  }

  protected override entered(): void {
    this.log.record('ELEARNCOURSE', 'ELEARNCOURSECLICKED', 'USERCLICKEDONELEARNCOURSE');
  }

  protected override shown(): void {
    const topic = this.path().at(-1);
    if (!topic) return;
    const url = this.route.snapshot.url.join('/');
    this.trail.show(this.path().slice(0, -1), { label: topic.Topic_Name, url });
  }

  /** The catalogue is the same for everybody: it doesn't tell what the learner has just chosen. */
  private readonly enrolled = signal<readonly Id[]>([]);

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
    const problem = await this.enrolment.enrollcourse(domainId, courseId);
    if (problem) return this._base._modalService.error(this.translate.instant(problem));
    this.enrolled.update((ids) => [...ids, courseId]);
    await this.data.again();
  }
}
