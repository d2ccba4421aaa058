import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import type { QuizOption, QuizQuestion } from '../quiz';
import { droppedOn } from '../run/answers';

export interface MatchingBoard {
  targets: { option: QuizOption; placed: QuizOption[] }[];
  /** What can still be laid on a target. */
  pool: QuizOption[];
  /** There are more targets than options, so that each option may lie on several. */
  isReusable: boolean;
}

/** How a matching question stands. */
export function boardOf({ options }: QuizQuestion): MatchingBoard {
  const movable = options.filter(({ isLeft }) => !isLeft);
  const placedOn = (target: QuizOption) =>
    movable.filter(({ id }) => droppedOn(target).some(({ selectedId }) => isSame(selectedId, id)));
  const targets = options
    .filter(({ isLeft }) => isLeft)
    .map((option) => ({ option, placed: placedOn(option) }));
  const isReusable = movable.length < targets.length;
  const used = isReusable ? [] : targets.flatMap(({ placed }) => placed);
  return { targets, pool: movable.filter((option) => !used.includes(option)), isReusable };
}

/** The targets that an option has to leave when it is laid on another one. */
export const leftBehind = ({ isReusable, targets }: MatchingBoard, optionId: Id): Id[] =>
  isReusable
    ? []
    : targets
        .filter(({ placed }) => placed.some(({ id }) => id === optionId))
        .map(({ option }) => option.id);
