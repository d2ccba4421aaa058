import {
  alsoSent,
  type CourseStanding,
  hear,
  type Heard,
  isElsewhere,
  stillNews,
} from '@/wire/course-standing';
import { escapeHtml } from '@/wire/html-text';
import {
  carriesResult,
  type CourseResults,
  dropResults,
  isAccepted,
  keepResults,
  type KeptResults,
} from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import { wait } from '@/wire/wait';
import type { Diagnostics } from '../shared/diagnostics';
import type { Requests } from '../shared/requests';
import { resultsPath } from '../shared/visit';
import type { CourseRun } from './course-run';

const interval = 2 * 60 * 1000;
/** How long one question or upload may take. Without an end, a lost answer would hold up all that follow. */
const patience = 20_000;
/** How long a finished course waits for the server's last answer. */
const lastPatience = 5000;
/** How long after the learner's last move nobody asks whether they have gone on elsewhere. */
const trust = 2 * 60 * 1000;
/** How soon a question without an answer is asked again. Each further time takes twice as long. */
const soon = 1000;

/** What may leave although nobody knows where the course stands: it takes no place of the learner's back. */
function resultOf({ obj, ...results }: CourseResults): CourseResults {
  const isResult = ([element]: [string, unknown]) =>
    /^cmi\.core\.(lesson_status$|score\.)/.test(element);
  return { ...results, obj: Object.fromEntries(Object.entries(obj ?? {}).filter(isResult)) };
}

const isEmpty = ({ obj }: CourseResults): boolean => Object.keys(obj ?? {}).length === 0;

/** What a window that stays open must know of what happens elsewhere. */
export interface Elsewhere {
  /** Where the course stands now. Fails when the server doesn't tell. */
  standing: () => Promise<CourseStanding>;
  /** The learner has gone on elsewhere. Settles if they want to go on here all the same. */
  choose: () => Promise<void>;
  /** The app finds what this window leaves in the browser, and asks where the course stands before it sends that. */
  hasApp: boolean;
}

/** Brings a visit's values to the server, and keeps them in the browser until they are there. */
export class ResultsUpload {
  private saved?: CourseResults;
  /** What the browser holds of this visit: older than `saved` when its store is full. */
  private kept?: KeptResults;
  private heard: Heard = hear(0, {});
  private lastWords = '';
  /** What the present task of the course has brought, and is done once at its end. */
  private due?: 'save' | 'send';
  private isAsked = false;
  private underWay?: Promise<void>;
  private timer?: ReturnType<typeof setInterval>;
  /** The course has nothing more to tell, unless another part of it begins. */
  isFinished = false;
  /** When the learner was last here, and the server had said where the course stands. */
  private sureAt = Date.now();
  private asked?: Promise<void>;
  private askingAgain?: ReturnType<typeof setTimeout>;
  private pause = soon;
  /** The learner has still to say whether what is done here counts. */
  private isBehind = false;

  constructor(
    private readonly run: CourseRun,
    private readonly requests: Requests,
    private readonly diagnostics: Diagnostics,
    private readonly elsewhere: Elsewhere,
  ) {}

  /** The server has told where the visit begins. */
  begin(assignment: number, start: CourseStanding): void {
    this.heard = hear(assignment, start);
    this.sureAt = Date.now();
    this.showAccepted();
  }

  /** The learner does something here: after a pause they may have come back from elsewhere. */
  seen(): void {
    if (this.isSure()) this.sureAt = Date.now();
    else if (!this.askingAgain) void this.look();
  }

  /** Another window goes on with the course. */
  doubt(): void {
    this.sureAt = 0;
  }

  private isSure(): boolean {
    return Date.now() - this.sureAt < trust;
  }

  /** Settles once the server has said where the course stands, and the learner where they go on, or it doesn't say. */
  private look(): Promise<void> {
    return (this.asked ??= this.ask().finally(() => (this.asked = undefined)));
  }

  private async ask(): Promise<void> {
    clearTimeout(this.askingAgain);
    this.askingAgain = undefined;
    const standing = this.elsewhere.standing().catch(console.warn);
    const now = await Promise.race([standing, wait(patience)]);
    if (this.requests.isLeaving) return;
    if (!now) return this.askAgain();
    this.pause = soon;
    if (isElsewhere(this.heard, now)) {
      this.isBehind = true;
      await this.elsewhere.choose();
      this.isBehind = false;
      this.heard = hear(this.heard.AssignmentID, now);
      this.run.takeOver(now);
      this.saveUserKeyValuesInLocalStorage();
    }
    this.sureAt = Date.now();
  }

  /** What waits for the answer goes out with it. */
  private askAgain(): void {
    this.askingAgain = setTimeout(() => void this.look().then(() => this.sendAnew()), this.pause);
    this.pause = Math.min(2 * this.pause, interval);
  }

