/*
 * Checks what is settled before a learner starts or goes on: the instructions, the clock and its
 * seconds, the size of a page, the time left after a break and the order of the questions. Each
 * test changes only the settings it is about and takes the rest from the shared quiz defaults,
 * such as the passing score of 60. Chance is passed in as a function, so a mixed order can be
 * foretold exactly.
 */
import type { QuizConfig } from '../quiz';
import { instructionsOf } from './instructions';
import { grouped, mixed } from './order';
import { question, quiz } from './testing';
import { clockOf, durationRemain, limitAfterResume, pageSizeOf, timeFor } from './timing';

const ids = ({ questions }: { questions: { id: unknown }[] }) => questions.map(({ id }) => id);

describe('instructions', () => {
  const duration = '<li>The total duration of the Assessment is {{assess_duration}} minutes.</li>';
  const certificate = '<li>You will be awarded with certificate on passing the Assessment.</li>';
  // The duration and the certificate each have a list item of their own, because the whole item
  // has to vanish when it doesn't apply.
  const text = `{{assess_totalquestions}} at {{assess_passing_percentage}}${duration}${certificate}`;
  const tenQuestions = Array.from({ length: 10 }, (_, id) => question(id, 1, ['yes']));

  // With a fixed time per question the duration is worked out: 10 questions of 45 seconds are 7.5
  // minutes, 10 of 4 are 40 seconds. The pattern `/{.*}/` replaces the marker alone; `/{.*s/` runs
  // on to the last "s" and so takes the word "minutes" with it.
  test.each<[Partial<QuizConfig>, boolean, string]>([
    [{ duration: 20 }, true, `10 at 60${duration.replace(/{.*}/, '20')}${certificate}`],
    [{ duration: 1 }, true, `10 at 60${duration.replace(/{.*s/, '1 minute')}${certificate}`],
    [{ duration: 0 }, true, `10 at 60${certificate}`],
    [
      { TimeBaseAssessment: 'fixed', assessmentQuestiontime: 45 },
      false,
      `10 at 60${duration.replace(/{.*}/, '7.5')}`,
    ],
    [
      { TimeBaseAssessment: 'fixed', assessmentQuestiontime: 4 },
      false,
      `10 at 60${duration.replace(/{.*s/, '40 seconds')}`,
    ],
    [{ TimeBaseAssessment: 'question level' }, false, '10 at 60'],
  ])('%o', (config, IsCertificate, expected) => {
    // The text is given URI-encoded, so the expected strings also prove that it gets decoded.
    const instruction = encodeURIComponent(text);
    const given = { ...quiz(tenQuestions, { ...config, instruction }), IsCertificate };
    expect(instructionsOf(given)).toBe(expected);
  });
});

test('time runs for the test, for each question or not at all', () => {
  // An empty `displayResultType` gives one clock for the test even with a fixed time per question;
  // only with a type set does `TimeBaseAssessment` decide.
  const clocks: [Partial<QuizConfig>, string][] = [
    [{ showClock: false }, 'none'],
    [{ displayResultType: '', TimeBaseAssessment: 'fixed' }, 'test'],
    [{ displayResultType: 'Immediate', TimeBaseAssessment: 'no' }, 'test'],
    [{ displayResultType: 'Immediate', TimeBaseAssessment: 'fixed' }, 'question'],
    [{ displayResultType: 'Immediate', TimeBaseAssessment: 'question level' }, 'question'],
    [{ displayResultType: 'Immediate', TimeBaseAssessment: '' }, 'none'],
  ];
  for (const [config, expected] of clocks) expect(clockOf(quiz([], config).config)).toBe(expected);

  const { config } = quiz([], { TimeBaseAssessment: 'question level' });
  // A question's own time counts from 5 seconds up; below that, or without one, the default of 30
  // holds.
  const times = [undefined, '', 4, 5].map((Question_time) =>
    timeFor(question(1, 1, [], { Question_time }), config),
  );
  expect(times).toEqual([30, 30, 30, 5]);
  expect(pageSizeOf(quiz([], { pageSize: 5 }).config)).toBe(5);
  expect(pageSizeOf(quiz([], { pageSize: 5, autoMove: true }).config)).toBe(1);
});

test('a saved attempt goes on with the time that was left', () => {
  const questions = [question(1, 1, ['yes']), question(2, 1, ['yes'])];
  const perQuestion = { displayResultType: 'Immediate', TimeBaseAssessment: 'fixed' };
  // Saves and resumes in one go, so the seconds put in should come out again. Per question, 12
  // seconds left of 30 means 18 used: 600 - 18 = 582 is saved, and 30 - (600 - 582) gives 12.
  const left = (config: Partial<QuizConfig>, secondsLeft: number | null) => {
    const saved = quiz(questions, { duration: 600, ...config });
    const pager = { index: 1, size: 1, count: 2 };
    const remain = durationRemain(saved, 1, secondsLeft);
    return limitAfterResume({ quiz: saved, pager, durationRemain: remain, timeElapsed: 0 });
  };
  expect(left({}, 250)).toBe(250);
  // Time that ran out comes back as 1, because a limit of 0 means that there is none.
  expect(left({}, 0)).toBe(1);
  expect(left(perQuestion, 12)).toBe(12);
  expect(left({ showClock: false }, null)).toBe(0);
});

describe('the order of the questions', () => {
  // Odd ids lie in category 1 and even ones in category 0. Question 1 alone keeps its options in
  // place.
  const questions = [1, 2, 3, 4].map((id) =>
    question(id, 1, ['a', 'b', 'c'], { categoryId: id % 2, shuffleOptions: id > 1 }),
  );

  test('is mixed, but for options that keep theirs', () => {
    // With 0 each time, the expected order is the old one with its first item moved to the end.
    const random = () => 0;
    const given = quiz(questions, { shuffleQuestions: true, shuffleOptions: true });
    const after = mixed(given, random);
    expect(ids(after)).toEqual([2, 3, 4, 1]);
    // `toBe` asks for the very same array, not merely for equal options.
    expect(after.questions.at(-1)!.options).toBe(questions[0]!.options);
    expect(after.questions[0]!.options.map(({ name }) => name)).toEqual(['b', 'c', 'a']);
    expect(mixed(quiz(questions), random).questions).toEqual(questions);
  });

  test('follows the categories, and what lies in none is left out', () => {
    // The sequences are text: compared as such, "10" would come before "9". Category 1 has to
    // lead, so they must be compared as numbers.
    const categories = [
      { id: 0, name: '', sequence: '10', categoryOrComplexity: 'Category', cutOff: 0 },
      { id: 1, name: '', sequence: '9', categoryOrComplexity: 'Category', cutOff: 0 },
      { id: 7, name: '', sequence: '1', categoryOrComplexity: 'Complexity', cutOff: 0 },
    ] as const;
    // Category 7 is a complexity, not a category to group by, so this question drops out despite
    // its low sequence.
    const stray = question(5, 1, ['a'], { categoryId: 7 });
    const config = { categories: [...categories], categoryGrouping: true };
    expect(ids(grouped(quiz([...questions, stray], config)))).toEqual([1, 3, 2, 4]);
  });
});
