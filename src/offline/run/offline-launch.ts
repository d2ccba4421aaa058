import { inject, Injectable } from '@angular/core';
import { AppSessionObject, CommonService, ModalService } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { plannedTime } from '@/core/learning/launch/launch-rules';
import { Device } from '@/device/device';
import { courseType, isInteractive } from '@/wire/launch-data';
import { localDateTime } from '@/wire/times';
import { isSame } from '@/wire/answers';
import { DownloadQueue } from '../downloads/download-queue';
import { inTime } from '../in-time';
import { CourseStore } from '../store/course-store';
import { knownCourses } from '../store/known-courses';
import { eachStep, isCourse, LocalStore } from '../store/local-store';
import { isOf } from '../store/owner';
import type { LocalStep } from '../store/records';
import type { ScormLaunch } from './offline-run';
import type { OfflineRunComponent } from './offline-run.component';
import { type RunHost, runHosts } from './run-hosts';
import { RunResults } from './run-results';

/** What a page does with a launch. */
export interface LaunchingPage {
  /** Where interactive courses play. */
  player: OfflineRunComponent;
  /** Tells the server that the course is done; rejects when it could not. */
  setCompletion: () => Promise<unknown>;
  /** Shows how the course stands now. */
  reload: () => void;
}

/** What has been downloaded, and how its row changes. */
interface Download extends ScormLaunch {
  type: string;
  done: () => Promise<unknown>;
}

const isDone = (work: Promise<unknown>): Promise<boolean> =>
  work.then(
    () => true,
    (error: unknown) => {
      console.warn(error);
      return false;
    },
  );

/** Opens what has been downloaded. All but interactive courses count as done with that. */
@Injectable({ providedIn: 'root' })
export class OfflineLaunch {
  private readonly common = inject(CommonService);
  private readonly courses = inject(CourseStore);
  private readonly device = inject(Device);
  private readonly downloads = inject(DownloadQueue);
  private readonly modal = inject(ModalService);
  private readonly results = inject(RunResults);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);

  /** `p_LastAccessedDate`: when the page was opened, as the server takes it. */
  async OfflinelaunchCourse(
    courseId: Id,
    page: LaunchingPage & { p_LastAccessedDate: string },
  ): Promise<void> {
    const { courses } = await this.courses.list();
    const course = courses.find((one) => isSame(one.id, courseId) && one.newUpdatedPath);
    await this.launch(page, {
      host: 'course page',
      id: courseId,
      name: course?.name ?? '',
      type: course?.type ?? '',
      folder: course?.newUpdatedPath ?? '',
      startFile: course?.courseStartFile ?? '',
      orientation: course?.CourseOrientations,
      done: () => this.courses.setDone(courseId, page.p_LastAccessedDate),
    });
  }

  /** A course step of a learning path; `learningPathId` is the path that holds it. */
  async OfflinelaunchStep(
    host: 'path player' | 'older path player',
    { ModuleID, learningPathId }: { ModuleID: Id; learningPathId: Id },
    page: LaunchingPage,
  ): Promise<void> {
    const isOwner = isOf(this.session);
    const isIt = (step: LocalStep) =>
      isCourse(step, ModuleID) && isSame(step.Ref_LearningPath_ID, learningPathId) && isOwner(step);
    const change = (values: Partial<LocalStep>) =>
      this.store.change(
        'LPWithCourseDetails.json',
        eachStep((one) => (isIt(one) ? { ...one, ...values } : one)),
      );
    const known = await knownCourses(this.store, this.session);
    const step = (await this.store.read('LPWithCourseDetails.json'))
      .flatMap(({ StepDetails }) => StepDetails.filter(isIt).map(known.step))
      .find(({ newUpdatedPath }) => newUpdatedPath);
    const time = plannedTime(step?.['ModuleDuration']);
    const now = new Date().toLocaleString().replaceAll(',', '');
    await this.launch(page, {
      host,
      id: ModuleID,
      name: step?.ModuleName ?? '',
      type: step?.ModuleType ?? '',
      folder: step?.newUpdatedPath ?? '',
      startFile: String(step?.['ModuleStartFile'] ?? ''),
      orientation: step?.['ModuleOrientations'] as string | undefined,
      assignmentId: step?.AssignmentID,
      learningPathId,
      done: () =>
        change({
          // The server hears of the opening first.
          ...(host === 'path player' && { Status: 'InProgress', AccessedTime: now }),
          pdfLessonLocation: step?.pdfLessonLocation || '1',
          lastAccessedDate: now,
          LastAccessedDate: localDateTime(),
          TotalAccessTime: time,
          CurrentSessionTime: time,
          ModuleStatus: 'Completed',
          IsSyn: '0',
        }),
    });
  }

  private async launch(page: LaunchingPage, download: Download): Promise<void> {
    const { folder, type } = download;
    const isThere = folder && (await this.device.files.kindOf(folder).catch(() => null));
    if (!isThere) {
      if (folder) await this.downloads.forget(folder).catch(console.warn);
      this.modal.error('DOWNLOAD_GONE');
      page.reload();
    } else if (isInteractive(type)) {
      await page.player.initOffline(download);
    } else {
      await this.complete(page, download);
      page.reload();
      const letGo = this.downloads.hold(folder);
      await this.open(download);
      letGo();
      page.reload();
    }
  }

  /** What the server can't hear of now waits on the phone, or with a full one in this app. */
  private async complete(page: LaunchingPage, download: Download): Promise<void> {
    const { owner } = this.session;
    const isKept = await this.results.try(async () => {
      // Somebody else's result it must not become.
      if (owner !== this.session.owner) return false;
      // Who has taken it along needs no server to open it.
      const isTold = this.common.isOnLine() && (await isDone(inTime(page.setCompletion(), 2000)));
      return isTold || isDone(download.done());
    });
    if (!isKept) this.modal.error('RESULT_NOT_STORED');
  }

  /** Resolves when the learner has left a sound or a film; a document opens in an app of its own. */
  private async open({ type, folder: path, host, orientation }: Download): Promise<void> {
    const { files, windows } = this.device;
    const kind = courseType(type);
    try {
      if (kind === 'SINGLEFILECOURSE') {
        await files.openWith(path, this.common.getMIMEtype(path.split('.').at(-1)!) ?? '');
      } else if (kind === 'AUDIOCOURSE' || kind === 'VIDEOCOURSE') {
        const { playsOnPage }: RunHost = runHosts[host];
        if (!playsOnPage) {
          await windows.playMedia(path, {
            kind: kind === 'AUDIOCOURSE' ? 'audio' : 'video',
            background: '#FFFFFF',
            orientation: /^landscape$/i.test(orientation ?? '') ? 'landscape' : 'portrait',
          });
          return;
        }
        const url = path.replace(/[%&+=#]/g, encodeURIComponent);
        const address = `assets/LaunchMedia/Launch.html?_coursetype=${kind}&_url=${url}`;
        const media = windows.openInApp(address);
        await new Promise<void>((closed) => media.exit.subscribe(() => closed()));
      }
    } catch (error) {
      console.warn(error);
      this.modal.error('FILE_NOT_OPENED');
    }
  }
}
