import { _ } from '@ngx-translate/core';
import type { IconName } from '@/ui/icons';
import { escapeHtml } from '@/wire/html-text';
import { kindOf, type QuizOption, type QuizQuestion } from '../quiz';
import { isBlank, isCorrect } from '../run/answers';
import { boardOf } from './matching-board';

/** One answer as the review shows it, as HTML. */
interface ReviewedAnswer {
  letter: string;
  text: string;
  /** The option's picture, sound or film. */
  media?: string | null;
  /** The field or the target that it belongs to. */
  of?: QuizOption;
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

const shown = ({ name, imgUrl }: QuizOption, sign = ''): ReviewedAnswer => ({
  letter: sign,
  text: name,
  media: imgUrl,
});

function ownAnswers(question: QuizQuestion): ReviewedAnswer[] {
  const kind = kindOf(question);
  if (kind === 'matching') {
    return boardOf(question).targets.flatMap(({ option, placed }) =>
      placed.map((one) => ({ ...shown(one), of: option })),
    );
  }
  return question.options.flatMap((option, place, { length }): ReviewedAnswer[] => {
    if (!option.selected) return [];
    if (kind === 'choice') return [shown(option, letter(place))];
    const text = String(option.otherValue);
    if (kind === 'essay' && isBlank(text)) return [];
    const of = length > 1 ? option : undefined;
    return [{ letter: '', text: kind === 'essay' ? text : escapeHtml(text), of }];
  });
}

/** What the learner answered, and what would have been right. */
export function reviewed(question: QuizQuestion, number: number): ReviewedQuestion {
  const kind = kindOf(question);
  const right =
    kind === 'choice'
      ? question.options.flatMap((option, place) =>
          option.isAnswer ? shown(option, letter(place)) : [],
        )
      : [];
  const verdict =
    kind === 'essay'
      ? ({ verdict: _('ANSWER_TO_READ'), icon: 'person', look: '' } as const)
      : question.answered && isCorrect(question)
        ? ({ verdict: _('ANSWER_RIGHT'), icon: 'check', look: 'good' } as const)
        : ({ verdict: _('ANSWER_WRONG'), icon: 'close', look: 'bad' } as const);
  return { question, number, ...verdict, own: ownAnswers(question), right };
}
