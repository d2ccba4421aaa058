import { localDay } from '@/core/language/server-date';
import { readDay, readWord, rowsOf } from '@/wire/answers';
import { standingOfBatch, standingOfRow, type Standing } from './actions/controls';
import type {
  BatchDetailRecord,
  BatchSessionRow,
  Id,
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
}

/** "yyyy-MM-dd". */
export function lastDayOf(row: Pick<TrainingBatchRow, 'start' | 'SessionEndDate'>): string {
  const end = readDay(row.SessionEndDate);
  return end ? localDay(end) : row.start.split('T', 1)[0]!;
}

export function trainingOfRow(row: TrainingBatchRow): Training {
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
  standing: standingOfBatch(batch, sessions[0]),
  sessions: sessions.map(({ TimingID, Name, StartDate, EndDate }) => ({
    Timing_ID: TimingID,
    name: Name,
    day: StartDate,
    lastDay: EndDate || StartDate,
  })),
});

/** As whom somebody has classes: `[{"USER":"USER","MANAGER":"-","TRAINER":"TRAINER"}]`, as their session says. */
export function rolesIn(session: string): readonly TrainingRole[] {
  const all: readonly TrainingRole[] = ['USER', 'MANAGER', 'TRAINER'];
  try {
    const [given] = rowsOf<Partial<Record<TrainingRole, string>>>(JSON.parse(session));
    return all.filter((role) => role === 'USER' || readWord(given![role]) === readWord(role));
  } catch {
    // Nobody knows: the server shows them what is theirs.
    return all;
  }
}

export interface State {
  /** The given style classes of a class's title end on it. */
  style: 'accepted' | 'rejected' | 'cancelled' | 'noaction';
  /** The look of `.tag`: "now" when the reader's own answer is due, "wait" when somebody else's is. */
  tone: 'good' | 'bad' | 'now' | 'wait' | '';
  /** A translation key; may take `count`. */
  text: string;
  count?: number;
}

/** How a class stands for one role, in words. `today` is "yyyy-MM-dd". */
export function stateOf(role: TrainingRole, of: Standing, today: string): State {
  if (role === 'MANAGER') return stateOfSeats(of, today);
  const own = role === 'USER' ? of.userStatus : of.trainerStatus;
  const mayAnswer = of.acceptanceOpen && of.day >= today;
  const answerDue: State = mayAnswer
    ? { style: 'noaction', tone: 'now', text: 'CLASS_WAITS_FOR_YOU' }
    : { style: 'noaction', tone: '', text: 'CLASS_UNANSWERED' };
  switch (own) {
    case 'Rejected':
      return { style: 'rejected', tone: 'bad', text: 'CLASS_DECLINED' };
    case 'Cancelled':
      return { style: 'cancelled', tone: '', text: 'CLASS_CANCELLED' };
    case 'Accepted':
      if (role === 'TRAINER') return { style: 'accepted', tone: 'good', text: 'CLASS_TEACHING' };
      return {
        Accepted: placeOf(of, today),
        Rejected: { style: 'noaction', tone: 'bad', text: 'CLASS_MANAGER_DECLINED' },
        Cancelled: { style: 'noaction', tone: '', text: 'CLASS_MANAGER_CANCELLED' },
        // The manager can still answer when the day for it has passed.
        'No Response':
          of.day >= today
            ? { style: 'noaction', tone: 'wait', text: 'CLASS_WAITS_FOR_MANAGER' }
            : { style: 'noaction', tone: '', text: 'CLASS_MANAGER_SILENT' },
      }[of.managerStatus] as State;
    default:
      return role === 'TRAINER' || of.managerStatus === 'Accepted'
        ? answerDue
        : { style: 'noaction', tone: '', text: 'CLASS_NOT_ENROLLED' };
  }
}

/** The list doesn't tell a seat from a place on the waiting list. */
function placeOf({ day, isWaiting }: Standing, today: string): State {
  if (day < today) return { style: 'accepted', tone: '', text: 'CLASS_PLACE_PAST' };
  if (isWaiting) return { style: 'noaction', tone: 'wait', text: 'CLASS_ON_WAITING_LIST' };
  const text = isWaiting === false ? 'CLASS_PLACE' : 'CLASS_AGREED';
  return { style: 'accepted', tone: 'good', text };
}

function stateOfSeats({ requests, freeSeats, day }: Standing, today: string): State {
  const isDue = requests > 0 && day >= today;
  if (isDue) return { style: 'noaction', tone: 'now', text: 'CLASS_REQUESTS', count: requests };
  if (freeSeats <= 0) return { style: 'noaction', tone: '', text: 'CLASS_FULL' };
  return { style: 'noaction', tone: '', text: 'CLASS_SEATS_FREE', count: freeSeats };
}
