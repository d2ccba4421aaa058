/*
 * Feeds small flat records to the timeline rules and checks which steps open, which is next, how
 * they are styled, and when milestones, classes and certificates count as earned. The path's own
 * fields sit on the first row, as the rules expect, and most steps are courses not yet started.
 * The percentage therefore decides how far the learner is, unless a test gives a step a status of
 * its own.
 */
import { hasCertificate as hasStepCertificate } from '../step-card/step-words';
import { type FlatRow, getColsureString, opensPage, timelineOf } from './timeline-rules';

/**
 * The step number is text and the details are a JSON string, so the rules have to convert both.
 * Fields in more replace whole columns, those in details only parts of the first record.
 */
const row = (LP_STEP_NO: number, more: Partial<FlatRow> = {}, details: object = {}): FlatRow => ({
  LP_STEP: 'ELEARNING',
  LP_STEP_NO: String(LP_STEP_NO),
  LP_COURSEID: 100 + LP_STEP_NO,
  LP_CATEGORYID: 1,
  LP_BATCHID: 900,
  CONDITION: 'COMPLETED',
  StepDetails: JSON.stringify([
    {
      Course_Name: `Course ${LP_STEP_NO}`,
      Course_Status: 'NOTSTARTED',
      Availability: 'Launch',
      ...details,
    },
  ]),
  ...more,
});
const path = (more: Partial<FlatRow>) => [
  row(1, { ExpiryDate: 'NA', IsEnrolled: 'YES', ...more }),
  row(2),
  row(3),
  row(4),
];
/**
 * Writes a path as one letter per step: n for the next one, o for another that opens, a dash for
 * one that doesn't. Months count from 0, so today is 2 March 2027.
 */
const open = (rows: FlatRow[]) =>
  timelineOf(rows, new Date(2027, 2, 2))
    .steps.map((step) => (opensPage(step) ? (step.linearActive ? 'n' : 'o') : '-'))
    .join('');

// With four steps, the numbers stand for 25, 50, 75 and 100 percent. At 50 the first two are
// reached and the third is next, hence 'oon-'. At -1, raised to 0, even the first is still to do.
// The last day itself still belongs to the path.
it.each<[string, Partial<FlatRow>, string]>([
  ['half done', { Percentage: 50 }, 'oon-'],
  ['done', { Percentage: 100 }, 'oooo'],
  ['not begun', { Percentage: -1 }, 'n---'],
  ['not enrolled', { Percentage: 50, IsEnrolled: 'NO' }, 'n---'],
  ['approved by a manager', { Percentage: 50, IsEnrolled: 'NO', IsManagerApprove: 'YES' }, 'oon-'],
  ['that ended yesterday', { Percentage: 50, ExpiryDate: '2027-03-01' }, '----'],
  ['that ends today', { Percentage: 50, ExpiryDate: '2027-03-02' }, 'oon-'],
])('a path %s', (_, more, expected) => expect(open(path(more))).toBe(expected));

it('style sheets know each step by its side and its place', () => {
  const classes = (more: Partial<FlatRow>) =>
    timelineOf(path(more), new Date(2027, 2, 2)).steps.map(({ stepCSS }) =>
      stepCSS!.replaceAll('m-timeline-1__item', 'i'),
    );
  // Sides alternate from the right, and the third step, at 75 percent, is the first one beyond 50.
  expect(classes({ Percentage: 50 })).toEqual([
    'i i--right blue_box i--first',
    'i i--left blue_box',
    'i i--right purple_box',
    'i i--left grey_box',
  ]);
  expect(classes({ ExpiryDate: '2027-03-01' })[0]).toBe('i i--right grey_box');
});

// The survey comes before any step with a page and gets no class. The document borrows the place
// and colour of step 2, but not its mark as next.
it('documents and surveys look like the step before them, and hold nobody up', () => {
  const steps = timelineOf([
    row(1, { LP_STEP: 'SURVEY', IsEnrolled: 'YES', Percentage: 25 }),
    row(2),
    row(3, { LP_STEP: 'LIBRARY' }),
    row(4),
  ]).steps.map(({ stepCSS, linearActive }) => `${stepCSS}${linearActive ? ' next' : ''}`);
  const [item, first] = ['m-timeline-1__item m-timeline-1__item--', ' m-timeline-1__item--first'];
  expect(steps).toEqual([
    '',
    `${item}right purple_box${first} next`,
    `${item}right purple_box${first}`,
    `${item}left grey_box`,
  ]);
});

// Step 2 stands for 50 percent and the path has only 25, yet its own status lets it pass, so step
// 3 is next.
it('whoever has done a step goes on behind it, also while a survey is missing in the percentage', () => {
  const done = row(2, {}, { Course_Status: 'Completed' });
  const survey = row(1, { LP_STEP: 'SURVEY', IsEnrolled: 'YES', Percentage: 25 });
  expect(open([survey, done, row(3), row(4)])).toBe('-on-');
});

// Only steps before the milestone matter: the third is undone in both cases.
it('a milestone is reached when all before it is done', () => {
  const isReached = (Course_Status: string) =>
    timelineOf([row(1, {}, { Course_Status }), row(2, { LP_STEP: 'MILESTONE' }), row(3)]).steps[1]!
      .isStepCompleted;
  expect([isReached('In Progress'), isReached('Completed')]).toEqual([false, true]);
});

it('a step that the organisation keeps shut does not open', () => {
  expect(open([row(1, {}, { Availability: 'Locked' })])).toBe('-');
});

// No sessions at all must not pass as attendance at every one, which a bare check of each would
// allow.
it('a class is done when the learner was at every session', () => {
  const sessions = (...attended: string[]) =>
    row(1, {
      LP_STEP: 'TMS',
      StepDetails: JSON.stringify(attended.map((Attended) => ({ Attended }))),
    });
  const done = (one: FlatRow) => timelineOf([one]).steps[0]!.isStepCompleted;
  expect([done(sessions('1', '1')), done(sessions('1', '0')), done(sessions())]).toEqual([
    true,
    false,
    false,
  ]);
  // A class is known by its batch, not by its course id, which would be 101 here.
  expect(timelineOf([sessions('1')]).steps[0]!.ModuleID).toBe(900);
});

it('a path gives its certificate when it is done, and each course its own', () => {
  const done = (at: number, ISCERTIFICATE: number | string, more = {}) =>
    row(
      at,
      { ISCERTIFICATE, CompletionDate: '2027-03-01', ...more },
      { Course_Status: 'Completed' },
    );
  const certificates = (Percentage: number, ...signs: (number | string)[]) => {
    const rows = signs.map((sign, at) => done(at + 1, sign, { IsEnrolled: 'YES', Percentage }));
    const { hasCertificate, steps } = timelineOf(rows);
    return [hasCertificate, ...steps.map((step) => hasStepCertificate(step))];
  };
  // One sign on any row is enough for the path, while each course needs its own. At 50 percent the
  // path gives none, though both courses are completed, and a zero refuses as a number or as text.
  expect(certificates(100, 0, '1')).toEqual([true, false, true]);
  expect(certificates(50, 1, 1)).toEqual([false, true, true]);
  expect(certificates(100, 0, '0')).toEqual([false, false, false]);
});

it('conditions are split at commas, and unknown words shown as they are', () => {
  expect(getColsureString('Completed,Passed')).toEqual(['COMPLETED', 'PASSED']);
  // The slash doesn't split, and the trailing comma adds no empty entry.
  expect(getColsureString('Failed/Passed, Signed off,')).toEqual(['FAILED/PASSED', 'Signed off']);
});
