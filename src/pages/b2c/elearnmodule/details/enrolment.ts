import { inject, Injectable, signal } from '@angular/core';
import { BaseComponentHelper } from '@/core/base';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.exports';
import { CourseDetailsState } from './course-details-state';
import { CourseLoader } from './course-loader';

/** Takes the learner into the course, and first into the learning path that has led to it. */
@Injectable()
export class Enrolment {
  private readonly _base = inject(BaseComponentHelper);
  private readonly loader = inject(CourseLoader);
  private readonly server = inject(EnrollCourseService);
  private readonly state = inject(CourseDetailsState);
  private readonly steps = inject(PathSteps);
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
      const problem =
        (await this.steps.enrollLearningPath()) ??
        (await this.server.enrollcourse(state.domain_id, state.courseId));
      if (problem) {
        this._base._modalService.error(problem);
        return false;
      }
      void this.loader.getCourseDetails();
      return true;
    } finally {
      this.isBusy.set(false);
    }
  }
}
