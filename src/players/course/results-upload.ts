import { escapeHtml } from '@/wire/html-text';
import {
  carriesResult,
  type CourseResults,
  dropResults,
  isAccepted,
  keepResults,
} from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import type { Diagnostics } from '../shared/diagnostics';
import type { Requests } from '../shared/requests';
import { resultsPath } from '../shared/visit';
import type { CourseRun } from './course-run';

const interval = 2 * 60 * 1000;

/** Brings a visit's values to the server, and keeps them in the browser until they are there. */
export class ResultsUpload {
  private saved?: CourseResults;
  /** What the browser holds of this visit: older than `saved` when its store is full. */
  private kept?: CourseResults;
  private acceptedText = '';
  private lastWords = '';
  private retryCount = 0;
  private timer?: ReturnType<typeof setInterval>;
  private isFinished = false;

  constructor(
    private readonly run: CourseRun,
    private readonly requests: Requests,
    private readonly diagnostics: Diagnostics,
  ) {}

  /** Goes on from earlier visits to the course that the server does not know of yet. */
  resume(left: CourseResults[]): void {
    if (left.length === 0) return;
    for (const results of left) this.run.resume(results);
    this.saveUserKeyValuesInLocalStorage(left);
    this.sendAnew();
    this.startTimer();
  }

  /**
   * Sends what is new while the window closes. What the server has is not kept again: sent once more
   * at the next visit, it would undo what the learner did elsewhere in between.
   */
  leave(): void {
    if (JSON.stringify(this.run.results()) === this.acceptedText) return;
    this.saveUserKeyValuesInLocalStorage();
    this.sendAnew();
  }

  saveUserKeyValuesInLocalStorage(continued: CourseResults[] = []): void {
    this.saved = this.run.results();
    try {
      keepResults(this.saved, continued);
      this.kept = this.saved;
    } catch (error) {
      // A full store must not stop the course: the upload does not need it.
      console.warn(error);
    }
  }

  sendAnew(): void {
    this.retryCount = 0;
    void this.sendUserKeyValues();
  }

  async sendUserKeyValues(): Promise<void> {
    const results = this.saved;
    const text = JSON.stringify(results);
    if (!results || text === this.acceptedText) return;
    if (this.requests.isLeaving) {
      // Nobody hears the answers to a closing page, so each text goes once.
      if (text === this.lastWords) return;
      this.lastWords = text;
    }

    let answer: unknown;
    try {
      answer = await this.requests.post(resultsPath, text);
    } catch {
      return this.sendFailed(text);
    }
    if (!isAccepted(answer)) return this.refused(results, text, answer);

    this.acceptedText = text;
    this.retryCount = 0;
    this.run.accept(results);
    if (this.kept && text === JSON.stringify(this.saved)) dropResults(this.kept);
    this.showAccepted();
  }

  /** Tells the app what the server knows now. */
  showAccepted(): void {
    share('lesson_status', String(this.run.lesson_status));
    share('lesson_score', String(this.run.lesson_score));
  }

  private refused(results: CourseResults, text: string, answer: unknown): Promise<void> | void {
    if (!carriesResult(results)) return;
    this.retryCount += 1;
    if (this.retryCount <= 5) return this.sendUserKeyValues();
    this.retryCount = 0;
    this.diagnostics.sendLogAsEmail(
      'ScormKeyValues',
      `APIAdapter sent <b>${escapeHtml(String(answer))}</b> response after 5 attempts.<br>` +
        `<u>Data:</u> ${escapeHtml(text)}`,
    );
  }

  private sendFailed(text: string): Promise<void> | void {
    this.retryCount += 1;
    if (this.retryCount <= 10) return this.sendUserKeyValues();
    this.retryCount = 0;
    this.diagnostics.sendLog(text);
  }

  /** Uploads from time to time, from the first stored value until the course has finished. */
  startTimer(): void {
    if (this.isFinished) return;
    this.timer ??= setInterval(() => void this.sendUserKeyValues(), interval);
  }

  finish(): void {
    this.isFinished = true;
    clearInterval(this.timer);
  }
}
