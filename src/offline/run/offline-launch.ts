import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AppSessionObject, CommonService, ModalService } from '@/appservices';
import { type Id, isSame } from '@/core/learning/courses/course-record';
import { msToHMS } from '@/core/learning/launch/launch-rules';
import { Device } from '@/device/device';
import { courseType, isInteractive } from '@/wire/launch-data';
import { LocalStore } from '../store/local-store';
import type { LocalCourse } from '../store/records';
import type { OfflineRunComponent } from './offline-run.component';

/** What a course page does with a launch. */
export interface CoursePage {
  /** Where interactive courses play. */
  player: OfflineRunComponent;
  /** When it was opened, as the server takes it. */
  p_LastAccessedDate: string;
  /** Tells the server that the course is done; rejects when it could not. */
  setCompletion: () => Promise<unknown>;
  /** Shows how the course stands now. */
  reload: () => void;
}

/** Opens downloaded courses. All but interactive ones count as done with that. */
@Injectable({ providedIn: 'root' })
export class OfflineLaunch {
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly translate = inject(TranslateService);

  async OfflinelaunchCourse(courseId: Id, page: CoursePage): Promise<void> {
    const { courses } = await this.store.read('courseList.json');
    const course = courses.find((one) => this.isOwn(courseId, one) && one.IsDownloaded === '1');
    if (!course || !(await this.device.files.kindOf(course.newUpdatedPath).catch(() => null))) {
      await this.forget(courseId);
      this.tell('DOWNLOAD_GONE');
      page.reload();
      return;
    }
    if (isInteractive(course.type)) {
      await page.player.initOffline({
        host: 'course page',
        id: courseId,
        name: course.name,
        folder: course.newUpdatedPath,
        startFile: course.courseStartFile ?? '',
        orientation: course.CourseOrientations,
      });
      return;
    }
    await this.complete(course, page);
    page.reload();
    await this.open(course.type, course.newUpdatedPath, page.reload);
  }

  /** Opens a downloaded file, sound or film. `closed` comes when the learner leaves a sound or a film. */
  async open(type: string, path: string, closed: () => void): Promise<void> {
    const kind = courseType(type);
    if (kind === 'SINGLEFILECOURSE') {
      const mimeType = this.common.getMIMEtype(path.split('.').at(-1)!) ?? '';
      await this.device.files.openWith(path, mimeType).catch((error: unknown) => {
        console.warn(error);
        this.tell('FILE_NOT_OPENED');
      });
    } else if (['AUDIOCOURSE', 'VIDEOCOURSE'].includes(kind)) {
      const url = path.replace(/[%&+=#]/g, encodeURIComponent);
      const address = `assets/LaunchMedia/Launch.html?_coursetype=${kind}&_url=${url}`;
      this.device.windows.openInApp(address).exit.subscribe(closed);
    }
  }

  /** What the server can't hear of now waits on the phone. */
  private async complete(course: LocalCourse, page: CoursePage): Promise<void> {
    if (this.common.isOnLine()) {
      try {
        await page.setCompletion();
        return;
      } catch (error) {
        console.warn(error);
      }
    }
    const done = {
      lastAccessedDate: page.p_LastAccessedDate,
      TotalAccessTime: msToHMS((Number(course.Course_Time) || 0) * 60_000),
      courseStatus: 'Completed',
      IsSyn: '0',
      updatedPersentage: true,
    } as const;
    await this.change(course.id, done).catch(() => this.tell('RESULT_NOT_STORED'));
  }

  /** The content is gone, so it can be downloaded again. */
  private async forget(courseId: Id): Promise<void> {
    await this.change(courseId, { IsDownloaded: '0', newUpdatedPath: '' }).catch(console.warn);
  }

  /** Changes the learner's course, in each of its topics. */
  private change(courseId: Id, values: Partial<LocalCourse>): Promise<unknown> {
    return this.store.change('courseList.json', (list) => ({
      ...list,
      courses: list.courses.map((one) => (this.isOwn(courseId, one) ? { ...one, ...values } : one)),
    }));
  }

  private isOwn(courseId: Id, { id, Ref_UserId, Ref_Domain_ID }: LocalCourse): boolean {
    const { userId, domainId } = this.session;
    return isSame(id, courseId) && isSame(Ref_UserId, userId) && isSame(Ref_Domain_ID, domainId);
  }

  private tell(key: string): void {
    this.modal.error(this.translate.instant(key));
  }
}
