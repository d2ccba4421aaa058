import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { isSame, readWord, rowsOf } from '@/wire/answers';
import { Switches } from '../../domain/switches';
import { AppSessionObject } from '../../session/app-session';
import type { Id } from '../courses/course-record';
import { FeedbackListService, type PendingFeedbackItem } from './feedback-list-service';

const kinds = ['ELEARN', 'TRAINING'] as const;
type Kind = (typeof kinds)[number];

/** The others ask a manager about somebody else. */
export const isOwn = ({ FeedbackType }: PendingFeedbackItem): boolean =>
  readWord(FeedbackType) === 'user';

/** What the organisation asks about courses and classes, and the learner has put off. */
@Injectable({ providedIn: 'root' })
export class OwedFeedback {
  private readonly server = inject(FeedbackListService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  /** As last asked. */
  readonly rows = signal<readonly PendingFeedbackItem[]>([]);

  /** Whether the organisation wants feedback on such things. */
  isAsked(kind: Kind): boolean {
    return this.switches.checked('chkFeedBack').some((one) => one.trim().toUpperCase() === kind);
  }

  /** Gives all that the learner owes and sees, of any kind, where the organisation asks about one of these. */
  async load(): Promise<PendingFeedbackItem[]> {
    this.rows.set([]);
    const wanted: string[] = kinds.filter((kind) => this.isAsked(kind));
    if (wanted.length === 0) return [];
    const ask = this.server.getFeedbackData(this.session.domainId, 'ALL', 'REMAINING');
    const all = this.shown(rowsOf<PendingFeedbackItem>((await firstValueFrom(ask)) ?? []));
    this.rows.set(all.filter(({ moduleType }) => wanted.includes(moduleType)));
    return all;
  }

  /**
   * What of it people see: managers are asked about their people only where the organisation wants that, and about
   * itself the app asks by a dialog of its own.
   */
  shown(rows: readonly PendingFeedbackItem[]): PendingFeedbackItem[] {
    const asksManagers = this.switches.isOn('rbtManagerFeedBack');
    return rows.filter((row) => row.moduleType !== 'Platform' && (asksManagers || isOwn(row)));
  }

  isOwed(kind: Kind, id: Id): boolean {
    return this.rows().some((row) => row.moduleType === kind && isSame(row.module_ID, id));
  }
}
