/*
 * Checks when a closed document counts as completed, and which size the zoom buttons lead to.
 */
import { nextZoom, readingOf } from './reading';

it.each<[string, [number, number | null, string], string]>([
  ['read to the end', [12, 12, 'InProgress'], 'Completed'],
  ['left on the last page but one', [11, 12, 'InProgress'], 'InProgress'],
  ['of one page', [1, 1, ''], 'Completed'],
  ['completed before', [2, 12, 'Completed'], 'Completed'],
  ['closed before it had loaded', [1, null, 'Not Started'], 'InProgress'],
])('a document %s', (_, reading, status) => {
  expect(readingOf(...reading)).toEqual({ currentpdfpage: reading[0], status });
});

// Beyond either end the last size holds, so minus from 0.05 even goes up to 0.1.
it.each([
  [0.62, 'plus', 0.75],
  [0.75, 'plus', 1],
  [0.62, 'minus', 0.35],
  [3, 'plus', 3],
  [0.05, 'minus', 0.1],
] as const)('from %s one step %s: %s', (factor, direction, expected) => {
  expect(nextZoom(factor, direction)).toBe(expected);
});
