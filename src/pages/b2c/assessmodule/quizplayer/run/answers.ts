import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import {
  type DroppedOption,
  isSubjective,
  type QuizOption,
  type QuizQuestion,
  QuestionType,
} from '../quiz';

/** A field with blanks alone is empty, and so is markup without a text. */
export const isBlank = (text: unknown): boolean =>
  String(text ?? '')
    .replace(/<[^>]*>|&nbsp;/g, '')
    .trim() === '';

/**
 * The question with the learner's answer in it: whether an option is ticked, or what was typed into
 * its field.
 */
export function answered(
  question: QuizQuestion,
  optionId: Id,
  value: boolean | string,
): QuizQuestion {
  return withOptions(question, (option) => {
    const isMeant = isSame(option.id, optionId);
    switch (question.questionTypeId) {
      case QuestionType.single:
        return { ...option, selected: isMeant, otherValue: isMeant ? option.id : '' };
      case QuestionType.multiple:
        return { ...option, selected: isMeant ? value === true : !!option.selected };
      default: {
        const otherValue = isMeant ? String(value) : option.otherValue;
        return { ...option, otherValue, selected: !isEmpty(question, otherValue) };
      }
    }
  });
}

function withOptions(
  question: QuizQuestion,
  change: (option: QuizOption) => QuizOption,
): QuizQuestion {
  const options = question.options.map(change);
  return { ...question, options, isQuestionSeen: true, answered: options.some(isSelected) };
}

/** Only free text has markup: in a typed field "<b>" is the answer itself. */
const isEmpty = (question: QuizQuestion, text: unknown): boolean =>
  isSubjective(question) ? isBlank(text) : String(text ?? '').trim() === '';

const isSelected = ({ selected }: QuizOption): boolean => selected === true;

/** What lies on a matching question's target. */
export const droppedOn = (target: QuizOption): DroppedOption[] =>
  Array.isArray(target.otherValue) ? target.otherValue : [];

/** Lays an option on a target, or takes it back; a second time changes nothing. */
export const dropped = (
  question: QuizQuestion,
  targetId: Id,
  optionId: Id,
  isThere = true,
): QuizQuestion =>
  withOptions(question, (target) => {
    if (!isSame(target.id, targetId)) return target;
    const others = droppedOn(target).filter(({ selectedId }) => !isSame(selectedId, optionId));
    const otherValue = isThere ? [...others, { selectedId: optionId }] : others;
    return { ...target, otherValue, selected: otherValue.length > 0 };
  });

/** What nobody has written stands as a blank, so that whoever marks the test finds every field. */
export const handedIn = (question: QuizQuestion): QuizQuestion =>
  isSubjective(question)
    ? {
        ...question,
        answered: true,
        options: question.options.map((option) =>
          option.selected ? option : { ...option, selected: true, otherValue: ' ' },
        ),
      }
    : question;

/** The chosen options as the server reads them: "0" seen and not answered, "-1" never seen. */
export function selectedIds(question: QuizQuestion): string {
  if (!question.answered) return question.isQuestionSeen ? '0' : '-1';
  return question.options
    .filter(isSelected)
    .map(({ id }) => id)
    .join(',');
}

/** Each option stands as it should. What was typed or matched is compared by nobody. */
export const isCorrect = (question: QuizQuestion): boolean =>
  question.options.every(({ selected, isAnswer }) => selected === isAnswer);
