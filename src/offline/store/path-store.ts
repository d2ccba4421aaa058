import { inject, Injectable } from '@angular/core';
import { AppSessionObject, CommonService, enAppSession } from '@/appservices';
import { type Id, isSame } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import type { PathRecord } from '@/core/learning/paths/merge-learning-path';
import { Sender } from '../sync/sender';
import { LocalStore } from './local-store';
import { notStored } from './not-stored';
import { isOf, unsentCourses } from './owner';
import { mergePaths } from './path-merge';
import type { LocalPath, LPStatusQueueRow } from './records';
import { TrackingStore } from './tracking-store';

/** The learning paths that the learner has opened on this phone, with their steps. */
@Injectable({ providedIn: 'root' })
export class PathStore {
  private readonly common = inject(CommonService);
  private readonly paths = inject(LearningPathService);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  /** The path as it stands here, with the steps that it has now, in their order. */
  async find(learningPathId: Id): Promise<LocalPath | undefined> {
    const isOwn = isOf(this.session);
    const stored = (await this.store.read('LPWithCourseDetails.json')).find(
      (path) => isOwn(path) && isSame(path.Ref_LearningPath_ID, learningPathId),
    );
    return (
      stored && {
        ...stored,
        StepDetails: stored.StepDetails.filter(({ Active }) => Active === '1'),
      }
    );
  }

  /**
   * Sends what waits, takes over how the server has the path, and gives it. Without an answer that is what
   * stands here; rejects when there is nothing. Undefined: the server knows no such path.
   */
  async path(learningPathId: Id, assignmentId: Id = 0): Promise<LocalPath | undefined> {
    if (this.common.isOnLine()) {
      await this.sender.send();
      try {
        const isKnown = await this.renew(learningPathId, assignmentId);
        if (!isKnown) return undefined;
        this.tracking.renew().catch(console.warn);
        return await this.find(learningPathId);
      } catch (error) {
        console.warn(error);
      }
    }
    const stored = await this.find(learningPathId);
    if (!stored) throw notStored();
    return stored;
  }

  /** Keeps how far a path is until there is a network. */
  async keepStatus(status: Omit<LPStatusQueueRow, 'Ref_UserId'>): Promise<void> {
    const row = { ...status, Ref_UserId: this.session.userId };
    await this.store.change('OffileStoreLearningpathIDStatus.json', (rows) => [...rows, row]);
  }

  private renew(learningPathId: Id, assignmentId: Id): Promise<boolean> {
    const { userId, domainId } = this.session;
    const owner = { userId, domainId };
    const fullName = this.session.text(enAppSession.full_name);
    return this.sender.fetch(
      () =>
        this.paths.getLPMergedData<PathRecord>(
          domainId,
          learningPathId,
          assignmentId,
          'as described',
        ),
      async (answer) => {
        // A refusal is a text.
        if (!Array.isArray(answer)) throw new Error(String(answer));
        const [news] = answer;
        if (!news) return false;
        await this.store.changeBeside(
          'LPWithCourseDetails.json',
          'scormTable.json',
          (paths, table) =>
            mergePaths(paths, news, { owner, fullName, isWaiting: unsentCourses(table, owner) }),
        );
        return true;
      },
    );
  }
}
