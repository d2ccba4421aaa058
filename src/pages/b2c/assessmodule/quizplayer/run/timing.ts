import type { Quiz, QuizConfig, QuizQuestion, QuizResumeRecord } from '../quiz';

/** Whether time runs for the whole test, for each question, or not at all. */
export function clockOf(config: QuizConfig): 'test' | 'question' | 'none' {
  const { displayResultType, showClock, TimeBaseAssessment } = config;
  if (!showClock) return 'none';
  if (!displayResultType || TimeBaseAssessment === 'no') return 'test';
  return ['fixed', 'question level'].includes(TimeBaseAssessment) ? 'question' : 'none';
}

/** The seconds that a question has to itself. */
export function timeFor(question: QuizQuestion, config: QuizConfig): number {
  const own = config.TimeBaseAssessment === 'question level' ? Number(question.Question_time) : 0;
  return own > 4 ? own : Number(config.assessmentQuestiontime) || 0;
}

/** How many questions a page shows. */
export const pageSizeOf = (config: QuizConfig): number =>
  config.autoMove || clockOf(config) === 'question' ? 1 : Math.max(1, Number(config.pageSize) || 1);

/**
 * What a saved attempt says of its time: the seconds left of the test. Where each question has a time
 * of its own it is the test's `duration` without the seconds that the question shown has used.
 */
export function durationRemain(
  { config, questions }: Quiz,
  index: number,
  secondsLeft: number | null,
): number {
  if (secondsLeft === null) return config.duration;
  if (clockOf(config) === 'test') return secondsLeft;
  return config.duration - (timeFor(questions[index]!, config) - secondsLeft);
}

/** The limit that a saved attempt goes on with; 0 for none. */
export function limitAfterResume({ quiz, pager, durationRemain }: QuizResumeRecord): number {
  const { config, questions } = quiz;
  const kind = clockOf(config);
  if (kind === 'none') return 0;
  // Time that was up as the window closed is up now, too.
  if (kind === 'test') return Math.max(1, durationRemain);
  const limit = timeFor(questions[pager.index]!, config);
  return limit && Math.max(1, limit - (config.duration - durationRemain || 0));
}
