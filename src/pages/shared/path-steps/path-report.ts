import { inject, Injectable } from '@angular/core';
import { GlobalErrorHandler } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { AppSessionObject } from '@/core/session/app-session';
import type { StepKind } from './step-rules';

/** The pages of the steps, as the error log knows them. */
const pages: Record<StepKind, string> = {
  ELEARNING: 'CourseDetails',
  ASSESSMENT: 'AssessDetails',
  TMS: 'Agenda',
};

/** Tells a learning path that the learner was at one of its steps, or did it. Nobody waits for it. */
@Injectable({ providedIn: 'root' })
export class PathReport {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);

  /** Without a path nothing is sent. `sender` stands in the error log, and `name` is what the server hears. */
  send(
    pathId: Id,
    action: 'LastAccessedDate' | 'Percentage',
    kind: StepKind,
    id: Id,
    sender: string,
    name: string = kind,
  ): void {
    this.server.updateStatus(this.session.domainId, pathId, action, name, id).subscribe({
      error: (error: unknown) =>
        this.errors.logError(error, `${pages[kind]}Module`, `${pages[kind]}Component`, sender),
    });
  }
}
