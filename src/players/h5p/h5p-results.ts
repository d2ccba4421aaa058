import type { LaunchData } from '@/wire/launch-data';
import { alsoSent, hear, type Heard } from '@/wire/course-standing';
import { holdVisit } from '@/wire/open-visits';
import {
  type CourseResults,
  dropResults,
  isAccepted,
  isUsable,
  isWaiting,
  keepResults,
  type KeptResults,
} from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import { secTOhhmmss } from '@/wire/times';
import { wait } from '@/wire/wait';
import { completion, tellCompletion } from '../shared/completion';
import { NotSignedIn, type Requests } from '../shared/requests';
import { beginVisit, courseStatus, resultsPath, type VisitStart } from '../shared/visit';

const loaded = performance.now();
const passMark = 80;
/** How long one call may take: without an end, a lost answer would hold up all that follow. */
const patience = 20_000;
/** The longest rest before the server is tried again. */
const rest = 10_000;

/** What the content tells about the learner, as far as it matters here. */
export interface XapiStatement {
  verb: { id: string };
  result?: { score?: { scaled?: number; raw?: number; max?: number } };
}

/** Brings to the server how the learner did, each time that the content has been completed. */
export class H5pResults {
  private start?: VisitStart;
  /** Scores from before the visit has begun: without its ids the server takes none. */
  private readonly early: number[] = [];
  private oldStatus: string;
  private oldCourseStatus = '';
  private oldScore = 0;
  private assessmentAttempts = 0;
  /** The learner has passed, and the server has not confirmed it yet. */
  private hasNewPass = false;
  private heard: Heard = hear(0, {});
  private sending = Promise.resolve();

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {
    this.oldStatus = launch.oldStatus;
  }

  /** Tries until the server has told where the visit begins. False when it doesn't take the learner for signed in. */
  async begin(): Promise<boolean> {
    for (let time = 1000; !this.start; time = Math.min(2 * time, rest)) {
      try {
        const [start] = await beginVisit(this.launch, this.requests);
        if (!start || !isUsable(start)) throw new Error('The answer names no visit.');
        this.goOnFrom(start);
      } catch (error) {
        if (error instanceof NotSignedIn) return false;
        console.warn('LMS Initialize failed.', error);
        await wait(time);
      }
    }
    return true;
  }

  /** The learner has a score that would be lost with the page. */
  get hasEarly(): boolean {
    return this.early.length > 0;
  }

  private goOnFrom(start: VisitStart): void {
    this.start = start;
    this.heard = hear(this.launch.AssignmentID, start);
    this.oldCourseStatus = courseStatus(start.lesson_status);
    this.oldScore = Number(start.raw) || 0;
    this.assessmentAttempts = Number(start.assessmentAttempts) || 0;
    holdVisit({ ...start, userCode: this.launch.userCode });
    for (const score of this.early.splice(0)) this.saveScoreAndStatus(score);
  }

  take({ verb, result }: XapiStatement): void {
    if (!/completed/i.test(verb.id)) return;
    const { scaled, raw = NaN, max = NaN } = result?.score ?? {};
    const score = (scaled ?? raw / max) * 100;
    if (Number.isFinite(score)) this.saveScoreAndStatus(score);
    else this.setCompletion();
  }

  private saveScoreAndStatus(score: number): void {
    if (!this.start) {
      this.early.push(score);
      return;
    }
    this.hasNewPass ||= score >= passMark;
    if (score > this.oldScore) {
      this.oldScore = score;
      this.assessmentAttempts += 1;
    }
    const results: CourseResults = {
      domainid: this.launch.domain_id,
      userCode: this.launch.userCode,
      courseID: this.launch.course_id,
      communicationid: this.start.communicationid,
      userCourseDetailsID: this.start.userCourseDetailsID,
      score: this.oldScore,
      assessmentAttempts: this.assessmentAttempts,
      oldCourseStatus: this.oldCourseStatus,
      obj: {
        'cmi.core.score.raw': score,
        'cmi.core.lesson_status': this.hasNewPass ? 'passed' : 'failed',
      },
      interactionid: '',
    };
    this.keep(results);
  }

  /** What does not arrive now waits in the browser, as other courses' results do. */
  private keep(results: CourseResults): void {
    const kept = { ...results, heard: this.heard };
    this.heard = alsoSent(this.heard, results);
    try {
      keepResults(kept);
    } catch (error) {
      console.warn(error);
    }
    // One after the other: of two under way, the older one may land last.
    this.sending = this.sending.then(() => this.send(results, kept));
  }

  /** Tries until the server has answered, or a newer result has taken this one's place. */
  private async send(results: CourseResults, kept: KeptResults): Promise<void> {
    do {
      try {
        const sending = { outlivesPage: true, patience };
        if (!isAccepted(await this.requests.post(resultsPath, results, sending))) return;
        if (results.obj?.['cmi.core.lesson_status'] === 'passed') this.hasNewPass = false;
        dropResults(kept);
      } catch (error) {
        console.warn(error);
        await wait(rest);
      }
    } while (isWaiting(kept));
  }

  /** For content that gives no score. */
  private setCompletion(): void {
    if (/completed/i.test(this.oldStatus)) return;
    this.oldStatus = 'completed';
    share('lesson_status', 'completed');
    const time = secTOhhmmss(Math.round((performance.now() - loaded) / 1000));
    void tellCompletion(completion(this.launch, time), this.requests);
  }
}