  /** Goes on from earlier visits to the course that the server does not know of yet. */
  resume(left: KeptResults[], start: CourseStanding): void {
    if (left.length === 0) return;
    for (const results of left) this.run.resume(stillNews(results, start));
    this.saveUserKeyValuesInLocalStorage(left);
    this.sendAnew();
    this.startTimer();
  }

  /**
   * The course has set a value. A test may report hundreds at once: they are stored, and with `atOnce`
   * sent, when its task ends.
   */
  changed(atOnce: boolean): void {
    const isWaiting = this.due !== undefined;
    if (atOnce || !this.due) this.due = atOnce ? 'send' : 'save';
    if (!isWaiting) queueMicrotask(() => this.settle());
  }

  private settle(): void {
    const { due } = this;
    if (due) this.saveUserKeyValuesInLocalStorage();
    if (due === 'send') this.sendAnew();
  }

  /** Sends what is new while the window closes. */
  leave(): void {
    this.saveUserKeyValuesInLocalStorage();
    this.sendAnew();
  }

  /** What the server has is not kept: the next visit would have to ask what became of it. */
  saveUserKeyValuesInLocalStorage(continued: KeptResults[] = []): void {
    this.due = undefined;
    this.saved = this.run.results();
    if (isEmpty(this.saved)) {
      if (this.kept) dropResults(this.kept);
      return;
    }
    const kept = { ...this.saved, heard: this.heard };
    try {
      keepResults(kept, continued);
      this.kept = kept;
    } catch (error) {
      // A full store must not stop the course: the upload does not need it.
      console.warn(error);
    }
  }

  sendAnew(): void {
    void this.sendUserKeyValues();
  }

  /**
   * Settles once the server has the newest values, or has had its chances. One upload goes at a time: of
   * two under way, the older one may land last.
   */
  sendUserKeyValues(): Promise<void> {
    if (this.due) this.saveUserKeyValuesInLocalStorage();
    if (this.requests.isLeaving) return this.sendLastWords();
    this.isAsked = true;
    return (this.underWay ??= this.upload().finally(() => (this.underWay = undefined)));
  }

  private async upload(): Promise<void> {
    while (this.isAsked) {
      this.isAsked = false;
      await this.bring();
    }
  }

  /** What the server lacks and may have now. */
  private ready(): CourseResults | undefined {
    const results = this.saved && (this.isSure() ? this.saved : resultOf(this.saved));
    return results && !isEmpty(results) ? results : undefined;
  }

  /** Nobody waits for the answers to a closing page, so each text goes once. */
  private async sendLastWords(): Promise<void> {
    const results = this.ready();
    const text = JSON.stringify(results);
    if (!results || text === this.lastWords) return;
    if (this.isBehind || (this.elsewhere.hasApp && !this.isSure())) return;
    this.lastWords = text;
    const isTaken = await this.requests
      .post(resultsPath, text)
      .then(isAccepted)
      .catch(() => false);
    if (isTaken) this.accepted(results);
  }

  /** Tries until the server has taken the newest values, has refused them 6 times or failed 11 times. */
  private async bring(): Promise<void> {
    let [refusals, failures] = [0, 0];
    while (this.saved && !isEmpty(this.saved)) {
      if (!this.isSure() && !this.askingAgain) await this.look();
      const results = this.ready();
      if (!results || this.requests.isLeaving) return;
      const text = JSON.stringify(results);
      this.heard = alsoSent(this.heard, results);
      let answer: unknown;
      try {
        answer = await this.requests.post(resultsPath, text, { outlivesPage: false, patience });
        if (isAccepted(answer)) return this.accepted(results);
      } catch {
        failures += 1;
        if (failures <= 10) continue;
        return this.diagnostics.sendLog(text);
      }
      if (!carriesResult(results)) return;
      refusals += 1;
      if (refusals > 5) return this.reportRefusal(text, answer);
    }
  }

  private accepted(results: CourseResults): void {
    this.run.accept(results);
    this.showAccepted();
    // Values of a task that still runs are saved at its end.
    if (!this.due) this.saveUserKeyValuesInLocalStorage();
  }

  /** Tells the app what the server knows now. */
  showAccepted(): void {
    share('lesson_status', String(this.run.lesson_status));
    share('lesson_score', String(this.run.lesson_score));
  }

  private reportRefusal(text: string, answer: unknown): void {
    this.diagnostics.sendLogAsEmail(
      'ScormKeyValues',
      `APIAdapter sent <b>${escapeHtml(String(answer))}</b> response after 5 attempts.<br>` +
        `<u>Data:</u> ${escapeHtml(text)}`,
    );
  }

  /** Uploads from time to time, from the first stored value until the course has finished. */
  startTimer(): void {
    if (this.isFinished) return;
    this.timer ??= setInterval(() => this.sendAnew(), interval);
  }

  /** Settles once the server has answered the last upload, or doesn't in a few seconds. */
  async finish(): Promise<void> {
    this.isFinished = true;
    clearInterval(this.timer);
    this.timer = undefined;
    await Promise.race([this.sendUserKeyValues(), wait(lastPatience)]);
  }
}
