import { inject, Injectable, type OnDestroy } from '@angular/core';
import { PendingResults } from '@/core/pending-results';
import { SharedKeys } from '@/wire/storage-keys';
import type { CourseRecord } from '../../course-record';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { windowFeatures } from './launch-rules';
import { PendingValues } from './pending-values';

const after = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

/** The window that a course runs in, watched from here until it is gone. */
@Injectable()
export class LaunchWindow implements OnDestroy {
  private readonly loader = inject(CourseLoader);
  private readonly results = inject(PendingResults);
  private readonly state = inject(CourseDetailsState);
  private readonly values = inject(PendingValues);
  private courseWindowRef: Window | null = null;
  private watch?: ReturnType<typeof setInterval>;
  private isClosing = false;

  /**
   * False when the browser has not let a window open. A page of somebody else (`isOutside`) can't
   * reach back to the app.
   */
  launchWin(address: string, course: CourseRecord, isOutside = false): boolean {
    localStorage.setItem(SharedKeys.shouldClose, 'no');
    this.stopWatch();
    const features = windowFeatures(course, screen);
    const opened = window.open(isOutside ? '' : address, 'Course', features);
    if (!opened) return false;
    if (isOutside) {
      opened.opener = null;
      opened.location.href = address;
    }
    opened.focus();
    this.courseWindowRef = opened;
    this.watch = setInterval(this.look, 1000);
    // The timers of a covered page are slow: these come at once.
    window.addEventListener('storage', this.look);
    window.addEventListener('focus', this.look);
    document.addEventListener('visibilitychange', this.look);
    return true;
  }

  private readonly look = (): void => {
    const asksToClose = localStorage.getItem(SharedKeys.shouldClose) === 'yes';
    if (asksToClose || this.courseWindowRef?.closed) void this.checkForPendingAPIs();
  };

  /** Closes the window, sees to it that all it reported is on the server, and shows the outcome. */
  async checkForPendingAPIs(): Promise<void> {
    if (this.isClosing) return;
    this.isClosing = true;
    this.stopWatch();
    this.state.showLPPopup_onReload = true;
    await this.values.processPendingAPIQue();
    await this.closeWindow();
    await Promise.race([this.results.send(), after(1000)]);
    this.isClosing = false;
    await this.resetAndReloadPage();
  }

  async resetAndReloadPage(): Promise<void> {
    localStorage.setItem(SharedKeys.shouldClose, 'no');
    await this.loader.getCourseDetails();
  }

  ngOnDestroy(): void {
    this.stopWatch();
  }

  private async closeWindow(): Promise<void> {
    const opened = this.courseWindowRef;
    this.courseWindowRef = null;
    if (opened && !opened.closed) opened.close();
    // A window counts as closed before its content has set its last values.
    await after(150);
  }

  private stopWatch(): void {
    clearInterval(this.watch);
    window.removeEventListener('storage', this.look);
    window.removeEventListener('focus', this.look);
    document.removeEventListener('visibilitychange', this.look);
  }
}
