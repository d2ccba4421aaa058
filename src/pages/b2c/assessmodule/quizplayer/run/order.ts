import { isSame } from '@/wire/answers';
import type { Quiz, QuizQuestion } from '../quiz';

/** Every order is as likely as any other. */
function shuffled<T>(list: readonly T[], random: () => number): T[] {
  const mixed = [...list];
  for (let last = mixed.length - 1; last > 0; last--) {
    const other = Math.floor(random() * (last + 1));
    [mixed[last], mixed[other]] = [mixed[other]!, mixed[last]!];
  }
  return mixed;
}

/** Mixes questions and options as far as the assessment wants it. */
export function mixed(quiz: Quiz, random = Math.random): Quiz {
  const { shuffleOptions, shuffleQuestions } = quiz.config;
  const mix = (question: QuizQuestion): QuizQuestion =>
    shuffleOptions && question.shuffleOptions !== false
      ? { ...question, options: shuffled(question.options, random) }
      : question;
  const questions = quiz.questions.map(mix);
  return { ...quiz, questions: shuffleQuestions ? shuffled(questions, random) : questions };
}

/**
 * Puts the questions together by category where the assessment wants it. One that lies in no
 * category is then no part of the quiz.
 */
export function grouped(quiz: Quiz): Quiz {
  if (!quiz.config.categoryGrouping) return quiz;
  const categories = quiz.config.categories.toSorted(
    (one, other) => Number(one.sequence) - Number(other.sequence),
  );
  const questions = categories
    .filter(({ categoryOrComplexity }) => categoryOrComplexity !== 'Complexity')
    .flatMap(({ id }) => quiz.questions.filter(({ categoryId }) => isSame(categoryId, id)));
  return { ...quiz, config: { ...quiz.config, categories }, questions };
}
