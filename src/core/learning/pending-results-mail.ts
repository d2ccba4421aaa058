/*
 * Writes letters to support about course data that the server didn't take, and posts them through
 * the API. Whole results go through send(), which leaves a fingerprint in localStorage once the
 * mail is out, so the same results aren't mailed again on the next try. Loose values go through
 * sendValues(), which keeps no such mark. Both share the facts about user, domain and course, and
 * both learn from a boolean whether the post worked.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/environments/environment';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import type { CourseResults } from '@/wire/pending-results';
import { md5Hex } from '@/wire/signing';
import { SharedKeys } from '@/wire/storage-keys';
import * as StoredKeys from '../session/stored-keys';
import { CommonService } from '../common/common-service';
import { ApiService } from '../server/api-service';
import { generic } from '../server/tables/api-constant';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { type LetterFact, supportLetter } from './support-letter';

const sentKey = 'UserKeyValuesMailed';

/**
 * Any changed value gives another fingerprint, and so does another order of the keys.
 */
const fingerprint = (results: CourseResults): string => md5Hex(JSON.stringify(results));

/** Hands course results that the server does not take to the people who look after it. */
@Injectable({ providedIn: 'root' })
export class PendingResultsMail {
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);

  isSent(results: CourseResults): boolean {
    // One key holds one fingerprint: after results A and then B were mailed, A counts as unsent
    // again.
    return localStorage.getItem(sentKey) === fingerprint(results);
  }

  /** Gives true when support has the results, of which it gets one mail. */
  async send(results: CourseResults, reason: string): Promise<boolean> {
    if (this.isSent(results)) return true;
    // Stored before the post, so the reason is there for sendValues() even when this mail fails.
    localStorage.setItem(SharedKeys.APIError, reason);
    const letter = supportLetter(this.facts(results.communicationid, reason), results);
    const isSent = await this.post('Error saving SCORM data', letter);
    // Set after success alone: a failed mail must stay open for another try.
    if (isSent) localStorage.setItem(sentKey, fingerprint(results));
    return isSent;
  }

  /** The same for values that content has left one by one. */
  sendValues(communicationid: number, values: Record<string, unknown>): Promise<boolean> {
    const stored = (key: keyof typeof SharedKeys) => localStorage.getItem(SharedKeys[key]) ?? '';
    const facts: LetterFact[] = [
      ['User Environment', stored('courseLaunchEnvironment')],
      ...this.facts(communicationid, stored('APIError')),
      ['Lesson Status', stored('lesson_status')],
      ['Score', stored('lesson_score')],
    ];
    // Each entry ends its own line, so { score: 80 } gives "score = 80" and a line break, and the
    // join adds nothing.
    const lines = Object.entries(values).map(([element, value]) => `${element} = ${value}\n`);
    return this.post('Error saving course data', supportLetter(facts, lines.join('')));
  }

  private async post(subject: string, messageDescription: string): Promise<boolean> {
    const body = {
      domainID: Number(this.session.domainId),
      subject,
      messageDescription,
      domainAbbrevation: this.session.text(enAppSession.domainUrl),
      moduleName: 'Elearn',
      logType: 'Error',
      errorSeverity: 'CRITICAL',
    };
    try {
      // Any first value counts as sent, whatever it says. An error, or an end without a value,
      // lands in the catch.
      await firstValueFrom(this.api.post(generic.sendExceptionAsEmail, body));
      return true;
    } catch (error) {
      // Logged and not thrown on, so callers can rely on false to keep their data.
      this.errors.logError(error, 'Home', 'Home', 'checkNonSubmittedAPIData');
      return false;
    }
  }

  private facts(communicationid: unknown, reason: string): LetterFact[] {
    // The app version is asked for on phones only; elsewhere the fact is null.
    const isPhone = this.common.isMobile();
    return [
      ['Version', environment.version],
      ['isMobile', String(isPhone)],
      ['Mobile App Version', isPhone ? this.common.getVersion() : null],
      ['Domain Url', this.session.text(enAppSession.domainUrl)],
      ['DomainId', this.session.domainId],
      ['UserId  ', this.session.userId],
      ['UserCode', this.session.text(enAppSession.UserCode)],
      ['CourseId', localStorage.getItem(StoredKeys.course) ?? ''],
      ['Communicationid', String(communicationid)],
      ['Course', this.courseName()],
      ['API Error', reason || null],
    ];
  }

  private courseName(): string {
    const stored = localStorage.getItem(SharedKeys.courseName) ?? '';
    try {
      // The name was encrypted first and URI-encoded after that, so it is undone in reverse order.
      // An empty entry skips both steps.
      return stored && this.storage.decrypt(decodeURIComponent(stored));
    } catch {
      // Malformed encoding throws, and a missing course name must not stop the letter.
      return '';
    }
  }
}
