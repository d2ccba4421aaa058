import { inject, Injectable } from '@angular/core';
import { filter, map } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { stepDownload } from './downloads/download';
import { DownloadQueue } from './downloads/download-queue';
import { PathStore } from './store/path-store';
import { LocalStore } from './store/local-store';
import type {
  GameDataRow,
  LocalPath,
  LocalStep,
  LPStatusQueueRow,
  ScormTrackingRow,
} from './store/records';
import { TrackingStore } from './store/tracking-store';
import { Sender, type Step } from './sync/sender';

/**
 * What other parts of the system may ask of a phone by these names: a path with its steps, and to send what was
 * done without a network.
 */
@Injectable({ providedIn: 'root' })
export class OfflineLearningPathService extends BaseService {
  private readonly downloads = inject(DownloadQueue);
  private readonly paths = inject(PathStore);
  private readonly sender = inject(Sender);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  /** The page frame reports by calls of its own. */
  isFrame = false;
  private isSending = false;

  /** Says "LPStepdownloaded" when the download of a step has ended, well or not: read the path again. */
  readonly LPStepdownloadAnnounced$ = this.downloads.ended.pipe(
    filter(({ download }) => download.kind === 'step'),
    map(() => 'LPStepdownloaded'),
  );

  /** True once the step can be opened without a network. */
  downloadFileQueue(step: LocalStep): Promise<boolean> {
    return this.downloads.downloadFileQueue(stepDownload(step));
  }

  /** Keeps where the server says that the game of a course stands, for whatever plays it offline. */
  initGameData(courseId: Id): Promise<GameDataRow[]> {
    return this.sender.renewGame(courseId);
  }

  /** The path, renewed where there is a network. Undefined when there is none of that id. */
  sycronizationLPDetails(learningPathId: Id, assignmentId: Id = 0): Promise<LocalPath | undefined> {
    return this.paths.path(learningPathId, assignmentId);
  }

  /** Keeps how far a path is until there is a network. */
  async offileStoreLearningpathIDStatus(
    DomainID: Id,
    AssignmentID: Id,
    LearningPathID: Id,
    Percentage: number,
    Status: LPStatusQueueRow['Status'],
  ): Promise<'sucess'> {
    await this.paths.keepStatus({ DomainID, AssignmentID, LearningPathID, Percentage, Status });
    return 'sucess';
  }

  getScormData(): Promise<ScormTrackingRow[]> {
    return this.tracking.renew();
  }

  /** Sends all of the learner's paths. Never rejects; while that runs, a second call has nothing to do. */
  async postSyncronizingLPStepDetailswithserver(): Promise<'success' | 'no file to sync' | 'fail'> {
    if (this.isSending) return 'success';
    this.isSending = true;
    const steps: Step[] = ['scorm', 'steps', 'pathStatuses', 'games'];
    const outcome = await this.sender.send(steps, this.isFrame);
    this.isSending = false;
    return outcome.steps === 'failed' ? 'fail' : 'no file to sync';
  }

  /** The server's table of the learner's courses. Rejects when something has still to wait. */
  async synDataWithDatabseForScormData(): Promise<ScormTrackingRow[] | 'no data for sync'> {
    const { scorm } = await this.sender.send(['scorm']);
    if (scorm === 'failed') throw new Error('fail');
    return scorm === 'none' ? 'no data for sync' : this.store.read('scormTable.json');
  }
}
