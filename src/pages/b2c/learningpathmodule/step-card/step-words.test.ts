/*
 * Runs the functions that word a step card against plain step records, without a component or a
 * server. Each test overrides a few fields of one base step, then compares the translation key or
 * the yes or no that comes back. Several rows exist for the order of the checks behind them, so
 * moving a check can break a row whose fields look unrelated.
 */
import type { StepDetails } from '../rules/path-records';
import {
  actionOf,
  awaitsFeedback,
  hasCertificate,
  howOf,
  reasonOf,
  standingOfStep,
} from './step-words';

/**
 * An attended class in its turn, with a feedback form still pending. The cast hides that required
 * fields are absent, so a function that reads another field gets undefined unless the test passes
 * it.
 */
const step = (fields: Partial<StepDetails>) =>
  ({
    Step: 'TMS',
    Condition: 'Feedback Submitted',
    ModuleStatus: 'Present',
    FeedBack: 'Pending',
    FeedBackID: 801,
    Availability: 'Launch',
    linearActive: true,
    ...fields,
  }) as StepDetails;

/**
 * The completed flag makes the card count as done before its status is compared with the
 * condition, which is why the ended path below still yields PRESENT.
 */
const given = { FeedBack: 'Submitted', isStepCompleted: true };

it.each<[string, Partial<StepDetails>, boolean, string]>([
  ['a class that the learner was at', {}, true, 'FEEDBACK_OWED'],
  ['one still to come', { ModuleStatus: 'Not Attended' }, false, 'NOTSTARTED'],
  ['a test that was failed', { Step: 'ASSESSMENT', ModuleStatus: 'Failed' }, true, 'FEEDBACK_OWED'],
  ['a course under way', { Step: 'ELEARNING', ModuleStatus: 'In Progress' }, false, 'INPROGRESS'],
  ['a finished one', { Step: 'ELEARNING', ModuleStatus: 'Completed' }, true, 'FEEDBACK_OWED'],
  ['one without a form', { ModuleStatus: 'Completed', FeedBackID: 0 }, false, 'COMPLETED'],
  ['one that asks for no feedback', { Condition: 'Present' }, false, 'PRESENT'],
  ['one of a path that has ended', { ...given, expiryFlag: true }, false, 'PRESENT'],
  [
    'one missed in a path that has ended',
    { ModuleStatus: 'Not Attended', Condition: 'Present', expiryFlag: true },
    false,
    'EXPIRED',
  ],
  ['feedback given', given, false, 'PRESENT'],
])('%s waits for feedback alone: %#', (_, fields, expected, standing) => {
  expect(awaitsFeedback(step(fields))).toBe(expected);
  expect(standingOfStep(step(fields))?.text).toBe(standing);
});

it('only what the server makes certificates of has one', () => {
  // The order matters: the first four are the kinds with a certificate type, and the expectation
  // slices them off.
  const kinds = [
    'ELEARNING',
    'ASSESSMENT',
    'TMS',
    'LEARNINGPATH',
    'LIBRARY',
    'SURVEY',
    'MILESTONE',
  ];
  const done = { Condition: 'Completed', ModuleStatus: 'Completed', IsCertificate: true };
  expect(kinds.filter((Step) => hasCertificate(step({ Step, ...done })))).toEqual(
    kinds.slice(0, 4),
  );
  // The base kind, a class, can have a certificate, so here only the unmet condition refuses it.
  expect(hasCertificate(step({ ...done, ModuleStatus: 'Not Attended' }))).toBe(false);
});

// A test under evaluation is recognised before the lock is looked at, so the second row doesn't
// get the text of the first.
it.each([
  ['ASSESSMENT', 'Failed', 'ASSESSMENT_LOCKED'],
  ['ASSESSMENT', 'Under Evaluation', 'TEST_HANDED_IN'],
  ['ELEARNING', 'Failed', 'LOCKEDSTATUSDEFINITION'],
])('an %s that is "%s" and has no attempt left says %s', (Step, ModuleStatus, expected) => {
  const locked = { Availability: 'Locked', Condition: 'Passed' };
  expect(reasonOf(step({ Step, ModuleStatus, ...locked }))).toBe(expected);
});

// The years lie far from now because the code compares with the real clock. Attendance outranks
// the end of the class in the standing, but not in the explanation.
it.each([
  ['Not Attended', '2020-01-31T17:00', 'STEP_CLASS_OVER', 'ENDED'],
  ['Not Attended', '2999-01-31T17:00', 'STEP_CLASS_TEXT', 'NOTSTARTED'],
  ['Present', '2020-01-31T17:00', 'STEP_CLASS_OVER', 'PRESENT'],
])('a class that is "%s" and ends at %s', (ModuleStatus, SessionEndDateTime, how, standing) => {
  const one = step({ Condition: 'Present', ModuleStatus, SessionEndDateTime });
  expect([howOf(one), standingOfStep(one)?.text]).toEqual([how, standing]);
});

// A test that is over is offered again before anyone asks whether it is done, so failed and passed
// read alike. A failed course has merely begun.
it.each([
  ['ASSESSMENT', 'Not Started', 'START'],
  ['ASSESSMENT', 'In Progress', 'CONTINUE'],
  ['ASSESSMENT', 'Failed', 'TAKE_AGAIN'],
  ['ASSESSMENT', 'Passed', 'TAKE_AGAIN'],
  ['ELEARNING', 'Failed', 'CONTINUE'],
  ['ELEARNING', 'Passed', 'OPEN_AGAIN'],
])('the button of an %s that is "%s" says %s', (Step, ModuleStatus, expected) => {
  const own = { Step, Condition: 'Passed', IsEnrolled: 'YES' };
  expect(actionOf(step({ ...own, ModuleStatus }))).toBe(expected);
});
