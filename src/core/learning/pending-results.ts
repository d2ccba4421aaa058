import { Injectable, inject } from '@angular/core';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { ModalService } from '@/ui/modal-service';
import { askStanding } from '@/wire/course-standing';
import { closedByNow, closedRecords } from '@/wire/open-visits';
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
  sendWaiting,
  subjectOf,
  type Undelivered,
  type Waiting,
  waitingRecords,
} from '@/wire/pending-results';
import * as StoredKeys from '../session/stored-keys';
import { answerOf } from '../server/answer-of';
import { ApiService, isRefusal } from '../server/api-service';
import { elearn } from '../server/tables/api-constant';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { forgetLastCourse, takeLeft } from './last-course';
import { StepNews } from './paths/step-news';
import { PendingResultsMail } from './pending-results-mail';

const completionPath = 'v2/Elearning/Status';

/** Keeps the course results that a closed launch page could not deliver, until the server has them. */
@Injectable({ providedIn: 'root' })
export class PendingResults {
  private readonly api = inject(ApiService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly mail = inject(PendingResultsMail);
  private readonly modal = inject(ModalService);
  private readonly news = inject(StepNews);
  private readonly session = inject(AppSessionObject);
  /** How often the server has not taken a record. */
  private readonly tries = new Map<string, number>();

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

  /** What courses have left whose window is gone. */
  async waiting(): Promise<string[]> {
    return (await closedRecords(() => this.ownRecords())).map((one) => JSON.stringify(one));
  }

  /** Sends once what waits. Never fails. */
  async deliver(): Promise<void> {
    const { owner } = this.session;
    const left = await sendWaiting(await closedByNow(() => this.ownRecords()), this.courier());
    // What is left waits for its owner, and the next learner may have something, too.
    if (owner !== this.session.owner) return this.deliver();
    for (const one of left) await this.follow(one);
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

  /**
   * Support gets by mail what the server has refused 6 times, and that leaves the device. What has failed 11 times
   * stays beside its mail.
   */
  private async follow({ results, isRefused, reason }: Undelivered): Promise<void> {
    // The end of a film needs nobody's help, nor does a new password or a wrong clock.
    if (isCompletion(results) || isRefusal(reason)) return;
    const text = JSON.stringify(results);
    const tries = (this.tries.get(text) ?? 0) + 1;
    this.tries.set(text, tries);
    if (isRefused) {
      if (tries >= 6 && carriesResult(results)) await this.giveUp(results, reason);
    } else if (tries >= 11 && !this.mail.isSent(results)) {
      await this.report(results, reason);
    }
  }

  private async giveUp(results: CourseResults, answer: unknown): Promise<void> {
    const reason = `Theme - UserKeyValues API sent ${String(answer)} response`;
    if (!(await this.mail.send(results, reason))) return;
    dropResults(results);
    forgetLastCourse();
    this.modal.error('RESULT_REFUSED');
  }

  private async report(results: CourseResults, error: unknown): Promise<void> {
    const place = `checkForPendingAPIs - Error saving SCORM data for user ${results.userCode} & courseid ${localStorage.getItem(StoredKeys.course)} & cmiId ${results.communicationid}`;
    this.errors.logError(error, 'Elearn', 'coursedetails', place);
    const isNamed = error instanceof Object && 'message' in error;
    await this.mail.send(results, String(isNamed ? error.message : error));
  }
}
