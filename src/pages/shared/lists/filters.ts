import type { Id } from '@/core/learning/courses/course-record';
import { type Listed, statusesOf } from '@/core/learning/standing';
import { readText, readWord } from '@/wire/answers';
import { compare, type Filter, type ListRules, sortByName } from './list-view';

/** The statuses of a kind; a row without one has not begun. */
export const statusFilter = <T>(of: Listed, statusOf: (row: T) => unknown): Filter<T> => ({
  name: 'status',
  text: 'STATUS',
  valueOf: (row) => readWord(statusOf(row)) || 'notstarted',
  options: statusesOf(of),
});

const levels = ['beginner', 'intermediate', 'advanced'];
/** A translation key, or the server's own word. */
export const levelText = (level: unknown): string =>
  levels.includes(readWord(level)) ? readWord(level).toUpperCase() : readText(level);

export const levelFilter = <T>(levelOf: (row: T) => unknown): Filter<T> => ({
  name: 'level',
  text: 'LEVEL',
  valueOf: (row) => readWord(levelOf(row)),
  options: levels.map((value) => ({ value, text: value.toUpperCase() })),
});

export const availabilityFilter = <T>(isOver: (row: T) => boolean): Filter<T> => ({
  name: 'availability',
  text: 'AVAILABILITY',
  valueOf: (row) => (isOver(row) ? 'expired' : 'available'),
  options: [
    { value: 'available', text: 'AVAILABLE' },
    { value: 'expired', text: 'EXPIRED' },
  ],
});

/** How all pages of an area with topics narrow and sort its rows; `dateOf` sorts as text. */
export const topicRules = <Row extends { id: Id; name: string }>(
  status: Filter<Row>,
  filters: Filter<Row>[],
  dateOf: (row: Row) => string | null | undefined,
): ListRules<Row> => ({
  idOf: ({ id }) => id,
  status,
  // Learners take away what they don't want to see.
  filters: filters.map((one) => ({ ...one, usual: one.options.map(({ value }) => value) })),
  orders: [
    { name: 'ALHABETIC', text: 'ALPHABETIC', sort: (rows) => sortByName(rows, ({ name }) => name) },
    {
      name: 'LATESTADDEDCOURSE',
      text: 'LATESTADDEDCOURSE',
      sort: (rows) => rows.sort((one, other) => compare(dateOf(other) ?? '', dateOf(one) ?? '')),
    },
  ],
});
