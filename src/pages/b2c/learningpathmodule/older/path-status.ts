import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { MasterState } from '../master/master-state';

/** Tells the server what the learner does in the path. It works out the percentage from that. */
@Injectable()
export class PathStatus {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);
  private readonly state = inject(MasterState);

  /** Resolves also when the server did not take it: the next report makes that good. */
  async updateStatus(
    action: 'LastAccessedDate' | 'Percentage',
    moduleName: string,
    moduleId: Id,
  ): Promise<void> {
    const { domainId } = this.session;
    const path = this.state.mainLPId;
    try {
      await firstValueFrom(
        this.server.updateStatus(domainId, path, action, moduleName.toUpperCase(), moduleId),
      );
    } catch (error) {
      const page = 'LearningpathWithCourseDetails';
      this.errors.logError(error, page, `${page}Component`, 'updateStatus');
    }
  }
}
