/*
 * Checks with tables of examples how the server's status words become a standing, which statuses
 * the lists of a kind tell apart, and where a percentage changes from one status to the next.
 */
import { isDone, standingOf, statusAt, statusesOf } from './standing';

it.each<[unknown, string, string]>([
  ['NOTSTARTED', 'NOTSTARTED', 'not begun'],
  ['Not Started', 'NOTSTARTED', 'not begun'],
  ['', 'NOTSTARTED', 'not begun'],
  [null, 'NOTSTARTED', 'not begun'],
  ['In Progress', 'INPROGRESS', 'begun'],
  ['InProgress', 'INPROGRESS', 'begun'],
  ['Failed', 'NOT_PASSED_YET', 'begun'],
  ['PASSED ', 'PASSED', 'done'],
  ['completed', 'COMPLETED', 'done'],
  ['Present', 'PRESENT', 'done'],
  // What no row knows shows as the server wrote it, and counts as nothing.
  [' Sent back ', 'Sent back', 'not begun'],
  ['constructor', 'constructor', 'not begun'],
  [7, '7', 'not begun'],
])('the status %j reads "%s" and is %s', (status, text, meaning) => {
  const standing = standingOf(status);
  // Done is asked first, so a standing that is both begun and done counts as done.
  const told = standing.isDone ? 'done' : standing.isBegun ? 'begun' : 'not begun';
  expect([standing.text, told]).toEqual([text, meaning]);
  expect(isDone(status)).toBe(meaning === 'done');
});

// The words are joined in the order in which they come, so a changed order fails as a missing word
// does.
it.each([
  ['course', 'notstarted inprogress completed'],
  ['test', 'notstarted failed passed'],
  ['path', 'notstarted inprogress completed'],
] as const)('lists of every %s tell apart: %s', (kind, words) => {
  expect(
    statusesOf(kind)
      .map(({ value }) => value)
      .join(' '),
  ).toBe(words);
});

// Having 0 percent already counts as begun, and 99.5 isn't rounded up to completed.
it.each<[unknown, string]>([
  [null, 'notstarted'],
  [-1, 'notstarted'],
  [0, 'inprogress'],
  ['99.5', 'inprogress'],
  [100, 'completed'],
  [150, 'completed'],
  ['NA', 'notstarted'],
])('%j percent are the status "%s"', (percentage, status) => {
  expect(statusAt(percentage)).toBe(status);
});
