import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/environments/environment';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import {
  carriesResult,
  type CourseResults,
  dropResults,
  isAccepted,
  isUsable,
  isWaiting,
  waitingResults,
} from '@/wire/pending-results';
import { md5Hex } from '@/wire/signing';
import { SharedKeys } from '@/wire/storage-keys';
import { ApiService } from '../server/api-service';
import { enAppSession } from '../session/app-session';
import { CommonService } from '../common/common-service';
import { EncryptedStorage } from '../session/encrypted-storage';
import { errorMail } from './pending-results-mail';
import { elearn, generic } from '../server/tables/api-constant';

const mailedKey = 'UserKeyValuesMailed';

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

  /** Sends all that waits once, and tells of the first results that the server did not take. */
  async send(): Promise<Delivery> {
    const deliveries: Delivery[] = [];
    for (const results of this.waiting()) {
      // What a course window has sent or renewed since would undo its newer results.
      if (isWaiting(results)) deliveries.push(await this.post(results));
    }
    return (
      deliveries.find(({ outcome }) => outcome !== 'accepted') ??
      deliveries[0] ?? { outcome: 'nothing' }
    );
  }

  /**
   * Sends what waits until the server has it, or has refused it 6 times, or has failed 11 times.
   * Support then gets it by mail: refused results leave the device with that, any other stay and
   * are tried once at each further call.
   */
  deliver(): Promise<Delivery> {
    return (this.running ??= this.retry().finally(() => (this.running = undefined)));
  }

  /** This learner's results. Somebody else's wait for their owner; unusable ones go. */
  private waiting(): CourseResults[] {
    try {
      const all = waitingResults();
      for (const results of all) if (!isUsable(results)) dropResults(results);
      const userCode = this.storage.read(enAppSession.UserCode);
      return all.filter((results) => isUsable(results) && results.userCode === userCode);
    } catch (error) {
      this.errors.logError(error, 'Elearn', 'Home', SharedKeys.UserKeyValues);
      localStorage.setItem(SharedKeys.UserKeyValues, '');
      return [];
    }
  }

  private async post(record: CourseResults): Promise<Delivery> {
    try {
      const answer = await firstValueFrom(this.api.post(elearn.UserKeyValues, record));
      if (!isAccepted(answer)) return { outcome: 'refused', record, answer };
      dropResults(record);
      return { outcome: 'accepted' };
    } catch (error) {
      return { outcome: 'failed', record, error };
    }
  }

  private async retry(): Promise<Delivery> {
    for (let tries = 1; ; tries++) {
      const delivery = await this.send();
      if (delivery.outcome === 'refused') {
        const { record, answer } = delivery;
        if (!carriesResult(record)) return delivery;
        if (tries <= 5) continue;
        const reason = `Theme - UserKeyValues API sent ${String(answer)} response`;
        if (await this.mail(record, reason)) this.forget(record);
      } else if (delivery.outcome === 'failed') {
        if (this.isMailed(delivery.record)) return delivery;
        if (tries <= 10) continue;
        this.log(delivery.record, delivery.error);
        await this.mail(delivery.record, messageOf(delivery.error));
      }
      return delivery;
    }
  }

  private log(record: CourseResults, error: unknown): void {
    const place = `checkForPendingAPIs - Error saving SCORM data for user ${record.userCode} & courseid ${localStorage.getItem('courseId')} & cmiId ${record.communicationid}`;
    this.errors.logError(error, 'Elearn', 'coursedetails', place, location);
  }

  /** Gives true when support has the record. */
  private async mail(record: CourseResults, reason: string): Promise<boolean> {
    if (this.isMailed(record)) return true;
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
        record: JSON.stringify(record),
        time: new Date(),
      }),
      domainAbbrevation: domainUrl,
      moduleName: 'Elearn',
      logType: 'Error',
      errorSeverity: 'CRITICAL',
    };
    try {
      await firstValueFrom(this.api.post(generic.sendExceptionAsEmail, body));
      localStorage.setItem(mailedKey, md5Hex(JSON.stringify(record)));
      return true;
    } catch (error) {
      this.errors.logError(error, 'Home', 'Home', 'checkNonSubmittedAPIData', location);
      return false;
    }
  }

  private isMailed(record: CourseResults): boolean {
    return localStorage.getItem(mailedKey) === md5Hex(JSON.stringify(record));
  }

  private courseName(): string {
    const stored = localStorage.getItem('courseName') ?? '';
    try {
      return stored && this.storage.decrypt(decodeURIComponent(stored));
    } catch {
      return '';
    }
  }

  private forget(record: CourseResults): void {
    dropResults(record);
    if (localStorage.getItem(SharedKeys.UserKeyValues)) return;
    for (const key of companions) localStorage.setItem(key, '');
  }
}

const messageOf = (error: unknown): string =>
  error instanceof Object && 'message' in error ? String(error.message) : String(error);
