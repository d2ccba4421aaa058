import type { LaunchData } from '@/wire/launch-data';
import type { Completion } from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import { secTOhhmmss } from '@/wire/times';
import { wait } from '@/wire/wait';
import { storageOfApp } from '../shared/app-storage';
import { completion, tellCompletion } from '../shared/completion';
import type { Requests } from '../shared/requests';

const firstPause = 5000;

/** How far a learner has got with a video or a recording, for the app and the server. */
export class MediaProgress {
  private startedAt = performance.now();
  private pauseTime = 0;
  private pausedSince?: number;
  private oldStatus: string;
  /** That the content has ended, while nobody is telling the server. */
  private untold?: Completion;

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {
    this.oldStatus = launch.oldStatus;
    addEventListener('pagehide', () => void this.tellCompletion());
  }

  get isCompleted(): boolean {
    return /completed/i.test(this.oldStatus);
  }

  /** The content really plays from now on. */
  begin(): void {
    this.startedAt = performance.now();
  }

  pause(): void {
    this.resume();
    this.pausedSince = performance.now();
  }

  resume(): void {
    this.pauseTime += this.presentPause();
    this.pausedSince = undefined;
  }

  /** In whole seconds. */
  private presentPause(): number {
    return this.pausedSince ? Math.floor((performance.now() - this.pausedSince) / 1000) : 0;
  }

  getSessionTime(): string {
    const seconds = Math.round((performance.now() - this.startedAt) / 1000);
    return secTOhhmmss(Math.max(0, seconds - this.pauseTime - this.presentPause()));
  }

  savePlayheadPosition(seconds: number): void {
    // The app reads them once this window is gone.
    share('CurrentSessionTime', this.getSessionTime(), storageOfApp());
    share('TotalAccessTime', secTOhhmmss(seconds), storageOfApp());
  }

  /** Counts once for each window. Gives true once the server has it, false when it was known before. */
  async setCompletion(): Promise<boolean> {
    if (this.isCompleted) return false;
    this.oldStatus = 'completed';
    this.untold = completion(this.launch, this.getSessionTime());
    share('lesson_status', 'completed');
    share('CurrentSessionTime', 'null', storageOfApp());
    for (let pause = firstPause; !(await this.tellCompletion()); pause *= 2) {
      await wait(pause);
    }
    return true;
  }

  private async tellCompletion(): Promise<boolean> {
    const { untold } = this;
    if (!untold) return true;
    this.untold = undefined;
    const isTold = await tellCompletion(untold, this.requests);
    if (!isTold) this.untold = untold;
    return isTold;
  }
}
