import { isSame, readDay, rowsOf } from '@/wire/answers';
import { lastDayOf, type ListedSession } from '../training';
import type {
  AgendaType,
  TrainingBatchRow,
  TrainingListViewAnswer,
  TrainingRole,
  UserElearnRow,
} from '../training-records';

export const pageSize = 10;

/** Which part of the list: pages count from 0 on, those before today from -1 down. */
export interface ListPage {
  page: number;
  /** The day from which page 0 begins, "yyyy-MM-dd"; empty for today. */
  day: string;
  /** The arrow that has led there; none for a fresh start. */
  byArrow?: 'Previous' | 'Next';
}

/** As whom somebody looks, and at what. */
export interface CalendarQuestion {
  role: TrainingRole;
  agendaType: AgendaType;
}
export interface ListQuestion extends ListPage, CalendarQuestion {}

export const firstPage: ListPage = { page: 0, day: '' };

/** Before a chosen day comes today, since the server counts its earlier pages from there. */
export function pageBeside({ page, day }: ListPage, step: -1 | 1): ListPage {
  const leavesDay = day !== '' && page === 0 && step === -1;
  if (leavesDay) return firstPage;
  return { page: page + step, day, byArrow: step > 0 ? 'Next' : 'Previous' };
}

/** Where a page begins on the server: forward from its first day, or backward from today. */
export const positionOf = (page: number): { forwardBackward: 1 | -1; startIndex: number } =>
  page >= 0
    ? { forwardBackward: 1, startIndex: pageSize * page }
    : { forwardBackward: -1, startIndex: pageSize * (-page - 1) };

export interface ListDay {
  day: string;
  sessions: ListedSession[];
  courses: UserElearnRow[];
}

const listNames = {
  USER: 'UserTraining',
  MANAGER: 'ManagerTraining',
  TRAINER: 'TrainerTraining',
} as const;

/**
 * Gives an answer's lists by their names. The server leaves out those that are empty; an answer that holds none but
 * other things is an error's message.
 */
export function listsIn(answer: unknown, names: readonly string[]) {
  const given = new Map<string, unknown>(Object.entries(answer ?? {}));
  if (given.size > 0 && !names.some((name) => given.has(name))) {
    throw new Error('The server sent no classes.');
  }
  return <Row>(name: string): Row[] => rowsOf(given.get(name) || []);
}

/** A row that nobody can place in time is none. */
const isInTime = ({ start }: { start: string }) => readDay(start) !== null;

const dayOf = ({ start }: { start: string }) => start.split('T', 1)[0] ?? '';

const daysOfClass = (of: TrainingBatchRow, all: readonly TrainingBatchRow[]) => {
  const own = all.filter(({ TrainingBatch_ID }) => isSame(TrainingBatch_ID, of.TrainingBatch_ID));
  return [...new Set(own.map(dayOf))].sort();
};

export interface TrainingList {
  days: ListDay[];
  /** There is no further page in the direction of this one. */
  isLast: boolean;
}

/** The answer as the list shows it. `today` is "yyyy-MM-dd". */
export function listOf(
  answer: TrainingListViewAnswer,
  { role, page, day: from, byArrow }: ListQuestion,
  today: string,
): TrainingList {
  const isFresh = page === 0 && !from && !byArrow;
  const rowsIn = listsIn(answer, [...Object.values(listNames), 'UserElearn']);
  const all = rowsIn<TrainingBatchRow>(listNames[role]).filter(isInTime);
  // What began before today and goes on belongs to today.
  const sessions = all
    .filter((row) => !isFresh || lastDayOf(row) >= today)
    .map((row): ListedSession => ({ ...row, days: daysOfClass(row, all) }));
  const allCourses = role === 'USER' ? rowsIn<UserElearnRow>('UserElearn').filter(isInTime) : [];
  const courses = allCourses.filter((row) => !isFresh || dayOf(row) >= today);
  const days = [...new Set([...sessions, ...courses].map(dayOf))].sort();
  return {
    days: days.map((day) => ({
      day,
      sessions: sessions.filter((row) => dayOf(row) === day),
      courses: courses.filter((row) => dayOf(row) === day),
    })),
    isLast: all.length + allCourses.length < pageSize,
  };
}

/** What the two check boxes ask for; null for nothing. */
export function agendaTypeOf(classTraining: boolean, elearnCourses: boolean): AgendaType | null {
  if (classTraining) return elearnCourses ? 'ALL' : 'CLASSTRAINING';
  return elearnCourses ? 'ELEARN' : null;
}

/** The day so many months away; where that month lacks it, its last day. */
export function monthsFrom(date: Date, months: number): Date {
  const last = new Date(date.getFullYear(), date.getMonth() + months + 1, 0);
  return new Date(last.getFullYear(), last.getMonth(), Math.min(date.getDate(), last.getDate()));
}
