import { _ } from '@ngx-translate/core';
import type { IconName } from '@/ui/icons';
import { isMatching, isSubjective, type QuizQuestion, QuestionType } from '../quiz';
import { isBlank, isCorrect } from '../run/answers';
import { boardOf } from './matching-board';

/** One answer as the review shows it, as HTML. */
interface ReviewedAnswer {
  letter: string;
  text: string;
  /** The field or the target that it belongs to. */
  of?: string;
}

export interface ReviewedQuestion {
  question: QuizQuestion;
  number: number;
  verdict: string;
  icon: IconName;
  /** How the verdict's tag looks. */
  look: string;
  own: ReviewedAnswer[];
  /** None where nobody but a person can tell. */
  right: ReviewedAnswer[];
}

/** Letters count the options in the order shown. */
const letter = (place: number): string => String.fromCharCode(65 + place);

const asText = (typed: unknown): string => {
  const text = new Option(String(typed ?? ''));
  return text.innerHTML;
};

function ownAnswers(question: QuizQuestion): ReviewedAnswer[] {
  const { options, questionTypeId } = question;
  if (isMatching(question)) {
    return boardOf(question).targets.flatMap(({ option, placed }) =>
      placed.map(({ name }) => ({ letter: '', text: name, of: option.name })),
    );
  }
  const isChoice =
    questionTypeId === QuestionType.single || questionTypeId === QuestionType.multiple;
  return options.flatMap((option, place): ReviewedAnswer[] => {
    if (!option.selected) return [];
    if (isChoice) return [{ letter: letter(place), text: option.name }];
    if (isBlank(option.otherValue) && isSubjective(question)) return [];
    const text = isSubjective(question) ? String(option.otherValue) : asText(option.otherValue);
    return [{ letter: '', text, of: options.length > 1 ? option.name : '' }];
  });
}

/** What the learner answered, and what would have been right. */
export function reviewed(question: QuizQuestion, number: number): ReviewedQuestion {
  const { options, questionTypeId } = question;
  const isChoice =
    questionTypeId === QuestionType.single || questionTypeId === QuestionType.multiple;
  const right = isChoice
    ? options.flatMap(({ isAnswer, name }, place) =>
        isAnswer ? { letter: letter(place), text: name } : [],
      )
    : [];
  const verdict = isSubjective(question)
    ? ({ verdict: _('ANSWER_TO_READ'), icon: 'person', look: '' } as const)
    : question.answered && isCorrect(question)
      ? ({ verdict: _('ANSWER_RIGHT'), icon: 'check', look: 'good' } as const)
      : ({ verdict: _('ANSWER_WRONG'), icon: 'close', look: 'bad' } as const);
  return { question, number, ...verdict, own: ownAnswers(question), right };
}
