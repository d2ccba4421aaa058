import { inject, Injectable } from '@angular/core';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { SharedKeys } from '@/wire/storage-keys';
import { answerOf } from '../../server/answer-of';
import { AppSessionObject } from '../../session/app-session';
import type { Id } from '../courses/course-record';
import { ElearnSharedDataService } from '../courses/elearn-shared-data-service';
import { forgetLastCourse, leftValues } from '../last-course';
import { PendingResultsMail } from '../pending-results-mail';

/** Sends the values that content has left for the app to send one by one. */
@Injectable({ providedIn: 'root' })
export class PendingValues {
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly mail = inject(PendingResultsMail);
  private readonly session = inject(AppSessionObject);
  private running?: Promise<void>;
  /** Names the run that the values belong to. */
  CommunicationId: number | string = '';

  async getCommunicationID(courseId: Id): Promise<void> {
    const { userId, domainId } = this.session;
    const body = { studentId: userId, domainID: domainId, courseId };
    // Values must not count for the course before.
    this.CommunicationId = '';
    try {
      const [run] = await upTo3Times(() => answerOf(this.elearn.getCommunicationId(body)));
      this.CommunicationId = run?.communicationid ?? '';
    } catch (error) {
      this.errors.logError(error, 'Elearn', 'coursedetails', 'getCommunicationID');
    }
  }

  /** What can't be sent stays for the next time. */
  async processPendingAPIQue(): Promise<void> {
    await this.send(Number(this.CommunicationId));
  }

  /**
   * Sends what a course has left whose page is gone too: it belongs to the run that began last.
   * Support gets by mail what the server does not take; what neither takes stays.
   */
  deliver(): Promise<void> {
    return (this.running ??= this.sendLeft().finally(() => (this.running = undefined)));
  }

  private async sendLeft(): Promise<void> {
    if (!localStorage.getItem(leftValues)) return;
    const run = localStorage.getItem(SharedKeys.communicationid);
    if (run && !Number(run)) return;
    // Without a run nobody can tell what the values say of whom.
    const failed = run ? await this.send(Number(run)) : storedValues();
    if (run && !isEmpty(failed) && !(await this.mail.sendValues(Number(run), failed))) return;
    dropValues(failed);
    forgetLastCourse();
  }

  /** Gives what the server did not take. */
  private async send(run: number): Promise<Record<string, unknown>> {
    const failed: Record<string, unknown> = {};
    for (const [element, value] of Object.entries(storedValues())) {
      try {
        await upTo3Times(() => this.SetValueInLMS(run, element, value));
        // What has arrived must not go out again with the next course.
        dropValues({ [element]: value });
      } catch (error) {
        localStorage.setItem(SharedKeys.APIError, 'net::ERR_INTERNET_DISCONNECTED - from app');
        this.errors.logError(error, 'Elearn', 'coursedetails', 'LMSSetPendingValue');
        failed[element] = value;
      }
    }
    return failed;
  }

  private SetValueInLMS(run: number, parameter: string, value: unknown): Promise<unknown> {
    return answerOf(
      this.elearn.LMSSetPendingValue({
        domainid: Number(this.session.domainId),
        communicationid: run,
        parameter,
        value,
        interactionid: '',
      }),
    );
  }
}

const isEmpty = (values: object): boolean => Object.keys(values).length === 0;

/** Newer values may have come meanwhile. */
function dropValues(done: Record<string, unknown>): void {
  const isDone = ([element, value]: [string, unknown]) =>
    JSON.stringify(done[element]) === JSON.stringify(value);
  const left = Object.entries(storedValues()).filter((one) => !isDone(one));
  const text = left.length > 0 ? JSON.stringify(Object.fromEntries(left)) : '';
  localStorage.setItem(leftValues, text);
}

function storedValues(): Record<string, unknown> {
  try {
    return (JSON.parse(localStorage.getItem(leftValues) || 'null') ?? {}) as Record<
      string,
      unknown
    >;
  } catch {
    return {};
  }
}

async function upTo3Times<T>(work: () => Promise<T>): Promise<T> {
  for (let tries = 1; ; tries++) {
    try {
      return await work();
    } catch (error) {
      if (tries === 3) throw error;
    }
  }
}
