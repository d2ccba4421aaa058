import { inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.module';
import { CourseLists } from '../lists/course-lists';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';

/** Takes the learner into the course, and first into the learning path that has led to it. */
@Injectable()
export class Enrolment {
  private readonly _base = inject(BaseComponentHelper);
  private readonly lists = inject(CourseLists);
  private readonly loader = inject(CourseLoader);
  private readonly server = inject(EnrollCourseService);
  private readonly state = inject(CourseDetailsState);
  private readonly steps = inject(PathSteps);
  private readonly translate = inject(TranslateService);
  readonly isBusy = signal(false);

  /** Whether the learner is in the learning path by now, and so may open the course. */
  async enterPath(): Promise<boolean> {
    return (await this.steps.isInPath()) || this.enrollcourse();
  }

  /** False when the server has not taken the learner in, which they have been told. */
  async enrollcourse(): Promise<boolean> {
    const { state } = this;
    this.isBusy.set(true);
    try {
      await this.steps.enrollLearningPath();
      await firstValueFrom(this.server.enrollcourse(state.domain_id, state.courseId));
      localStorage.setItem('AssingedCourse', 'true');
      const store = await this.lists.store();
      // The course is the learner's now, and belongs to what their phone holds.
      await store?.fetchCourse(state.courseId).catch(console.warn);
      void this.loader.getCourseDetails();
      return true;
    } catch {
      this._base._modalService.error(this.translate.instant('ENROL_FAILED'));
      return false;
    } finally {
      this.isBusy.set(false);
    }
  }
}
