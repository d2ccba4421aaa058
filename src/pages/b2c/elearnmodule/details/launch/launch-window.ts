import { inject, Injectable, type OnDestroy } from '@angular/core';
import { CommonService } from '@/appservices';
import { PendingResults } from '@/core/learning/pending-results';
import { SharedKeys } from '@/wire/storage-keys';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { PendingValues } from './pending-values';
import { PhoneWindow } from './phone-window';
import { openWebWindow, type CourseWindow } from './web-window';

const after = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

/** The window that a course runs in, followed until all that it reported is on the server. */
@Injectable()
export class LaunchWindow implements OnDestroy {
  private readonly common = inject(CommonService);
  private readonly loader = inject(CourseLoader);
  private readonly phone = inject(PhoneWindow);
  private readonly results = inject(PendingResults);
  private readonly state = inject(CourseDetailsState);
  private readonly values = inject(PendingValues);
  private courseWindowRef: CourseWindow | null = null;
  private isPageLeft = false;

  /** False when the browser has not let a window open. */
  launchWin(address: string, course: CourseRecord, isOutside = false): boolean {
    localStorage.setItem(SharedKeys.shouldClose, 'no');
    // The browser has one window for courses, and the next course takes the place of the one in it.
    this.courseWindowRef?.leave();
    const ended = () => void this.checkForPendingAPIs();
    this.courseWindowRef = this.common.isMobile()
      ? this.phone.open(this.onSite(address), course, this.onSite(course.launchURL ?? ''), ended)
      : openWebWindow(address, course, isOutside, ended);
    return !!this.courseWindowRef;
  }

  /** Closes the window, brings what it left behind to the server, and shows the outcome. */
  async checkForPendingAPIs(): Promise<void> {
    const closing = this.courseWindowRef;
    // A window tells of its end twice when the app closes it.
    if (!closing) return;
    this.courseWindowRef = null;
    this.state.showLPPopup_onReload = true;
    await this.values.processPendingAPIQue();
    closing.close();
    // It counts as closed before its content has set its last values.
    await after(150);
    await this.bringResults();
  }

  /** The page waits for the results a second at most; what comes later is shown later. */
  async bringResults(): Promise<void> {
    this.state.hasUnsentResults.set(false);
    const sending = this.results.send();
    const isInTime = await Promise.race([sending.then(() => true), after(1000)]);
    if (!this.isPageLeft) await this.resetAndReloadPage();
    const undelivered = await sending;
    if (!isInTime && !this.isPageLeft) await this.loader.getCourseDetails();
    this.state.hasUnsentResults.set(undelivered.length > 0);
  }

  async resetAndReloadPage(): Promise<void> {
    localStorage.setItem(SharedKeys.shouldClose, 'no');
    await this.loader.getCourseDetails();
  }

  /** The learner may go on with the course while the app shows another page: the watch goes on too. */
  ngOnDestroy(): void {
    this.isPageLeft = true;
  }

  private readonly onSite = (path: string): string =>
    this.common.getProcessedUrl(this.state.domainUrl, path);
}
