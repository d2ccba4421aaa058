/*
 * Builds questions and quizzes with complete defaults, so that a test names only what it is about.
 * Option ids come from the question's id and the place, 10 and 11 for question 1, and tests pick
 * answers by them; more than ten options would run into the ids of the next question.
 */
import type { Quiz, QuizConfig, QuizOption, QuizQuestion } from '../quiz';

/** A question for tests: each option by name, "+" in front of a right one. */
export const question = (
  id: number,
  questionTypeId: number,
  options: string[],
  more: Partial<QuizQuestion> = {},
): QuizQuestion => ({
  id,
  name: `Question ${id}`,
  questionTypeId,
  score: 1,
  isQuestionSeen: false,
  options: options.map((name, place): QuizOption => ({
    id: id * 10 + place,
    questionId: id,
    name,
    isAnswer: name.startsWith('+'),
  })),
  ...more,
});

/**
 * The given config is spread last and wins. The spread is shallow, so `categories` replaces the
 * whole list.
 */
export const quiz = (questions: QuizQuestion[], config: Partial<QuizConfig> = {}): Quiz => ({
  id: 5,
  name: 'Fire & smoke',
  IsCertificate: true,
  config: {
    allowBack: true,
    allowReview: true,
    autoMove: false,
    duration: 10,
    pageSize: 1,
    shuffleQuestions: false,
    shuffleOptions: false,
    showClock: true,
    passingScore: 60,
    scoreDisplayType: 'Highest Score',
    isShowReport: true,
    LinearMode: false,
    skipQuestions: true,
    IsResume: true,
    displayResultType: '',
    resultDateAndTime: '',
    TimeBaseAssessment: 'no',
    assessmentQuestiontime: 30,
    categoryGrouping: false,
    showCategory: false,
    showCategoryCutOff: false,
    showComplexity: false,
    categories: [],
    instruction: '',
    assessmentPassFeedBack: '',
    assessmentFailFeedBack: '',
    IsAudioMandatory: true,
    ...config,
  },
  questions,
});
