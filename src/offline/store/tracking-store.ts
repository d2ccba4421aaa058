import { inject, Injectable } from '@angular/core';
import { ApiService, AppSessionObject } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { SynchronizationModule } from '@/core/server/tables/api-constant';
import { isSame } from '@/wire/answers';
import { Sender } from '../sync/sender';
import { inTime } from '../in-time';
import { LocalStore } from './local-store';
import { isTrackingOf } from './owner';
import type { Owned, ScormTrackingRow } from './records';
import { mergeTracking } from './tracking-merge';

/** Where the learner stands in the content of their courses, for runs without a network. */
@Injectable({ providedIn: 'root' })
export class TrackingStore {
  private readonly api = inject(ApiService);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private running: Promise<ScormTrackingRow[]> | undefined;

  /** Takes over the server's rows; what it lacks stays. Rejects without an answer. */
  renew(): Promise<ScormTrackingRow[]> {
    this.running ??= this.fetch().finally(() => (this.running = undefined));
    return this.running;
  }

  /** Sees to it that the phone knows where a learner stands in a course; rejects when the server doesn't tell it. */
  async find(courseId: Id, { Ref_UserId, Ref_Domain_ID }: Owned): Promise<void> {
    const owner = { userId: String(Ref_UserId), domainId: String(Ref_Domain_ID) };
    const isOwn = isTrackingOf(owner);
    const isHere = (table: ScormTrackingRow[]) =>
      table.some((row) => isOwn(row) && isSame(row.courseID, courseId));
    const table = await inTime(this.renew()).catch(() => this.store.read('scormTable.json'));
    if (!isHere(table)) throw new Error('Nobody knows where the learner stands in the course.');
  }

  private async fetch(): Promise<ScormTrackingRow[]> {
    const { userId, domainId } = this.session;
    return this.sender.fetch(
      () =>
        this.api.get<ScormTrackingRow[]>(SynchronizationModule.getScormData, {
          Domain_ID: domainId,
        }),
      (answer) => {
        // A refusal is a text.
        if (!Array.isArray(answer)) throw new Error(String(answer));
        return this.store.change('scormTable.json', (table) =>
          mergeTracking(table, answer, { userId, domainId }),
        );
      },
    );
  }
}
