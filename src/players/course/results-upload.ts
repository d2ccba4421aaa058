import { escapeHtml } from '@/wire/html-text';
import {
  carriesResult,
  type CourseResults,
  dropResults,
  isAccepted,
  isUsable,
  keepResults,
  waitingResults,
} from '@/wire/pending-results';
import { SharedKeys } from '@/wire/storage-keys';
import type { Diagnostics } from '../shared/diagnostics';
import type { Requests } from '../shared/requests';
import type { CourseRun } from './course-run';

const path = '/v2/Elearning/ScormKeyValues';
const interval = 2 * 60 * 1000;
/** How long a new visit waits for the results of earlier ones to arrive. */
const patience = 5000;

/** Brings a visit's values to the server, and keeps them in the browser until they are there. */
export class ResultsUpload {
  private saved?: CourseResults;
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

  saveUserKeyValuesInLocalStorage(): void {
    this.saved = this.run.results();
    try {
      keepResults(this.saved);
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
      answer = await this.requests.post(path, text);
    } catch {
      return this.sendFailed(text);
    }
    if (!isAccepted(answer)) return this.refused(results, text, answer);

    this.acceptedText = text;
    this.retryCount = 0;
    this.run.accept(results);
    dropResults(results);
    this.showAccepted();
  }

  /** Tells the app what the server knows now. */
  showAccepted(): void {
    localStorage.setItem(SharedKeys.lesson_status, String(this.run.lesson_status));
    localStorage.setItem(SharedKeys.lesson_score, String(this.run.lesson_score));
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
    this.run.assessmentAttempts = Math.max(0, this.run.assessmentAttempts - 1);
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

  /**
   * Sends what earlier visits of this learner left behind, and gives what the server could not take
   * in a few seconds.
   */
  async deliverEarlier(userCode: string, domainId: string): Promise<CourseResults[]> {
    const waiting = readWaiting().filter(
      (results) =>
        isUsable(results) && results.userCode === userCode && String(results.domainid) === domainId,
    );
    const left = new Set(waiting);
    const deliver = async () => {
      for (const results of waiting) {
        const answer = await this.requests.post(path, results);
        // The app brings refused results to support.
        left.delete(results);
        if (isAccepted(answer)) dropResults(results);
      }
    };
    const late = new Promise((resolve) => setTimeout(resolve, patience));
    if (waiting.length > 0) await Promise.race([deliver().catch(console.warn), late]);
    return [...left];
  }
}

function readWaiting(): CourseResults[] {
  try {
    return waitingResults();
  } catch {
    return [];
  }
}
