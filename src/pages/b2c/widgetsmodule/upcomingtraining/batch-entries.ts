import { answerOf } from '@/core/learning/standing';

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
  /** The learner's own answer; a translation key. */
  answer: string;
}

const isAccepted = (status?: string | null) => status?.toLowerCase() === 'accepted';

/** Green when both have agreed, red when one has, dark when neither has. */
export function bulletCSS(manager?: string | null, user?: string | null): string {
  const agreed = [manager, user].filter(isAccepted).length;
  return ['traning_cancel_bullet', 'traning_rejected_bullet', 'traning_accept_bullet'][agreed]!;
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
    return {
      ...first,
      session,
      bulletcss: bulletCSS(first.ManagerStatus, first.UserStatus),
      answer: answerOf(first.UserStatus).text,
    };
  });
}
