/*
 * Turns the questions of a quiz, with the answers they carry, into marks, an outcome and the
 * record for the server. `scoreOf` does the counting for a list of questions; `categoryScores`
 * runs it on one category at a time, and both `resultOf` and `attemptOf` draw on the two. Nothing
 * is kept between calls: the marks are counted anew from the quiz that is passed in.
 */
import type { Id } from '@/core/learning/courses/course-record';
import { decoded } from '@/core/navigation/web-address';
import { isSame } from '@/wire/answers';
import {
  type AssessmentAttemptStatus,
  isSubjective,
  type Quiz,
  type QuizCategory,
  type QuizQuestion,
} from '../quiz';
import { isCorrect, selectedIds } from './answers';

/**
 * A score that is missing or no number counts as 0, so that it can't turn the whole sum into NaN.
 */
const marksOf = (questions: QuizQuestion[]): number =>
  questions.reduce((sum, { score }) => sum + (Number(score) || 0), 0);

/** Halves go up. Without any marks nobody reaches anything. */
const percentOf = (marks: number, outOf: number): number =>
  outOf > 0 ? Math.round((marks / outOf) * 100) : 0;

/** Free text is marked by people, so it brings no marks here. */
const isScored = (question: QuizQuestion): boolean =>
  !isSubjective(question) && question.answered === true;

/**
 * The total takes in open questions and free text as well, so both lower the percentage, while the
 * counts of right and wrong cover only what was answered and can be scored here.
 */
export function scoreOf(questions: QuizQuestion[]) {
  const scored = questions.filter(isScored);
  const correct = scored.filter(isCorrect);
  // Marks reached, of all there are.
  const [currentScore, totalMarks] = [marksOf(correct), marksOf(questions)];
  return {
    currentScore,
    totalMarks,
    percentage: percentOf(currentScore, totalMarks),
    totalAnswerdCount: scored.length,
    correctCount: correct.length,
    wrongCount: scored.length - correct.length,
  };
}

/**
 * `cutOff` is a percentage and is held against the rounded `categoryWisePercentage`, not against
 * `score`.
 */
export interface CategoryScore {
  categoryId: Id;
  name: string;
  score: number;
  categoryTotalMarks: number;
  categoryWisePercentage: number;
  cutOff: number;
  isReached: boolean;
}

/** The categories that ask for a result of their own. */
export function categoryScores({ config, questions }: Quiz): CategoryScore[] {
  const scoreIn = ({ id, name, cutOff }: QuizCategory): CategoryScore => {
    const score = scoreOf(questions.filter(({ categoryId }) => isSame(categoryId, id)));
    return {
      categoryId: id,
      name,
      score: score.currentScore,
      categoryTotalMarks: score.totalMarks,
      categoryWisePercentage: score.percentage,
      cutOff,
      isReached: score.percentage >= cutOff,
    };
  };
  // A category without marks must go: its 0 % could never reach a cut-off above 0, and everybody
  // would fail.
  return config.categories
    .filter(({ categoryOrComplexity, cutOff }) => categoryOrComplexity === 'Category' && cutOff > 0)
    .map(scoreIn)
    .filter(({ categoryTotalMarks }) => categoryTotalMarks > 0);
}

/**
 * These names only decide whether passing is possible. They don't change how marks are counted
 * here, and with a name outside the list nobody passes.
 */
const knownScoreTypes = [
  'First Attempt Score',
  'Highest Score',
  'Latest Attempt Score',
  'Average Score',
];

/**
 * Feedback and report come only with "passed" or "failed"; the other two outcomes leave them empty
 * and false.
 */
export interface QuizResult {
  /** "review": somebody has yet to mark it, or to release it. "withheld": nobody tells the learner. */
  outcome: 'passed' | 'failed' | 'review' | 'withheld';
  /** HTML. */
  feedback: string;
  /** The learner may see the score. */
  hasReport: boolean;
}

/**
 * The order of the checks matters: a withheld result stays withheld even if free text waits to be
 * marked.
 */
export function resultOf(quiz: Quiz, now = new Date()): QuizResult {
  const { config } = quiz;
  const type = config.displayResultType || '';
  if (type === 'NORESULT') return { outcome: 'withheld', feedback: '', hasReport: false };

  // A date that can't be read compares as false, so a delayed result without a valid date stays in
  // review.
  const isReleased = type !== 'Delayed' || new Date(config.resultDateAndTime) <= now;
  if (quiz.questions.some(isSubjective) || !isReleased) {
    return { outcome: 'review', feedback: '', hasReport: false };
  }

  const { percentage, totalMarks } = scoreOf(quiz.questions);
  // The percentage is already rounded, so 7 marks of 9 pass at 78. Without categories that have a
  // cut-off, `every` is true and only the whole test counts.
  const hasPassed =
    totalMarks > 0 &&
    percentage >= config.passingScore &&
    knownScoreTypes.includes(config.scoreDisplayType) &&
    categoryScores(quiz).every(({ isReached }) => isReached);
  const feedback = hasPassed ? config.assessmentPassFeedBack : config.assessmentFailFeedBack;
  // A `displayResultType` that isn't empty opens the report whatever `isShowReport` says.
  return {
    outcome: hasPassed ? 'passed' : 'failed',
    feedback: decoded(feedback ?? ''),
    hasReport: type !== '' || config.isShowReport,
  };
}

/** How the attempt stands, for the server. */
export function attemptOf(
  quiz: Quiz,
  run: Pick<AssessmentAttemptStatus, 'domainID' | 'totalDuration' | 'submitStatus'>,
): AssessmentAttemptStatus {
  // One free text question is enough, answered or not. It changes the status, the type and whether
  // options are sent along, since typed text is kept in them.
  const needsMarking = quiz.questions.some(isSubjective);
  const { currentScore, totalMarks } = scoreOf(quiz.questions);
  // Under evaluation, `score` holds just the marks that could be counted here, while `outOfMark`
  // covers all questions. A category with 6 of 10 marks becomes `1|6#10,`.
  return {
    answers: quiz.questions.map((question) => ({
      questionId: question.id,
      answered: !!question.answered,
      selectedOptionID: selectedIds(question),
      option: needsMarking ? question.options : [],
    })),
    assessmentId: Number(quiz.id),
    status: needsMarking ? 'Under evaluation' : 'Completed',
    score: currentScore,
    domainID: run.domainID,
    totalDuration: run.totalDuration,
    outOfMark: totalMarks,
    assessmenttype: needsMarking ? 'subjective' : 'objective',
    categoryCutOff: categoryScores(quiz)
      .map((one) => `${one.categoryId}|${one.score}#${one.categoryTotalMarks},`)
      .join(''),
    submitStatus: run.submitStatus,
  };
}
