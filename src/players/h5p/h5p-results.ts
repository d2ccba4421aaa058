import type { LaunchData } from '@/wire/launch-data';
import { type CourseStanding, hear } from '@/wire/course-standing';
import {
  type CourseResults,
  dropResults,
  isAccepted,
  isUsable,
  keepResults,
} from '@/wire/pending-results';
import { share } from '@/wire/storage-keys';
import { secTOhhmmss } from '@/wire/times';
import type { Requests } from '../shared/requests';
import {
  beginVisit,
  completionPath,
  courseStatus,
  resultsPath,
  type VisitStart,
} from '../shared/visit';

const loaded = Date.now();
const passMark = 80;

/** What the content tells about the learner, as far as it matters here. */
export interface XapiStatement {
  verb: { id: string };
  result?: { score?: { scaled?: number; raw?: number; max?: number } };
}

/** Brings to the server how the learner did, each time that the content has been completed. */
export class H5pResults {
  private start: Partial<VisitStart> = {};
  private oldStatus: string;
  private oldCourseStatus = '';
  private oldScore = 0;
  private assessmentAttempts = 0;
  /** The learner has passed, and the server has not confirmed it yet. */
  private hasNewPass = false;

  constructor(
    private readonly launch: LaunchData,
    private readonly requests: Requests,
  ) {
    this.oldStatus = launch.oldStatus;
  }

  async begin(): Promise<void> {
    try {
      const [start] = await beginVisit(this.launch, this.requests);
      this.start = start ?? {};
      this.oldCourseStatus = courseStatus(this.start.lesson_status);
      this.oldScore = Number(this.start.raw) || 0;
      this.assessmentAttempts = Number(this.start.assessmentAttempts) || 0;
    } catch (error) {
      console.warn('LMS Initialize failed.', error);
    }
  }

  take({ verb, result }: XapiStatement): void {
    if (!/completed/i.test(verb.id)) return;
    const { scaled, raw = NaN, max = NaN } = result?.score ?? {};
    const score = (scaled ?? raw / max) * 100;
    if (Number.isFinite(score)) this.saveScoreAndStatus(score, score >= passMark);
    else this.setCompletion();
  }

  private saveScoreAndStatus(score: number, isPassed: boolean): void {
    this.hasNewPass ||= isPassed;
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
    void this.send(results, { raw: this.start.raw });
  }

  /** What does not arrive now waits in the browser, as other courses' results do. */
  private async send(results: CourseResults, start: CourseStanding): Promise<void> {
    const kept = { ...results, heard: hear(this.launch.AssignmentID, start) };
    try {
      if (isUsable(kept)) keepResults(kept);
      if (!isAccepted(await this.requests.post(resultsPath, results, true))) return;
      this.hasNewPass = false;
      dropResults(kept);
    } catch (error) {
      console.warn(error);
    }
  }

  /** For content that gives no score. */
  private setCompletion(): void {
    if (/completed/i.test(this.oldStatus)) return;
    this.oldStatus = 'completed';
    share('lesson_status', 'completed');
    const record = {
      AssignmentID: this.launch.AssignmentID,
      DomainID: this.launch.domain_id,
      CourseID: this.launch.course_id,
      Status: 'COMPLETED',
      AccessedTime: secTOhhmmss(Math.round((Date.now() - loaded) / 1000)),
    };
    this.requests
      .post(completionPath, record, true)
      .then(() => console.log('H5P course marked as completed.'), console.warn);
  }
}
