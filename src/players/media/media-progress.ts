import type { LaunchData } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import { tellActivity } from '../shared/activity';
import type { Requests } from '../shared/requests';
import { secTOhhmmss } from '../shared/times';

const retryAfter = 5000;

/** How far a learner has got with a video or a recording, for the app and the server. */
export class MediaProgress {
  private startDate = Date.now();
  private pauseTime = 0;
  private pausedSince?: number;
  private oldStatus: string;
  /** Time spent when the content ended, while the server does not know of it. */
  private untold?: string;

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {
    this.oldStatus = launch.oldStatus;
    // The answer to a post that is still on its way would never be heard.
    addEventListener('pagehide', () => void this.tellCompletion());
  }

  get isCompleted(): boolean {
    return /completed/i.test(this.oldStatus);
  }

  /** The content really plays from now on. */
  begin(): void {
    this.startDate = Date.now();
  }

  pause(): void {
    this.resume();
    this.pausedSince = Date.now();
  }

  resume(): void {
    this.pauseTime += this.presentPause();
    this.pausedSince = undefined;
  }

  /** In whole seconds. */
  private presentPause(): number {
    return this.pausedSince ? Math.floor((Date.now() - this.pausedSince) / 1000) : 0;
  }

  getSessionTime(): string {
    const seconds = Math.round((Date.now() - this.startDate) / 1000);
    return secTOhhmmss(Math.max(0, seconds - this.pauseTime - this.presentPause()));
  }

  savePlayheadPosition(seconds: number): void {
    localStorage.setItem(SharedKeys.CurrentSessionTime, this.getSessionTime());
    localStorage.setItem(SharedKeys.TotalAccessTime, secTOhhmmss(seconds));
    tellActivity();
  }

  /** Counts once for each window. Resolves with true when the server knows of it now. */
  async setCompletion(): Promise<boolean> {
    if (this.isCompleted) return false;
    this.oldStatus = 'completed';
    this.untold = this.getSessionTime();
    localStorage.setItem(SharedKeys.lesson_status, 'completed');
    localStorage.setItem(SharedKeys.CurrentSessionTime, 'null');
    for (let tries = 1; tries <= 3; tries++) {
      if (await this.tellCompletion()) return true;
      await new Promise((resolve) => setTimeout(resolve, retryAfter));
    }
    return false;
  }

  private async tellCompletion(): Promise<boolean> {
    if (this.untold === undefined) return false;
    try {
      await this.requests.post('/v2/Elearning/Status', {
        AssignmentID: this.launch.AssignmentID,
        DomainID: Number(this.launch.domain_id),
        CourseID: Number(this.launch.course_id),
        Status: 'COMPLETED',
        AccessedTime: this.untold,
      });
      this.untold = undefined;
      return true;
    } catch (error) {
      console.warn(error);
      return false;
    }
  }
}
