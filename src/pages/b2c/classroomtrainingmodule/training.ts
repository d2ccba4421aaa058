import { localDay } from '@/core/language/server-date';
import type { Id } from '@/core/learning/courses/course-record';
import { readDay } from '@/wire/answers';
import { standingOfBatch, standingOfRow, type Standing } from './actions/controls';
import type {
  BatchDetailRecord,
  BatchSessionRow,
  TrainingBatchRow,
  TrainingRole,
} from './training-records';

export interface TrainingSession {
  Timing_ID: Id;
  name: string;
  /** "yyyy-MM-dd", like the next one. */
  day: string;
  /** A session can last for days, or past midnight. */
  lastDay: string;
}

/** A class as its controls and pop-ups know it, wherever it comes from. */
export interface Training {
  page: 'list' | 'agenda';
  TrainingBatch_ID: Id;
  BatchID: string;
  TrainingName: string;
  standing: Standing;
  /** The one of the list's row; on the agenda all of them. */
  sessions: TrainingSession[];
  /** On which the class is, "yyyy-MM-dd": an answer is for all of them. */
  days: readonly string[];
}

/** A session in the list, with the days of its whole class as far as the page of the list knows them. */
export interface ListedSession extends TrainingBatchRow {
  days: readonly string[];
}

/** "yyyy-MM-dd". */
export function lastDayOf(row: Pick<TrainingBatchRow, 'start' | 'SessionEndDate'>): string {
  const end = readDay(row.SessionEndDate);
  return end ? localDay(end) : row.start.split('T', 1)[0]!;
}

export function trainingOfRow(row: ListedSession): Training {
  const standing = standingOfRow(row);
  return {
    page: 'list',
    TrainingBatch_ID: row.TrainingBatch_ID,
    BatchID: row.BatchID,
    TrainingName: row.TrainingName,
    standing,
    sessions: [
      {
        Timing_ID: row.Timing_ID,
        name: row.SessionName,
        day: standing.day,
        lastDay: lastDayOf(row),
      },
    ],
    days: row.days,
  };
}

export const trainingOfBatch = (
  batch: BatchDetailRecord,
  sessions: readonly BatchSessionRow[],
): Training => ({
  page: 'agenda',
  TrainingBatch_ID: batch.TrainingBatch_ID,
  BatchID: batch.BatchID,
  TrainingName: batch.TrainingName,
  standing: standingOfBatch(batch, sessions),
  sessions: sessions.map(({ TimingID, Name, StartDate, EndDate }) => ({
    Timing_ID: TimingID,
    name: Name,
    day: StartDate,
    lastDay: EndDate || StartDate,
  })),
  days: [...new Set(sessions.map(({ StartDate }) => StartDate))],
});

export interface State {
  /** The given style classes of a class's title end on it. */
  style: 'accepted' | 'rejected' | 'cancelled' | 'noaction';
  /** The look of `.tag`: "now" when the reader's own answer is due, "wait" when somebody else's is. */
  tone: 'good' | 'bad' | 'now' | 'wait' | '';
  /** A translation key; may take `count`. */
  text: string;
  count: number;
}

/** How those states look that don't just tell a fact. */
const looks: Record<string, Pick<State, 'style' | 'tone'>> = {
  CLASS_WAITS_FOR_YOU: { style: 'noaction', tone: 'now' },
  CLASS_REQUESTS: { style: 'noaction', tone: 'now' },
  CLASS_WAITS_FOR_MANAGER: { style: 'noaction', tone: 'wait' },
  CLASS_ON_WAITING_LIST: { style: 'noaction', tone: 'wait' },
  CLASS_MANAGER_DECLINED: { style: 'noaction', tone: 'bad' },
  CLASS_DECLINED: { style: 'rejected', tone: 'bad' },
  CLASS_CANCELLED: { style: 'cancelled', tone: '' },
  CLASS_WAS_THERE: { style: 'accepted', tone: 'good' },
  CLASS_PLACE_PAST: { style: 'accepted', tone: '' },
  ENDED: { style: 'accepted', tone: '' },
  CLASS_PLACE: { style: 'accepted', tone: 'good' },
  CLASS_AGREED: { style: 'accepted', tone: 'wait' },
  CLASS_TEACHING: { style: 'accepted', tone: 'good' },
};

/** How a class stands for one role. `today` is "yyyy-MM-dd". */
export function stateOf(
  role: TrainingRole,
  { standing: of, sessions }: Pick<Training, 'standing' | 'sessions'>,
  today: string,
): State {
  const isOver = sessions.every(({ lastDay }) => lastDay < today);
  const text = textOf(role, of, of.day < today, isOver);
  const count = text === 'CLASS_REQUESTS' ? of.requests : of.freeSeats;
  return { text, count, ...(looks[text] ?? { style: 'noaction', tone: '' }) };
}

/** Answers are due until the first day; a place lasts until the class is over. */
function textOf(role: TrainingRole, of: Standing, isPast: boolean, isOver: boolean): string {
  if (role === 'MANAGER') {
    if (of.requests > 0 && !isPast) return 'CLASS_REQUESTS';
    return of.freeSeats > 0 ? 'CLASS_SEATS_FREE' : 'CLASS_FULL';
  }
  const own = role === 'USER' ? of.userStatus : of.trainerStatus;
  if (own === 'Rejected') return 'CLASS_DECLINED';
  if (own === 'Cancelled') return 'CLASS_CANCELLED';
  if (own === 'No Response') {
    if (role === 'USER' && of.wasThere) return 'CLASS_WAS_THERE';
    if (role === 'USER' && of.managerStatus !== 'Accepted') return 'CLASS_NOT_ENROLLED';
    return of.acceptanceOpen && !isPast ? 'CLASS_WAITS_FOR_YOU' : 'CLASS_UNANSWERED';
  }
  if (role === 'TRAINER') return 'CLASS_TEACHING';
  if (of.managerStatus === 'Rejected') return 'CLASS_MANAGER_DECLINED';
  if (of.managerStatus === 'Cancelled') return 'CLASS_MANAGER_CANCELLED';
  // The manager can still answer when the day for it has passed.
  if (of.managerStatus === 'No Response') {
    return isPast ? 'CLASS_MANAGER_SILENT' : 'CLASS_WAITS_FOR_MANAGER';
  }
  if (isOver && of.wasThere) return 'CLASS_WAS_THERE';
  if (isOver) return of.isWaiting === false ? 'CLASS_PLACE_PAST' : 'ENDED';
  if (of.isWaiting === undefined) return 'CLASS_AGREED';
  return of.isWaiting ? 'CLASS_ON_WAITING_LIST' : 'CLASS_PLACE';
}
