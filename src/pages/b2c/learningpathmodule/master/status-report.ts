import { inject, Injectable } from '@angular/core';
import { AppSessionObject, CommonService, GlobalErrorHandler } from '@/appservices';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { answerOf } from '@/core/server/answer-of';
import { PathCopy } from '@/offline/path-copy';
import type { StatusPost } from '../rules/roll-up';

/** Tells the server how far the learner has come. What it has taken is told once in a visit. */
@Injectable()
export class StatusReport {
  private readonly common = inject(CommonService);
  private readonly copy = inject(PathCopy);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(LearningPathService);
  private readonly session = inject(AppSessionObject);
  private readonly told = new Set<string>();

  /**
   * True when the server has taken it just now. What has failed may be told again; on a phone it waits for
   * the network.
   */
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
    const lists = await this.copy.lists();
    const isTaken = this.common.isOnLine() && (await this.post(body));
    const isKept = await lists?.keepStatus(body, !isTaken).then(() => true, console.warn);
    if (!isTaken && !isKept) this.told.delete(key);
    return isTaken;
  }

  private async post(body: Parameters<LearningPathService['updateStatusV2']>[0]): Promise<boolean> {
    try {
      await answerOf(this.server.updateStatusV2(body));
      return true;
    } catch (error) {
      this.errors.logError(error, 'Learningpath', 'MasterDetailsComponent', 'updateStatus');
      return false;
    }
  }
}
