import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { StatusPost } from '../rules/roll-up';

/** Tells the server how far the learner has come. What it has taken is told once in a visit. */
@Injectable()
export class StatusReport {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);
  private readonly told = new Set<string>();

  /** True when the server has taken it just now. What has failed may be told again. */
  async updateStatus(post: StatusPost): Promise<boolean> {
    const key = `${post.learningPathId}: ${post.percentage}`;
    if (this.told.has(key)) return false;
    this.told.add(key);
    const body = {
      DomainID: Number(this.session.domainId),
      AssignmentID: Number(post.assignmentId),
      LearningPathID: String(post.learningPathId),
      Percentage: post.percentage,
      Status: post.status,
    };
    try {
      await firstValueFrom(this.server.updateStatusV2(body));
      return true;
    } catch (error) {
      this.told.delete(key);
      this.errors.logError(error, 'Learningpath', 'MasterDetailsComponent', 'updateStatus');
      return false;
    }
  }
}
