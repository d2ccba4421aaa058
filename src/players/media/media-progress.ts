import type { LaunchData } from '@/wire/launch-data';
import { share } from '@/wire/storage-keys';
import { secTOhhmmss } from '@/wire/times';
import { tellActivity } from '../shared/activity';
import type { Requests } from '../shared/requests';

const firstPause = 5000;

/** How far a learner has got with a video or a recording, for the app and the server. */
export class MediaProgress {
  private startDate = Date.now();
  private pauseTime = 0;
  private pausedSince?: number;
  private oldStatus: string;
  /** Time spent when the content ended, while nobody has told the server or is telling it. */
  private untold?: string;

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
    share('CurrentSessionTime', this.getSessionTime());
    share('TotalAccessTime', secTOhhmmss(seconds));
    tellActivity();
  }

  /** Counts once for each window. Gives true once the server has it, false when it was known before. */
  async setCompletion(): Promise<boolean> {
    if (this.isCompleted) return false;
    this.oldStatus = 'completed';
    this.untold = this.getSessionTime();
    share('lesson_status', 'completed');
    share('CurrentSessionTime', 'null');
    for (let pause = firstPause; !(await this.tellCompletion()); pause *= 2) {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
    return true;
  }

  /** The post outlives the window: a second one for a closing window might count twice. */
  private async tellCompletion(): Promise<boolean> {
    const time = this.untold;
    if (time === undefined) return true;
    this.untold = undefined;
    const record = {
      AssignmentID: this.launch.AssignmentID,
      DomainID: Number(this.launch.domain_id),
      CourseID: Number(this.launch.course_id),
      Status: 'COMPLETED',
      AccessedTime: time,
    };
    try {
      await this.requests.post('/v2/Elearning/Status', record, true);
      return true;
    } catch (error) {
      console.warn(error);
      // The server has taken it, whatever it says.
      if (error instanceof SyntaxError) return true;
      this.untold = time;
      return false;
    }
  }
}
