/*
 * Checks how answered questions become an outcome, category scores, the record for the server and
 * the counts that the learner sees. Two small builders give a question that is already answered
 * rightly or wrongly, and the quiz defaults fill in whatever a case doesn't name. The table of
 * outcomes is judged against a fixed `now`, so its release dates don't depend on the day of the
 * run.
 */
import type { QuizConfig, QuizQuestion } from '../quiz';
import { answered } from './answers';
import { attemptOf, categoryScores, resultOf, scoreOf } from './score';
import { question, quiz } from './testing';

/**
 * `id * 10` is the id of the first option, the one with "+"; `wrong` adds 1 and so picks the
 * second.
 */
const right = (id: number, score: number, more?: Partial<QuizQuestion>) =>
  answered(question(id, 1, ['+yes', 'no'], { score, ...more }), id * 10, true);
const wrong = (id: number, score: number, more?: Partial<QuizQuestion>) =>
  answered(question(id, 1, ['+yes', 'no'], { score, ...more }), id * 10 + 1, true);
/**
 * Type 5 counts as free text. Its 4 marks go into the total although nobody can reach them here.
 */
const essay = question(9, 5, ['text'], { score: 4 });

/**
 * 7 / 9 is 77.8 %, rounded to 78: enough for a passing score of 78, too little for 79.
 */
const sevenOfNine = [right(1, 7), wrong(2, 2)];
const yesterday = '2027-01-01T09:00:00';
const now = new Date('2027-01-02T09:00:00');

test.each<[string, Partial<QuizConfig>, QuizQuestion[], string]>([
  ['7 marks of 9 are 78 %', { passingScore: 78 }, sevenOfNine, 'passed'],
  ['one percent too few', { passingScore: 79 }, sevenOfNine, 'failed'],
  ['without marks nobody passes', { passingScore: 0 }, [right(1, 0)], 'failed'],
  ['an unknown way to count', { scoreDisplayType: '' }, sevenOfNine, 'failed'],
  ['free text that nobody has read yet', {}, [right(1, 4), essay], 'review'],
  [
    'free text is read before the result',
    { displayResultType: 'Immediate' },
    [right(1, 9), essay],
    'review',
  ],
  ['at once', { displayResultType: 'Immediate' }, sevenOfNine, 'passed'],
  [
    'before its release',
    { displayResultType: 'Delayed', resultDateAndTime: '2027-01-03T09:00:00' },
    sevenOfNine,
    'review',
  ],
  [
    'after its release',
    { displayResultType: 'Delayed', resultDateAndTime: yesterday },
    sevenOfNine,
    'passed',
  ],
  [
    'free text after its release',
    { displayResultType: 'Delayed', resultDateAndTime: yesterday },
    [right(1, 9), essay],
    'review',
  ],
  [
    'a result that stays with the organisation',
    { displayResultType: 'NORESULT' },
    sevenOfNine,
    'withheld',
  ],
])('the result: %s', (_name, config, questions, outcome) => {
  expect(resultOf(quiz(questions, config), now).outcome).toBe(outcome);
});

test('each category with a cut-off must reach it', () => {
  const category = (id: number, cutOff: number) =>
    ({ id, name: '', sequence: id, categoryOrComplexity: 'Category', cutOff }) as const;
  // Category 1 reaches 6 of 10, 60 % against 50; category 2 reaches 70 of 100, below its 80.
  // Category 3 has no cut-off and category 4 no questions, so neither is listed. Overall 76 of 110
  // is 69 %, above the 60 asked for, so category 2 alone makes the test fail.
  const categories = [category(1, 50), category(2, 80), category(3, 0), category(4, 10)];
  const taken = quiz(
    [
      right(1, 6, { categoryId: 1 }),
      wrong(2, 4, { categoryId: 1 }),
      right(3, 70, { categoryId: 2 }),
      wrong(4, 30, { categoryId: 2 }),
    ],
    { categories, passingScore: 60 },
  );
  expect(categoryScores(taken).map(({ isReached }) => isReached)).toEqual([true, false]);
  expect(resultOf(taken).outcome).toBe('failed');
  const attempt = attemptOf(taken, { domainID: '1', totalDuration: '00:00:09', submitStatus: '' });
  // Marks, not percentages, and a comma after the last entry too.
  expect(attempt.categoryCutOff).toBe('1|6#10,2|70#100,');
});

test('the server hears of free text with what was typed, and of the rest by ids alone', () => {
  const run = { domainID: '1', totalDuration: '00:01:00', submitStatus: '' } as const;
  // Question 2 has no answer: it is still sent, with -1 as its selected option.
  const objective = attemptOf(quiz([right(1, 2), question(2, 1, ['+yes'])]), run);
  expect(objective).toMatchObject({ status: 'Completed', assessmenttype: 'objective', score: 2 });
  expect(objective.answers).toEqual([
    { questionId: 1, answered: true, selectedOptionID: '10', option: [] },
    { questionId: 2, answered: false, selectedOptionID: '-1', option: [] },
  ]);
  // The total of 6 holds the essay's 4 marks, while the score of 2 comes from the other question
  // alone.
  const written = attemptOf(quiz([right(1, 2), answered(essay, 90, 'So.')]), run);
  expect(written).toMatchObject({ status: 'Under evaluation', score: 2, outOfMark: 6 });
  expect(written.answers[1]!.option).toMatchObject([{ selected: true, otherValue: 'So.' }]);
});

test('the learner sees how many answers were right', () => {
  // Question 3 was left open, so it is neither answered nor wrong.
  const score = scoreOf([...sevenOfNine, question(3, 1, ['+yes'])]);
  expect(score).toMatchObject({ totalAnswerdCount: 2, correctCount: 1, wrongCount: 1 });
});
