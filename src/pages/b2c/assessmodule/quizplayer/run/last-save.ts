import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { EncryptedStorage } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { QuizRun } from './quiz-run';
import { markOf } from './quiz-source';

const storageKey = 'lastQuizSave';

interface LastSaveRecord {
  activity: string;
  /** The server has had an earlier save of the same attempt. */
  isKnown: boolean;
  /** All saves of that attempt by the window that has closed. */
  own: string[];
}

/**
 * The attempt as the server has it, and what a closing window saved last. Nobody hears whether that has
 * arrived, so it stays in the browser, and the assessment's next run brings it to the server before it asks
 * what waits there.
 */
@Injectable()
export class LastSave {
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly storage = inject(EncryptedStorage);

  /** Enciphered; empty when the server has none. */
  load(): Observable<string> {
    const { domainID, request } = this.run;
    const { assessmentID, assignmentID } = request();
    return this.server
      .getUserActivity(domainID, assessmentID, assignmentID)
      .pipe(map((saved) => saved?.activityjson ?? ''));
  }

  send(activity: string, outlivesPage?: boolean): Observable<unknown> {
    const { domainID, request } = this.run;
    const { assessmentID, assignmentID } = request();
    return this.server.setUserActivity(
      domainID,
      assessmentID,
      activity,
      assignmentID,
      outlivesPage,
    );
  }

  keep(activity: string, isKnown: boolean, own: string[]): void {
    try {
      this.store({ activity, isKnown, own });
    } catch (error) {
      // A whole quiz is long: the store may be full.
      console.warn(error);
    }
  }

  drop(): void {
    if (this.stored()[this.run.lock]) this.store();
  }

  /** Never fails. */
  async bring(): Promise<void> {
    const last = this.stored()[this.run.lock];
    if (!last) return;
    try {
      const saved = await answerOf(this.load());
      // Another device has gone on with it meanwhile, or ended it when the server has none any more.
      const isNewest = saved ? last.own.includes(markOf(saved)) : !last.isKnown;
      if (isNewest) await answerOf(this.send(last.activity));
      this.drop();
    } catch {
      // It waits for the next time, and keeps nobody from the test.
    }
  }

  /** Together with what only this browser has: another window may have gone on a moment ago. */
  async loadNewest(): Promise<string> {
    await this.bring();
    return answerOf(this.load());
  }

  /** By learner and assessment. */
  private stored(): Partial<Record<string, LastSaveRecord>> {
    return JSON.parse(this.storage.read(storageKey) || '{}') as Record<string, LastSaveRecord>;
  }

  private store(own?: LastSaveRecord): void {
    this.storage.set(storageKey, JSON.stringify({ ...this.stored(), [this.run.lock]: own }));
  }
}
