/*
 * Checks when an option may lie on one target and when on several, by laying options on a made-up
 * question and reading the resulting board.
 */
import type { QuizQuestion } from '../quiz';
import { dropped } from '../run/answers';
import { question } from '../run/testing';
import { boardOf, leftBehind } from './matching-board';

/** Options 10, 11, ... : first the targets, then what is laid on them. */
function matching(targets: number, movable: number): QuizQuestion {
  const made = question(1, 4, Array<string>(targets + movable).fill('+'));
  const options = made.options.map((option, place) => ({ ...option, isLeft: place < targets }));
  return { ...made, options };
}
const ids = (options: { id: unknown }[]) => options.map(({ id }) => id);

it('an option lies on one target at a time', () => {
  // Targets are 10 and 11, options 12 to 14. With 3 options for 2 targets, 13 leaves the pool once
  // laid.
  const board = boardOf(dropped(matching(2, 3), 10, 13));
  expect(ids(board.targets[0]!.placed)).toEqual([13]);
  expect(ids(board.pool)).toEqual([12, 14]);
  expect([leftBehind(board, 13), leftBehind(board, 12)]).toEqual([[10], []]);
});

it('few options for many targets can be laid on several', () => {
  // Here 2 options serve 3 targets, so 13 stays in the pool and leaves no target.
  const board = boardOf(dropped(matching(3, 2), 10, 13));
  expect(ids(board.pool)).toEqual([13, 14]);
  expect(leftBehind(board, 13)).toEqual([]);
});
