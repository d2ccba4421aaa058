import type { LaunchData } from '@/wire/launch-data';
import { type Completion, dropResults, keepCompletion } from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import { secTOhhmmss } from '@/wire/times';
import { tellActivity } from '../shared/activity';
import type { Requests } from '../shared/requests';
import { completionPath } from '../shared/visit';

const firstPause = 5000;

/** How far a learner has got with a video or a recording, for the app and the server. */
export class MediaProgress {
  private startDate = Date.now();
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
    this.untold = this.completion();
    try {
      // The window may close before the server can take it: the app then sends it.
      keepCompletion(this.untold);
    } catch (error) {
      console.warn(error);
    }
    share('lesson_status', 'completed');
    share('CurrentSessionTime', 'null');
    for (let pause = firstPause; !(await this.tellCompletion()); pause *= 2) {
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
    return true;
  }

  /** The post outlives the window: a second one for a closing window might count twice. */
  private async tellCompletion(): Promise<boolean> {
    const completion = this.untold;
    if (!completion) return true;
    this.untold = undefined;
    try {
      await this.requests.post(completionPath, completion.ended, true);
    } catch (error) {
      console.warn(error);
      // An answer that can't be read says all the same that the server has taken it.
      if (!(error instanceof SyntaxError)) {
        this.untold = completion;
        return false;
      }
    }
    dropResults(completion);
    return true;
  }

  private completion(): Completion {
    return {
      userCode: this.launch.userCode,
      ended: {
        AssignmentID: this.launch.AssignmentID,
        DomainID: Number(this.launch.domain_id),
        CourseID: Number(this.launch.course_id),
        Status: 'COMPLETED',
        AccessedTime: this.getSessionTime(),
      },
    };
  }
}
