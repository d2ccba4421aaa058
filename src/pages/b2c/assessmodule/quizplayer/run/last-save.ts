import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { EncryptedStorage } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { QuizRun } from './quiz-run';
import { markOf } from './quiz-source';

const storageKey = 'lastQuizSave';

interface LastSaveRecord {
  owner: string;
  assessmentID: Id;
  assignmentID?: Id;
  activityjson: string;
  /** The server has had an earlier save of the same attempt. */
  isKnown: boolean;
  /** All saves of that attempt by the window that has closed. */
  own?: string[];
}

/**
 * What a closing window saved last. Nobody hears whether it has arrived, so it stays in the browser, and
 * the assessment's next run brings it to the server before it asks what waits there.
 */
@Injectable()
export class LastSave {
  private readonly run = inject(QuizRun);
  private readonly server = inject(AssessmentSharedDataService);
  private readonly storage = inject(EncryptedStorage);

  keep(activityjson: string, isKnown: boolean, own: string[] = []): void {
    const { assessmentID, assignmentID } = this.run.request();
    const { owner } = this.run;
    const ids = { owner, assessmentID, assignmentID };
    const record: LastSaveRecord = { ...ids, activityjson, isKnown, own };
    const others = this.stored().filter((one) => !this.isOwn(one));
    try {
      this.store([...others, record]);
    } catch (error) {
      // A whole quiz is long: the store may be full.
      console.warn(error);
    }
  }

  drop(): void {
    const stored = this.stored();
    const others = stored.filter((one) => !this.isOwn(one));
    if (others.length < stored.length) this.store(others);
  }

  /** Fails when the server can't be reached. */
  async bring(): Promise<void> {
    const last = this.own();
    if (!last) return;
    const { domainID } = this.run;
    const { activityjson, assessmentID, assignmentID, isKnown, own = [] } = last;
    const saved = await firstValueFrom(
      this.server.getUserActivity(domainID, assessmentID, assignmentID),
    );
    // Another device has gone on with it meanwhile, or ended it when the server has none any more.
    const isNewest = saved?.activityjson ? own.includes(markOf(saved.activityjson)) : !isKnown;
    if (isNewest) {
      await firstValueFrom(
        this.server.setUserActivity(domainID, assessmentID, activityjson, assignmentID),
      );
    }
    this.drop();
  }

  private own(): LastSaveRecord | undefined {
    return this.stored().find((one) => this.isOwn(one));
  }

  /** The learner's own, of this assessment. */
  private isOwn(last: LastSaveRecord): boolean {
    const { assessmentID, assignmentID } = this.run.request();
    return (
      last.owner === this.run.owner &&
      Number(last.assessmentID) === Number(assessmentID) &&
      Number(last.assignmentID ?? 0) === Number(assignmentID ?? 0)
    );
  }

  private stored(): LastSaveRecord[] {
    const text = this.storage.read(storageKey);
    // Earlier versions kept one alone.
    return text ? [JSON.parse(text) as LastSaveRecord | LastSaveRecord[]].flat() : [];
  }

  private store(saves: LastSaveRecord[]): void {
    if (saves.length > 0) this.storage.set(storageKey, JSON.stringify(saves));
    else this.storage.remove(storageKey);
  }
}
