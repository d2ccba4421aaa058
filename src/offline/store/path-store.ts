import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { isSame } from '@/wire/answers';
import { Sender } from '../sync/sender';
import { newestOf } from '../in-time';
import { knownCourses } from './known-courses';
import { eachStep, LocalStore } from './local-store';
import { isOf, ownerNow, unsentCourses } from './owner';
import { mergePaths } from './path-merge';
import type { LocalPath, LocalStep, LPStatusQueueRow } from './records';
import { TrackingStore } from './tracking-store';

/** The learning paths that the learner has opened on this phone, with their steps. */
@Injectable({ providedIn: 'root' })
export class PathStore {
  private readonly paths = inject(LearningPathService);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  /** The path as it stands here, with the steps that it has now, in their order. */
  async find(learningPathId: Id): Promise<LocalPath | undefined> {
    const isOwn = isOf(this.session);
    const known = await knownCourses(this.store, this.session);
    const stored = (await this.store.read('LPWithCourseDetails.json')).find(
      (path) => isOwn(path) && isSame(path.Ref_LearningPath_ID, learningPathId),
    );
    return (
      stored && {
        ...stored,
        StepDetails: stored.StepDetails.filter(({ Active }) => Active === '1').map(known.step),
      }
    );
  }

  /**
   * Sends what waits, takes over how the server has the path, and gives it. Without an answer, or while that
   * takes long, it is what stands here; rejects when there is nothing. Undefined: there is no such path.
   */
  async path(learningPathId: Id, assignmentId: Id = 0): Promise<LocalPath | undefined> {
    return newestOf(await this.find(learningPathId), async () =>
      (await this.renew(learningPathId, assignmentId)) ? this.find(learningPathId) : undefined,
    );
  }

  /** Keeps how far a path is until there is a network. */
  async keepStatus(status: Omit<LPStatusQueueRow, 'Ref_UserId'>): Promise<void> {
    const row = { ...status, Ref_UserId: this.session.userId };
    await this.store.change('OffileStoreLearningpathIDStatus.json', (rows) => [...rows, row]);
  }

  /** Keeps that a step's document of the library was opened until the server hears of it by that call. */
  async keepViewed(learningPathId: Id, moduleId: Id, viewedCall: string): Promise<void> {
    const isOwn = isOf(this.session);
    const isIt = (step: LocalStep) =>
      step['Step'] === 'LIBRARY' &&
      isSame(step.ModuleID, moduleId) &&
      isSame(step.Ref_LearningPath_ID, learningPathId) &&
      isOwn(step);
    const viewed = { ModuleStatus: 'Viewed', IsSyn: '0', viewedCall } as const;
    await this.store.change(
      'LPWithCourseDetails.json',
      eachStep((step) => (isIt(step) ? { ...step, ...viewed } : step)),
    );
  }

  /** False when the server knows no such path. */
  private async renew(learningPathId: Id, assignmentId: Id): Promise<boolean> {
    const owner = ownerNow(this.session);
    const fullName = this.session.text(enAppSession.full_name);
    await this.sender.sendSoon(['scorm', 'steps', 'pathStatuses']);
    return this.sender.fetch(
      () => this.paths.getLPMergedData(owner.domainId, learningPathId, assignmentId),
      async ([news]) => {
        if (!news) return false;
        await this.store.changeBeside(
          'LPWithCourseDetails.json',
          'scormTable.json',
          (paths, table) =>
            mergePaths(paths, news, { owner, fullName, isWaiting: unsentCourses(table, owner) }),
        );
        this.tracking.renew().catch(console.warn);
        return true;
      },
      owner,
    );
  }
}
