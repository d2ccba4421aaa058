import type { Id } from '@/core/learning/courses/course-record';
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
  const targets = options.filter(({ isLeft }) => isLeft);
  const movable = options.filter(({ isLeft }) => !isLeft);
  const isOn = (target: QuizOption) => (option: QuizOption) =>
    droppedOn(target).some(({ selectedId }) => String(selectedId) === String(option.id));
  const isReusable = movable.length < targets.length;
  return {
    targets: targets.map((option) => ({ option, placed: movable.filter(isOn(option)) })),
    pool: isReusable
      ? movable
      : movable.filter((option) => !targets.some((target) => isOn(target)(option))),
    isReusable,
  };
}

/** The targets that an option has to leave when it is laid on another one. */
export const leftBehind = ({ isReusable, targets }: MatchingBoard, optionId: Id): Id[] =>
  isReusable
    ? []
    : targets
        .filter(({ placed }) => placed.some(({ id }) => id === optionId))
        .map(({ option }) => option.id);
