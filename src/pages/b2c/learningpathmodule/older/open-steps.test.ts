/*
 * Checks the older player's rules on paths written as strings, one sign for each step. openSteps
 * changes the path it gets, so each case builds its own, and signs or colours then turn the marks
 * back into a string to compare. isComplete and uncounted are checked by their results alone.
 */
import type { LPWithCourseDetails, StepDetails } from '../rules/path-records';
import { canLaunch, showLPEnrolledBtn } from '../rules/step-rules';
import { isComplete, openSteps, uncounted } from './open-steps';

const step = (fields: Partial<StepDetails>) =>
  ({
    Step: 'ELEARNING',
    Condition: 'Completed, Passed',
    ModuleStatus: 'Not Started',
    ...fields,
  }) as StepDetails;

/** "x" is a step that is done. */
function pathOf(steps: string, fields: Partial<LPWithCourseDetails> = {}) {
  // Step numbers begin at 1, which the phone's reckoning by share relies on. Each step takes the
  // path's IsEnrolled, so the two agree.
  const StepDetails = [...steps].map((sign, at) =>
    step({
      StepNo: at + 1,
      IsEnrolled: fields.IsEnrolled ?? 'YES',
      ...(sign === 'x' && { ModuleStatus: 'Completed' }),
    }),
  );
  return {
    IsEnrolled: 'YES',
    IsManagerApprove: 'NO',
    Percentage: 0,
    ...fields,
    StepDetails,
  } as LPWithCourseDetails;
}

const signs = (path: LPWithCourseDetails, sign: (step: StepDetails) => unknown) =>
  path.StepDetails.map((one) => (sign(one) ? 'o' : '-')).join('');
/**
 * Takes the first letter of the colour at the end of the class list: purple_box gives p.
 */
const colours = ({ StepDetails }: LPWithCourseDetails) =>
  StepDetails.map(({ stepCSS }) => /(\w)\w+_box$/.exec(stepCSS!)![1]).join('');

// In the third row the first step and the fourth are open, which makes two, so the step at index 2
// opens as well. The colours still start from the first step, the earliest not done, and the
// finished fourth stays grey.
it.each([
  ['nobody has begun', '-----', 'oo---', 'pgggg'],
  ['the first three are done', 'xxx---', 'oooo--', 'bbbpgg'],
  ['a later one was done first', '---x-', 'o-oo-', 'pgggg'],
  ['all are done', 'xx', 'oo', 'bb'],
])('when %s (%s), open are %s', (_, done, open, colour) => {
  const path = pathOf(done);
  openSteps(path, false);
  expect(signs(path, ({ stepActive }) => stepActive)).toBe(open);
  expect(colours(path)).toBe(colour);
});

it('a milestone waits for what stands before it, and a document of the library holds nobody up', () => {
  const standing = (done: string) => {
    const path = pathOf(done);
    path.StepDetails[1] = { ...path.StepDetails[1]!, Step: 'LIBRARY', ModuleStatus: 'Not Viewed' };
    path.StepDetails[2] = { ...path.StepDetails[2]!, Step: 'MILESTONE', ModuleStatus: '' };
    openSteps(path, false);
    return [
      signs(path, ({ isStepCompleted }) => isStepCompleted),
      signs(path, ({ linearActive }) => linearActive),
    ];
  };
  // With nothing done the first step is current, and the milestone behind it isn't completed. With
  // the first done, the library document is passed over, the last step becomes current, and the
  // milestone now stands before it.
  expect([standing('----'), standing('x---')]).toEqual([
    ['----', 'o---'],
    ['o-o-', '---o'],
  ]);
});

it('the first step that is not done can always be taken', () => {
  const path = pathOf('x-x--');
  openSteps(path, false);
  // Two steps are open, so the further one is index 2, which is open already. Index 1 gets no
  // stepActive, but it is the current step with linearActive, and canLaunch lets it through.
  expect(signs(path, ({ stepActive }) => stepActive)).toBe('o-o--');
  expect(signs(path, canLaunch)).toBe('ooo--');
});

it('without a place in the path only what is done and the first step count as open', () => {
  // The stored 50 counts for nothing here, as the learner is neither enrolled nor approved by a
  // manager.
  const path = pathOf('--x-', { IsEnrolled: 'NO', Percentage: 50 });
  expect(openSteps(path, false).percent).toBe(0);
  expect(signs(path, ({ stepActive }) => stepActive)).toBe('o-o-');
});

it.each(['---', 'x--', 'xx-'])('the first step leads into the path, also when %s', (done) => {
  const path = pathOf(done, { IsEnrolled: 'NO' });
  openSteps(path, false);
  expect(signs(path, (one) => showLPEnrolledBtn(one, false))).toBe('o--');
});

// On a phone four steps are reached at 25, 50, 75 and 100 percent. At 50 that opens two, and
// enrolment adds a third. At -1 none is reached, but the first is open regardless and enrolment
// adds the second. Approval without enrolment keeps the 50 but adds no further step.
it.each([
  [{ Percentage: 50 }, 50, 'ooo-'],
  [{ Percentage: -1 }, -1, 'oo--'],
  [{ Percentage: 50, IsEnrolled: 'NO' }, 0, 'o---'],
  [{ Percentage: 50, IsEnrolled: 'NO', IsManagerApprove: 'YES' }, 50, 'oo--'],
])('a phone opens %j', (fields, percent, open) => {
  const path = pathOf('----', fields);
  expect(openSteps(path, true).percent).toBe(percent);
  expect(signs(path, ({ stepActive }) => stepActive)).toBe(open);
});

// Status and condition are compared as words, so In Progress meets InProgress. If either is empty,
// the kind of step and its status decide: a survey without a status is done, a course is not. A
// path inside the path compares its score with the condition, 60 against 50.
it.each([
  [{ ModuleStatus: 'Passed' }, true],
  [{ ModuleStatus: 'In Progress' }, false],
  [{ ModuleStatus: 'In Progress', Condition: 'InProgress' }, true],
  [{ ModuleStatus: '' }, false],
  [{ Condition: '' }, false],
  [{ Step: 'SURVEY', ModuleStatus: '' }, true],
  [{ Step: 'MILESTONE', Condition: '' }, true],
  [{ Condition: '', ModuleStatus: 'In Progress' }, true],
  [{ Step: 'LEARNINGPATH', Condition: '50', ModuleScore: 60 }, true],
  [{ Step: 'LEARNINGPATH', Condition: '50', ModuleScore: 40, ModuleStatus: '' }, false],
])('%j is done: %s', (fields, expected) => {
  expect(isComplete(step(fields))).toBe(expected);
});

// One step of four is 25 percent and two are 50. Only a share above the stored percentage is
// reported, so 50 against 50 gives none. In the fourth row 0 is above -1, but there is no finished
// step to tell of.
it.each([
  ['x---', { Percentage: -1 }, 1],
  ['xx--', { Percentage: 25 }, 2],
  ['xx--', { Percentage: 50 }, 0],
  ['----', { Percentage: -1 }, 0],
  ['x---', { Percentage: -1, IsEnrolled: 'NO' }, 0],
])('%s at %j: the server has to hear of %i', (done, fields, expected) => {
  expect(uncounted(pathOf(done, fields))).toHaveLength(expected);
});
