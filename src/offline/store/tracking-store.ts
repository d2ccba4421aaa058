import { inject, Injectable } from '@angular/core';
import { ApiService, AppSessionObject } from '@/appservices';
import { Events } from '@/core/events';
import type { Id } from '@/core/learning/courses/course-record';
import { SynchronizationModule } from '@/core/server/tables/api-constant';
import { Device } from '@/device/device';
import { isSame } from '@/wire/answers';
import { Sender } from '../sync/sender';
import { newestOf } from '../in-time';
import { LocalStore } from './local-store';
import { isOf, isTrackingOf } from './owner';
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
  /** A download may have come without it. */
  private isWanted = false;

  constructor() {
    const again = () => {
      if (this.isWanted) this.renew().catch(console.warn);
    };
    inject(Events).subscribe('network:online', again);
    inject(Device).app.resumed.subscribe(again);
  }

  /** Takes over the server's rows; what it lacks stays. Rejects without an answer. */
  renew(): Promise<ScormTrackingRow[]> {
    this.running ??= this.fetch().finally(() => (this.running = undefined));
    return this.running;
  }

  /**
   * Sees to it that the phone knows where a learner stands in a course; rejects when the server knows of nothing.
   * One that doesn't answer is asked again whenever the network or the learner comes back. The course doesn't
   * open before it has told.
   */
  async find(courseId: Id, { Ref_UserId, Ref_Domain_ID }: Owned): Promise<void> {
    const isOwn = isTrackingOf({ userId: String(Ref_UserId), domainId: String(Ref_Domain_ID) });
    const isHere = (table: ScormTrackingRow[]) =>
      table.some((row) => isOwn(row) && isSame(row.courseID, courseId));
    const stored = await this.store.read('scormTable.json');
    const isKnown = isHere(stored);
    this.isWanted ||= !isKnown;
    const renew = async () => {
      // An answer that is on its way may be older than the course.
      const older = await this.running?.catch(console.warn);
      return older && isHere(older) ? older : this.renew();
    };
    const table = await newestOf(isKnown ? stored : undefined, renew).catch(console.warn);
    // Somebody else may have signed in meanwhile, and hears of their own courses alone.
    const isAsked = isOf(this.session)({ Ref_UserId, Ref_Domain_ID });
    if (table && isAsked && !isHere(table))
      throw new Error('Nobody knows where the learner stands in the course.');
  }

  private async fetch(): Promise<ScormTrackingRow[]> {
    const { userId, domainId } = this.session;
    return this.sender.fetch(
      () =>
        this.api.get<ScormTrackingRow[]>(SynchronizationModule.getScormData, {
          Domain_ID: domainId,
        }),
      async (answer) => {
        // A refusal is a text.
        if (!Array.isArray(answer)) throw new Error(String(answer));
        const table = await this.store.change('scormTable.json', (stored) =>
          mergeTracking(stored, answer, { userId, domainId }),
        );
        this.isWanted = false;
        return table;
      },
    );
  }
}
