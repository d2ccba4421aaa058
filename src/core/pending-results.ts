import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/environments/environment';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { md5Hex } from '@/wire/signing';
import { ApiService } from './api-service';
import { enAppSession } from './app-session';
import { CommonService } from './common-service';
import { EncryptedStorage } from './encrypted-storage';
import {
  carriesResult,
  errorMail,
  isAccepted,
  readPending,
  type CourseResults,
} from './pending-results-rules';
import { elearn, generic } from './tables/api-constant';

/** The launch page keeps the results of one course run here until the server has them. */
const store = 'UserKeyValues';

/** What the launch page and the course pages leave beside the record. */
const companions = [
  'pending_SCORM_data',
  'courseId',
  'courseName',
  'APIError',
  'lesson_status',
  'lesson_score',
  'communicationid',
];

export type Delivery =
  | { outcome: 'nothing' | 'accepted' }
  | { outcome: 'refused'; record: CourseResults; answer: unknown }
  | { outcome: 'failed'; record: CourseResults; error: unknown };

/** Brings to the server the course results that a closed launch page could not deliver. */
@Injectable({ providedIn: 'root' })
export class PendingResults {
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly storage = inject(EncryptedStorage);
  private running?: Promise<Delivery>;

  /** Sends the stored record once and waits for the answer. */
  async send(): Promise<Delivery> {
    const text = localStorage.getItem(store) ?? '';
    const pending = readPending(text, this.storage.read(enAppSession.UserCode));
    if (pending === 'broken') {
      this.errors.logError(new Error('Unreadable course results'), 'Elearn', 'Home', store);
    }
    if (pending === 'broken' || pending === 'unusable') this.forget(text);
    if (typeof pending === 'string') return { outcome: 'nothing' };
    try {
      const answer = await firstValueFrom(this.api.post(elearn.UserKeyValues, pending));
      if (!isAccepted(answer)) return { outcome: 'refused', record: pending, answer };
      this.forget(text);
      return { outcome: 'accepted' };
    } catch (error) {
      return { outcome: 'failed', record: pending, error };
    }
  }

  /**
   * Sends the stored record until the server has it, or has refused it 6 times, or has failed 11
   * times. Support then gets it by mail: a refused record leaves the device with that, any other
   * stays and is tried once at each further call.
   */
  deliver(): Promise<Delivery> {
    return (this.running ??= this.retry().finally(() => (this.running = undefined)));
  }

  private async retry(): Promise<Delivery> {
    for (let tries = 1; ; tries++) {
      const text = localStorage.getItem(store) ?? '';
      const delivery = await this.send();
      if (delivery.outcome === 'refused') {
        if (!carriesResult(delivery.record)) return delivery;
        if (tries <= 5) continue;
        const reason = `Theme - UserKeyValues API sent ${String(delivery.answer)} response`;
        if (await this.mail(text, delivery.record, reason)) this.forgetAll(text);
      } else if (delivery.outcome === 'failed') {
        if (this.isMailed(text)) return delivery;
        if (tries <= 10) continue;
        this.log(delivery.record, delivery.error);
        await this.mail(text, delivery.record, messageOf(delivery.error));
      }
      return delivery;
    }
  }

  private log(record: CourseResults, error: unknown): void {
    const place = `checkForPendingAPIs - Error saving SCORM data for user ${record.userCode} & courseid ${localStorage.getItem('courseId')} & cmiId ${record.communicationid}`;
    this.errors.logError(error, 'Elearn', 'coursedetails', place, location);
  }

  /** Gives true when support has the record. */
  private async mail(text: string, record: CourseResults, reason: string): Promise<boolean> {
    if (this.isMailed(text)) return true;
    localStorage.setItem('APIError', reason);
    const domainUrl = this.storage.read(enAppSession.domainUrl) ?? '';
    const domainID = this.storage.read(enAppSession.domainID) ?? '';
    const body = {
      domainID: Number(domainID),
      subject: 'Error saving SCORM data',
      messageDescription: errorMail({
        version: environment.version,
        appVersion: this.common.isMobile() ? this.common.getVersion() : undefined,
        domainUrl,
        domainID,
        userID: this.storage.read(enAppSession.UserAccountID) ?? '',
        userCode: this.storage.read(enAppSession.UserCode) ?? '',
        courseID: localStorage.getItem('courseId') ?? '',
        communicationID: String(record.communicationid),
        courseName: this.courseName(),
        reason,
        record: text,
        time: new Date(),
      }),
      domainAbbrevation: domainUrl,
      moduleName: 'Elearn',
      logType: 'Error',
      errorSeverity: 'CRITICAL',
    };
    try {
      await firstValueFrom(this.api.post(generic.sendExceptionAsEmail, body));
      localStorage.setItem(`${store}Mailed`, md5Hex(text));
      return true;
    } catch (error) {
      this.errors.logError(error, 'Home', 'Home', 'checkNonSubmittedAPIData', location);
      return false;
    }
  }

  private isMailed(text: string): boolean {
    return localStorage.getItem(`${store}Mailed`) === md5Hex(text);
  }

  private courseName(): string {
    const stored = localStorage.getItem('courseName') ?? '';
    try {
      return stored && this.storage.decrypt(decodeURIComponent(stored));
    } catch {
      return '';
    }
  }

  /** Another window may have written newer results since: those stay. */
  private forget(text: string): boolean {
    if (localStorage.getItem(store) !== text) return false;
    localStorage.setItem(store, '');
    return true;
  }

  private forgetAll(text: string): void {
    if (this.forget(text)) for (const key of companions) localStorage.setItem(key, '');
  }
}

const messageOf = (error: unknown): string =>
  error instanceof Object && 'message' in error ? String(error.message) : String(error);
