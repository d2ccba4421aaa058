import { inject, Injectable } from '@angular/core';
import { GlobalErrorHandler } from '@/appservices';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { CourseDetailsState } from './course-details-state';

/** Tells the learning path that has led to the course how far the learner is. Nobody waits for it. */
@Injectable()
export class PathReport {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(LearningPathService);
  private readonly state = inject(CourseDetailsState);

  /** `sender` stands in the error log. */
  send(action: 'LastAccessedDate' | 'Percentage', sender: string): void {
    const { domain_id, launchedFromLP, courseId } = this.state;
    this.server.updateStatus(domain_id, launchedFromLP, action, 'ELEARNING', courseId).subscribe({
      error: (error: unknown) =>
        this.errors.logError(error, 'CourseDetailsModule', 'CourseDetailsComponent', sender),
    });
  }
}
