/*
 * Keeps a log per assessment in localStorage and turns it into a mail to support when a quiz step
 * fails. Callers write entries with saveLog first and then call sendEmail, which builds the letter
 * from those entries and the state of QuizRun and QuizClock. A mail that went out clears the
 * entries it carried. Failing storage or a failed request is swallowed here.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession } from '@/appservices';
import { type LetterFact, supportLetter } from '@/core/learning/support-letter';
import { environment } from '@/environments/environment';
import { secTOhhmmss } from '@/wire/times';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { isSubjective } from '../quiz';
import { QuizClock } from './quiz-clock';
import { QuizRun } from './quiz-run';

export type QuizErrorCode =
  | 'Error_Assessment_Quiz_Get_Questions_Failed'
  | 'Error_Assessment_Quiz_Attempt_Failed'
  | 'Error_Assessment_Quiz_Submit_Failed'
  | 'Error_Assessment_Quiz_Attempt_Track_Failed';

interface QuizLogEntry {
  key: string;
  /**
   * Goes through JSON: a Date that is logged comes back as an ISO string.
   */
  value: unknown;
}

/**
 * One key holds the logs of all assessments, as an object keyed by assessment id.
 */
const logKey = 'assess_log_Data';
/** A report on the way may fail that often before somebody has to look. */
const patience = 30;

/** Keeps what happened in each attempt, and mails it to support when something serious fails. */
@Injectable()
export class QuizDiagnostics {
  private readonly clock = inject(QuizClock);
  private readonly common = inject(CommonService);
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly session = inject(AppSessionObject);
  /**
   * Failures since the last mail that was due or the last recovered().
   */
  private errorCount = 0;

  saveLog(key: string, value: unknown): void {
    const own = { [this.id]: [...this.entries, { key, value }] };
    if (write({ ...readLog(), ...own })) return;
    console.warn('Error while saving the data in localstorage');
    // Removing the whole key makes room, at the price of the other assessments' logs; then this
    // one's is tried once more.
    localStorage.removeItem(logKey);
    write(own);
  }

  /** The server answers again. */
  recovered(): void {
    this.errorCount = 0;
  }

  async sendEmail(code: QuizErrorCode, failure: unknown): Promise<void> {
    this.errorCount++;
    const canWait = code === 'Error_Assessment_Quiz_Attempt_Track_Failed';
    // Failed tracking calls 1 to 29 end here and the 30th goes on. Other codes pass at once, but
    // they count too and reset the counter.
    if (canWait && this.errorCount < patience) return;
    this.errorCount = 0;
    // A snapshot from before the request: with 5 entries mailed and 2 added meanwhile, slice(5)
    // leaves those 2.
    const { entries, id, run } = this;
    // A sent mail empties the log, so a further failure needs a new entry to be reported.
    if (entries.length === 0) return;
    const domainUrl = this.session.text(enAppSession.domainUrl);
    const report = {
      domainID: run.domainID,
      subject: 'Assessment Exception',
      messageDescription: this.letter(code, failure, domainUrl),
      domainAbbrevation: `${domainUrl} | ${code}`,
      moduleName: 'ASSESSMENT',
      logType: 'ASSESSMENTDATA',
      errorSeverity: 'CRITICAL',
    };
    try {
      await firstValueFrom(this.server.sendException(report));
      // What was written meanwhile is for the next mail.
      write({ ...readLog(), [id]: this.entries.slice(entries.length) });
    } catch {
      // The log stays for the next mail.
    }
  }

  private get id(): string {
    return String(this.run.request().assessmentID);
  }

  private get entries(): QuizLogEntry[] {
    return readLog()[this.id] ?? [];
  }

  /** As HTML. */
  private letter(code: QuizErrorCode, failure: unknown, domainUrl: string): string {
    const { clock, common, run } = this;
    const isPhone = common.isMobile();
    const { currentScore, totalMarks } = run.score();
    // If the questions never arrived there is no quiz: the name is undefined and the type reads
    // "objective", as some() finds nothing in an empty list.
    const facts: LetterFact[] = [
      ['Version', environment.version],
      ['isMobile', isPhone],
      ['Mobile App Version', isPhone ? common.getVersion() : null],
      ['Domain Url', domainUrl],
      ['DomainId', run.domainID],
      ['UserCode', run.userCode],
      ['Assessment ID', this.id],
      ['Assignment ID', run.request().assignmentID ?? ''],
      ['Assessment Name', run.quiz()?.name],
      ['Assessment type', run.questions().some(isSubjective) ? 'subjective' : 'objective'],
      ['Score', currentScore],
      ['Total Marks', totalMarks],
      ['Total duration', secTOhhmmss(clock.used), true],
      ['Resume Available', run.config()?.IsResume ? 'Yes' : 'No'],
      ['Error Code', code],
      ['API Error', failure ? failureText(failure) : null, true],
    ];
    return supportLetter(facts, this.entries);
  }
}

/** Of a failed request it holds what came back, and nothing that was sent. */
export function failureText(failure: unknown): string {
  if (failure instanceof HttpErrorResponse) {
    const { status, message, error } = failure;
    return JSON.stringify({ status, message, error: error as unknown });
  }
  // JSON.stringify turns a plain Error into "{}", because its message is not enumerable; hence the
  // copy.
  return JSON.stringify(failure instanceof Error ? { message: failure.message } : failure);
}

/** Without room there is no log: the quiz goes on. */
function write(log: Record<string, QuizLogEntry[]>): boolean {
  // setItem throws when the quota is used up or storage is blocked; false lets saveLog make room.
  try {
    localStorage.setItem(logKey, JSON.stringify(log));
    return true;
  } catch {
    return false;
  }
}

function readLog(): Record<string, QuizLogEntry[]> {
  try {
    // A missing key becomes the text "null", which parses to null and ends as an empty log, as
    // damaged text does through the catch.
    const log = JSON.parse(localStorage.getItem(logKey) || 'null') as unknown;
    return log instanceof Object ? (log as Record<string, QuizLogEntry[]>) : {};
  } catch {
    return {};
  }
}
