import { _ } from '@ngx-translate/core';
import { readWord } from '@/wire/answers';

/** A session of a class; the class has a row for each of its sessions. */
export interface TrainingRow {
  BatchID: number | string;
  UserStatus?: string | null;
  ManagerStatus?: string | null;
  TrainingName?: string | null;
  SessionName?: string | null;
  /** "dd/mm/yyyy". */
  SessionStartDate?: string | null;
  StartTime?: string | null;
  VenueName?: string | null;
}

/** A class, as its first row tells, with all its sessions. */
export interface BatchEntry extends TrainingRow {
  session: TrainingRow[];
  bulletcss: string;
  /** How the learner stands with it; a translation key. */
  answer: string;
  /** Somebody's answer is still due. */
  isOpen: boolean;
}

const isAccepted = (status?: string | null) => readWord(status) === 'accepted';

/** Green when both have agreed, red when one has, dark when neither has. */
export function bulletCSS(manager?: string | null, user?: string | null): string {
  const agreed = [manager, user].filter(isAccepted).length;
  return ['traning_cancel_bullet', 'traning_rejected_bullet', 'traning_accept_bullet'][agreed]!;
}

/** In the words of the classes' own pages. Only these tell whether somebody has a seat when both have agreed. */
function answerOf({ ManagerStatus, UserStatus }: TrainingRow): string {
  const [own, manager] = [readWord(UserStatus), readWord(ManagerStatus)];
  if (own === 'rejected') return _('CLASS_DECLINED');
  if (own === 'cancelled') return _('CLASS_CANCELLED');
  if (manager === 'rejected') return _('CLASS_MANAGER_DECLINED');
  if (manager === 'cancelled') return _('CLASS_MANAGER_CANCELLED');
  if (own !== 'accepted') return _('CLASS_WAITS_FOR_YOU');
  return manager === 'accepted' ? _('CLASS_AGREED') : _('CLASS_WAITS_FOR_MANAGER');
}

/** One entry for each class, in the order of their first sessions. */
export function batchEntries(rows: readonly TrainingRow[]): BatchEntry[] {
  const batches = new Map<string, TrainingRow[]>();
  for (const row of rows) {
    const id = String(row.BatchID);
    batches.set(id, [...(batches.get(id) ?? []), row]);
  }
  return [...batches.values()].map((session) => {
    const first = session[0]!;
    const answer = answerOf(first);
    return {
      ...first,
      session,
      bulletcss: bulletCSS(first.ManagerStatus, first.UserStatus),
      answer,
      isOpen: answer.startsWith('CLASS_WAITS'),
    };
  });
}
