/*
 * Holds `percentages` to tables of counts: six equal ones round to 17 each, so the last takes 100
 * - 85 = 15, and zeros alone give none.
 */
import { percentages } from './percentages';

it.each([
  [
    [1, 1, 1],
    [33, 33, 34],
  ],
  [
    [4, 1, 1, 1],
    [58, 14, 14, 14],
  ],
  [
    [5, 1, 1],
    [72, 14, 14],
  ],
  [
    [1, 7],
    [13, 87],
  ],
  [
    [1, 1, 1, 1, 1, 1],
    [17, 17, 17, 17, 17, 15],
  ],
  [
    [5, 3, 1, 1],
    [50, 30, 10, 10],
  ],
  [
    [0, 2, 0],
    [0, 100, 0],
  ],
  [[0, 0], []],
])('of %j counts each is %j percent', (counts, shares) => {
  expect(percentages(counts)).toEqual(shares);
});
