import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, EncryptedStorage } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { QuizRun } from './quiz-run';
import { decipherAttempt } from './quiz-source';

const storageKey = 'lastQuizSave';

interface LastSaveRecord {
  owner: string;
  assessmentID: Id;
  assignmentID?: Id;
  activityjson: string;
  /** The server has had an earlier save of the same attempt. */
  isKnown: boolean;
}

/**
 * What a closing window saved last. Nobody hears whether it has arrived, so it stays in the browser, and
 * the next run brings it to the server before it asks what waits there.
 */
@Injectable()
export class LastSave {
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly storage = inject(EncryptedStorage);

  keep(activityjson: string, isKnown: boolean): void {
    const { assessmentID, assignmentID } = this.run.request();
    const { owner } = this;
    const record: LastSaveRecord = { owner, assessmentID, assignmentID, activityjson, isKnown };
    try {
      this.storage.set(storageKey, JSON.stringify(record));
    } catch (error) {
      console.warn(error);
    }
  }

  drop(): void {
    if (this.own()) this.storage.remove(storageKey);
  }

  /** Fails when the server can't be reached. */
  async bring(): Promise<void> {
    const last = this.own();
    if (!last) return;
    const { domainID } = this.run;
    const { activityjson, assessmentID, assignmentID, isKnown } = last;
    const saved = await firstValueFrom(
      this.server.getUserActivity(domainID, assessmentID, assignmentID),
    );
    const used = (text?: string | null) => decipherAttempt(text)?.timeElapsed ?? -1;
    // Without a save on the server the attempt has ended meanwhile, on another device, say.
    const isNewer = saved?.activityjson ? used(activityjson) > used(saved.activityjson) : !isKnown;
    if (isNewer) {
      await firstValueFrom(
        this.server.setUserActivity(domainID, assessmentID, activityjson, assignmentID),
      );
    }
    this.drop();
  }

  private get owner(): string {
    return `${this.run.domainID} ${this.storage.read(enAppSession.UserCode)}`;
  }

  /** The learner's own, of this assessment. */
  private own(): LastSaveRecord | null {
    const stored = this.storage.read(storageKey);
    const last = stored ? (JSON.parse(stored) as LastSaveRecord) : null;
    const { assessmentID, assignmentID } = this.run.request();
    const isOwn =
      last?.owner === this.owner &&
      Number(last.assessmentID) === Number(assessmentID) &&
      Number(last.assignmentID ?? 0) === Number(assignmentID ?? 0);
    return isOwn ? last : null;
  }
}
