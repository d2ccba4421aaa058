import { Injectable, inject } from '@angular/core';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { askStanding } from '@/wire/course-standing';
import { closedByNow, closedRecords, isVisiting } from '@/wire/open-visits';
import {
  carriesResult,
  type Completion,
  type Courier,
  type CourseResults,
  dropResults,
  isCompletion,
  isUsable,
  keepCompletion,
  keepLeft,
  type KeptResults,
  sendWaiting,
  subjectOf,
  type Undelivered,
  type Waiting,
  waitingRecords,
} from '@/wire/pending-results';
import * as StoredKeys from '../session/stored-keys';
import { answerOf } from '../server/answer-of';
import { Turns } from '../files/turns';
import { ApiService, isRefusal } from '../server/api-service';
import { elearn } from '../server/tables/api-constant';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { forgetLastCourse, takeLeft } from './last-course';
import { StepNews } from './paths/step-news';
import { PendingResultsMail } from './pending-results-mail';

const completionPath = 'v2/Elearning/Status';

/** Brings to the server the course results that a closed launch page could not deliver. */
@Injectable({ providedIn: 'root' })
export class PendingResults {
  private readonly api = inject(ApiService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly mail = inject(PendingResultsMail);
  private readonly news = inject(StepNews);
  private readonly session = inject(AppSessionObject);
  private running?: Promise<void>;
  private readonly turns = new Turns();

  constructor() {
    // A phone's app was closed together with the window of a course.
    keepLeft(takeLeft());
  }

  /**
   * Keeps that the learner is done with content that has no player to say so, until `tell` has told the
   * server. Then its learning paths hear of it, also when the learner leaves before that.
   */
  async complete(
    done: Pick<
      Completion['ended'],
      'AssignmentID' | 'CourseID' | 'AccessedTime' | 'LessonLocation'
    >,
    tell: () => Promise<boolean>,
    paths?: readonly string[],
  ): Promise<boolean> {
    const step = { kind: 'ELEARNING', id: done.CourseID, paths } as const;
    this.news.keep(step);
    const completion: Completion = {
      userCode: this.session.text(enAppSession.UserCode),
      ended: {
        ...done,
        DomainID: Number(this.session.domainId),
        Status: 'COMPLETED',
      },
    };
    keepCompletion(completion);
    const isTold = await tell();
    if (!isTold) return false;
    dropResults(completion);
    void this.news.tell(step);
    return true;
  }

  /** Sends all that waits once, and gives what the server did not take. */
  send(): Promise<Undelivered[]> {
    return this.pass(closedByNow);
  }

  /** A course whose window is gone has left something of the learner's. */
  async hasLeft(): Promise<boolean> {
    return (await closedRecords(() => this.ownRecords())).length > 0;
  }

  /**
   * One pass follows the other: two at once would send everything twice, and ask twice where all courses
   * stand, which the server only tells in one long table.
   */
  private pass(closed: typeof closedByNow): Promise<Undelivered[]> {
    return this.turns.take(async () =>
      sendWaiting(await closed(() => this.ownRecords()), this.courier()),
    );
  }

  /**
   * Sends what waits until the server has it, or has refused it 6 times, or has failed 11 times.
   * Support then gets it by mail: refused results leave the device with that, any other stay and
   * are tried once at each further call.
   */
  deliver(): Promise<void> {
    this.running ??= this.retry()
      .then(() => this.tellPaths())
      .finally(() => (this.running = undefined));
    return this.running;
  }

  /** A course that is still open may bring more, and no page of the app may follow its window any more. */
  private async tellPaths(): Promise<void> {
    if (!(await isVisiting(this.session.text(enAppSession.UserCode)))) await this.news.deliver();
  }

  /**
   * Somebody else's results wait for their owner, who may have the same user code in another organisation;
   * those that nobody can use go.
   */
  private ownRecords(): Waiting[] {
    const userCode = this.session.text(enAppSession.UserCode);
    const domainID = this.session.domainId;
    return waitingRecords().filter((one) => {
      const canBeUsed = isCompletion(one) || isUsable(one);
      if (!canBeUsed) dropResults(one);
      return canBeUsed && one.userCode === userCode && subjectOf(one).domain === domainID;
    });
  }

  /** Signs for whoever is signed in now, also when somebody else is by the time that something leaves. */
  private courier(): Courier {
    const { api } = this;
    const signer = api.signer();
    return {
      results: (results) => answerOf(api.postAs(signer, elearn.UserKeyValues, results)),
      completion: (ended) => answerOf(api.postAs(signer, completionPath, ended)),
      standing: ({ courseID }, assignment) =>
        askStanding(
          (path) => answerOf(api.getAs(signer, path)),
          signer.domainId,
          courseID,
          assignment,
        ),
    };
  }

  private async retry(): Promise<void> {
    for (let tries = 1; ; tries++) {
      const { owner } = this.session;
      const undelivered = await this.pass(closedRecords);
      // What is left waits for its owner, and the next learner may have something, too.
      if (owner !== this.session.owner) return this.retry();
      // The end of a film is told anew at each page; it needs nobody's help.
      const left = undelivered
        .filter((one): one is Undelivered<KeptResults> => !isCompletion(one.results))
        .find(({ results, isRefused }) => !isRefused || carriesResult(results));
      if (!left) return;
      const { results, isRefused, reason } = left;
      // A new password or a wrong clock: no try gets better before that is mended.
      if (isRefusal(reason)) return;
      if (!isRefused && this.mail.isSent(results)) return;
      if (tries < (isRefused ? 6 : 11)) continue;
      return isRefused ? this.giveUp(results, reason) : this.report(results, reason);
    }
  }

  private async giveUp(results: CourseResults, answer: unknown): Promise<void> {
    const reason = `Theme - UserKeyValues API sent ${String(answer)} response`;
    if (!(await this.mail.send(results, reason))) return;
    dropResults(results);
    forgetLastCourse();
  }

  private async report(results: CourseResults, error: unknown): Promise<void> {
    const place = `checkForPendingAPIs - Error saving SCORM data for user ${results.userCode} & courseid ${localStorage.getItem(StoredKeys.course)} & cmiId ${results.communicationid}`;
    this.errors.logError(error, 'Elearn', 'coursedetails', place);
    const isNamed = error instanceof Object && 'message' in error;
    await this.mail.send(results, String(isNamed ? error.message : error));
  }
}
