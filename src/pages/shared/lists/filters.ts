import { type Listed, statusesOf } from '@/core/learning/standing';
import { readText, readWord } from '@/wire/answers';
import type { Filter } from './list-view';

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

/** With all its options chosen at first, as where learners take away what they don't want to see. */
export const allChosen = <T>(filter: Filter<T>): Filter<T> => ({
  ...filter,
  usual: filter.options.map(({ value }) => value),
});
