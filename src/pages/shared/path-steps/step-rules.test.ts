/*
 * Pins down how the rows of a learning path become the stages of its bar. The first tests cover
 * the parts that `pathSteps` builds on, namely whether a status meets a condition and how a step's
 * records are read. The others run `pathSteps` over one path of four steps, cut short or mixed
 * with steps that have no page.
 */
import {
  checkIfStepAlreadyCompleted,
  pathSteps,
  readStepDetails,
  type StepRow,
} from './step-rules';

// "Passed" meets "COMPLETED" without being named in it, as some statuses are enough for any
// condition. An empty status has to be ruled out explicitly, because every text includes the empty
// one.
it.each([
  ['COMPLETED', 'Completed', true],
  ['COMPLETED', 'In Progress', false],
  ['IN PROGRESS', 'In Progress', true],
  ['IN PROGRESS', 'Completed', true],
  ['COMPLETED', 'Passed', true],
  ['0,1', '0', true],
  ['1', '0', false],
  ['COMPLETED', '', false],
])('a step that asks for %s and is %s: done %s', (condition, status, expected) =>
  expect(checkIfStepAlreadyCompleted(condition, status)).toBe(expected),
);

it('a description with quotation marks does not hide the rest', () => {
  // The quotation marks around "hello" are not escaped, so this is no valid JSON until the
  // description has been emptied.
  const details =
    '[{"CourseID":5,"Course_Status":"Completed","Description":"Say "hello", then go","Course_Keyword":""}]';
  expect(readStepDetails(details)).toMatchObject([{ CourseID: 5, Course_Status: 'Completed' }]);
  expect(readStepDetails('{')).toEqual([]);
});

describe('the steps of a learning path', () => {
  const step = (
    number: number,
    LP_STEP: string,
    record: object,
    CONDITION = 'COMPLETED',
  ): StepRow => ({
    LP_STEP,
    LP_STEP_NO: number,
    CONDITION,
    LP_COURSEID: number * 10,
    LP_CATEGORYID: 1,
    LP_BATCHID: LP_STEP === 'TMS' ? 5 : 0,
    StepDetails: JSON.stringify([record]),
  });
  // Step 2 is done although `Attended` is '0', because its condition accepts absence too. Step 3
  // is the first that isn't done, which makes it the active one and leaves step 4 without a class.
  const steps = [
    step(1, 'ELEARNING', {
      CourseID: 10,
      Course_Status: 'Completed',
      CourseCompletion_Date: '1/1',
    }),
    step(2, 'TMS', { Attended: '0', TrainingClosureDate: '2/1' }, 'ABSENT/PRESENT'),
    step(3, 'ASSESSMENT', { Assessment_Status: 'Failed', Assesment_Date: '3/1' }),
    step(4, 'ELEARNING', { CourseID: 40, Course_Status: 'NOTSTARTED' }),
  ];

  it('are done, next, or later', () => {
    const {
      steps: shown,
      bubblePosition,
      learningPathCompleteDate,
    } = pathSteps(steps, 'ELEARNING', 40);
    expect(shown.map(({ stepCSS }) => stepCSS)).toEqual([
      'completed_stages',
      'completed_stages',
      'LPactive_stage',
      '',
    ]);
    // The date is that of the last step that has one, here the failed test, done or not.
    expect([bubblePosition, learningPathCompleteDate]).toEqual([3, '3/1']);
  });

  it('without a page stand as the one before them, and are nobody’s next one', () => {
    const survey = (number: number) => step(number, 'SURVEY', { Course_Status: 'NOTSTARTED' });
    const [first, ...others] = steps;
    const { steps: shown, bubblePosition } = pathSteps(
      [survey(0), first!, survey(1), ...others, survey(5)],
      'ELEARNING',
      40,
    );
    // The survey in front has no step before it and stays empty; the one after step 1 takes over
    // 'completed_stages'.
    expect(shown.map(({ stepCSS }) => stepCSS)).toEqual([
      '',
      'completed_stages',
      'completed_stages',
      'completed_stages',
      'LPactive_stage',
      '',
      '',
    ]);
    expect(bubblePosition).toBe(3);
  });

  it('name the one of the page, and whether it is done', () => {
    // The id comes as text here and as a number in the row, and they still match.
    expect(pathSteps(steps, 'ELEARNING', '10')).toMatchObject({
      currentStepNo: 0,
      isCurrentDone: true,
    });
    expect(pathSteps(steps, 'ELEARNING', 40)).toMatchObject({
      currentStepNo: 3,
      isCurrentDone: false,
    });
    expect(pathSteps(steps, 'ELEARNING', 99)).toMatchObject({
      currentStepNo: -1,
      isCurrentDone: false,
    });
    expect(pathSteps(steps, 'ASSESSMENT', 30)).toMatchObject({ currentStepNo: 2 });
    // 40 is the id of a course, so it names no assessment.
    expect(pathSteps(steps, 'ASSESSMENT', 40)).toMatchObject({ currentStepNo: -1 });
    // A class is found by its batch, 5, and not by its `LP_COURSEID`, 20.
    expect(pathSteps(steps, 'TMS', 5)).toMatchObject({ currentStepNo: 1, isCurrentDone: true });
  });

  it('all lie open when all are done', () => {
    // No step is active, so the position stays at its start value of rows plus one: 2 + 1 = 3.
    expect(pathSteps(steps.slice(0, 2), 'ELEARNING', 10).bubblePosition).toBe(3);
  });
});
