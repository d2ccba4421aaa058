import { inject, Injectable } from '@angular/core';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { utcDateTime } from '@/wire/times';
import { isSame } from '@/wire/answers';
import { courseDownload } from './downloads/download';
import { DownloadQueue } from './downloads/download-queue';
import { CourseStore } from './store/course-store';
import { LocalStore } from './store/local-store';
import { isUnsent } from './store/owner';
import type { CourseList, LocalCourse, ScormTrackingRow } from './store/records';
import { TrackingStore } from './store/tracking-store';
import { Sender, type Step } from './sync/sender';

/**
 * What other parts of the system may ask of a phone by these names: the learner's courses, and to send what was
 * done without a network. This client's own pages ask the stores and the sender themselves.
 */
@Injectable({ providedIn: 'root' })
export class OfflineElearnSharedDataService extends BaseService {
  private readonly courses = inject(CourseStore);
  private readonly downloads = inject(DownloadQueue);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly sender = inject(Sender);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  /** The page frame reports by calls of its own. */
  isFrame = false;
  private isSending = false;

  /** The learner's list, renewed where there is a network; also in `ElearnSharedDataService.data`. */
  async getfirttimeElearnData(): Promise<CourseList> {
    this.elearn.data = await this.courses.renewList();
    return this.elearn.data as CourseList;
  }

  /** True once the course can be taken without a network. */
  downloadFileQueue(course: LocalCourse): Promise<boolean> {
    return this.downloads.downloadFileQueue(courseDownload(course));
  }

  getScormData(): Promise<ScormTrackingRow[]> {
    return this.tracking.renew();
  }

  /** "show" when the course, or with "0" any course, has a run that the server lacks. */
  async checkNotSyncCourse(courseId: Id, accountId: Id): Promise<'show' | 'hide'> {
    const table = await this.store.read('scormTable.json');
    const isWaiting = table.some(
      (row) =>
        isUnsent(row) &&
        isSame(row.userID, accountId) &&
        (isSame(courseId, 0) || isSame(row.courseID, courseId)),
    );
    return isWaiting ? 'show' : 'hide';
  }

  getCurrentDateTime(): string {
    return utcDateTime();
  }

  /** Sends all of the learner's courses. While that runs, a second call has nothing to do. */
  async syncElearnLocalData(): Promise<'success'> {
    if (this.isSending) return 'success';
    this.isSending = true;
    await this.send('scorm');
    this.isSending = false;
    void this.sender.send(
      this.isFrame ? ['pathStatuses', 'courses', 'times'] : ['pathReport', 'courses'],
      this.isFrame,
    );
    return 'success';
  }

  /** The server's table of the learner's courses. Rejects when something has still to wait. */
  async synDataWithDatabseForScormData(): Promise<ScormTrackingRow[] | 'no data for sync'> {
    const outcome = await this.send('scorm');
    if (outcome === 'failed') throw new Error('fail');
    return outcome === 'none' ? 'no data for sync' : this.store.read('scormTable.json');
  }

  async synDataforSinglefile(): Promise<'no file to sync'> {
    if ((await this.send('courses')) === 'failed') throw new Error('fail');
    if (this.isFrame) void this.send('times');
    return 'no file to sync';
  }

  async synDataforLearningpath(): Promise<'success' | 'no data sysn'> {
    const outcome = await this.send('pathReport');
    if (outcome === 'failed') throw new Error('fail');
    return outcome === 'none' ? 'no data sysn' : 'success';
  }

  async synDataofTimeSpend(): Promise<'no file to sync'> {
    if ((await this.send('times')) === 'failed') throw new Error('fail');
    return 'no file to sync';
  }

  private async send(step: Step) {
    return (await this.sender.send([step], this.isFrame))[step];
  }
}
