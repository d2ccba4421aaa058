/*
 * Runs small made-up learning paths through the rules and checks what comes back. A case builds
 * step records, lets pathTree or processLpDetails work on them, and then reads either the returned
 * percentage and posts or the flags on the steps. Because processLpDetails writes isStepCompleted,
 * linearActive, stepActive and scores into the very objects it is given, cases keep hold of those
 * objects and read them after the call. The cases go from single steps through their order and the
 * percentage to nested paths, and end with the tree, the dates and the buttons.
 */
import { isExpired } from '@/core/learning/paths/path-end';
import { chkStepCompleted } from '@/core/learning/paths/step-completion';
import { uncounted } from '../older/open-steps';
import type { LPWithCourseDetails, StepDetails } from './path-records';
import { pathTree } from './path-tree';
import { countedStep, processLpDetails } from './roll-up';
import {
  chkCardCompleted,
  chkLICompleted,
  canLaunch,
  getCardLPParams,
  getLPParams,
  nextSteps,
  showLPEnrolledBtn,
} from './step-rules';

/**
 * The defaults make a course that is not begun, can be launched and asks for "Completed", so a
 * case names just what differs. IsLinear is absent, which makes the step a free one:
 * activateByShare sets stepActive on it without looking at its place.
 */
const step = (more: Partial<StepDetails> = {}): StepDetails => ({
  StepNo: 1,
  Step: 'ELEARNING',
  Condition: 'Completed',
  ModuleID: 5,
  AssignmentID: 900,
  ModuleName: 'Course',
  ModuleType: 'SCORM Course',
  ModuleStatus: 'Not Started',
  ModuleScore: 0,
  StageCompleted: '-',
  Availability: 'Launch',
  ModuleExpiry: 'NA',
  Ref_LearningPath_ID: 7,
  ...more,
});
/**
 * The expiry of 1900 stands for a path without an end, as the date cases further down confirm.
 * IsEnrolled has to be YES here, since processLpDetails otherwise records no post and puts a risen
 * percentage back to 0. The steps are taken over by reference, not copied.
 */
const path = (StepDetails: StepDetails[], more: Partial<LPWithCourseDetails> = {}) =>
  ({
    AssignmentID: 900,
    Ref_LearningPath_ID: 7,
    Percentage: 0,
    ExpiryDate: '1900-01-01',
    IsEnrolled: 'YES',
    DocumentUrl: [],
    StepDetails,
    ...more,
  }) as LPWithCourseDetails;
const done = { ModuleStatus: 'Completed' };
/**
 * A linear step counts as done in order when the nearest step before it that holds anyone up is
 * passed. Without this flag an ordinary step is spared that check.
 */
const inOrder = { IsLinear: true };

describe('a step is done', () => {
  // The status stays "Not Started", so the page can count this step through the skip flag alone.
  // The flag needs a real expiry beside it: with "na" in its place the same step is not done.
  const skipped = { skip_If_Expire: true, ModuleExpiry: '2099-01-01' };
  // FeedBackID 801 says that there is a form to fill in. The cases that set it to 0 have none, and
  // there the feedback that the condition names is no longer waited for.
  const feedback = { Condition: 'Feedback Submitted', ...done, FeedBackID: 801 };
  const both = { ...feedback, Condition: 'Completed,Feedback Submitted' };
  // The page counts by its own idea of "done", the card only looks by the other. Both are meant.
  it.each<[string, Partial<StepDetails>, page: boolean, card: boolean]>([
    ['passed where completed is asked', { ModuleStatus: 'Passed' }, true, true],
    ['failed', { ModuleStatus: 'Failed', Condition: 'Failed/Passed' }, true, true],
    ['under way', { ModuleStatus: 'In Progress' }, false, false],
    ['of two conditions one', { ...done, Condition: 'Passed,Completed' }, true, true],
    ['failed, begun is enough', { ModuleStatus: 'Failed', Condition: 'Not Started' }, true, false],
    [
      'under way, begun is enough',
      { ModuleStatus: 'In Progress', Condition: 'Not Started' },
      true,
      true,
    ],
    ['without a condition', { ModuleStatus: 'In Progress', Condition: '' }, true, false],
    ['not begun, without a condition', { Condition: '' }, false, false],
    ['without a status', { ModuleStatus: '' }, false, false],
    ['without both', { ModuleStatus: '', Condition: '' }, false, false],
    ['skipped, since it can expire', skipped, true, false],
    ['not skipped without an expiry', { ...skipped, ModuleExpiry: 'na' }, false, false],
    ['skipped, locked', { skip_If_Locked: true, Availability: 'Locked' }, true, false],
    ['with feedback', { ...feedback, FeedBack: 'Submitted' }, true, true],
    ['without feedback', { ...feedback, FeedBack: 'Pending' }, false, true],
    ['to be completed, without a form for feedback', { ...both, FeedBackID: 0 }, true, true],
    [
      'under way, without one',
      { ...both, ModuleStatus: 'In Progress', FeedBackID: 0 },
      false,
      false,
    ],
    ['a survey without a status', { Step: 'SURVEY', ModuleStatus: '' }, true, true],
    ['a survey without a condition', { Step: 'SURVEY', Condition: '' }, true, false],
    [
      'a survey without a form',
      { ...feedback, Step: 'SURVEY', ModuleStatus: '', FeedBackID: 0 },
      true,
      true,
    ],
    ['a test without a status', { Step: 'ASSESSMENT', ModuleStatus: '' }, false, false],
    ['a path', { Step: 'LEARNINGPATH', Condition: '80', ModuleScore: 80 }, true, false],
    ['a path without a condition', { Step: 'LEARNINGPATH', Condition: null }, false, false],
    [
      'a path just below',
      { Step: 'LEARNINGPATH', Condition: '80', ModuleScore: 79.5 },
      false,
      false,
    ],
  ])('%s', (_, fields, page, card) => {
    // Comparing both answers as a pair shows at once which of the two functions has moved. A path
    // inside the path is measured by its score without rounding: 80 meets a condition of 80, 79.5
    // does not.
    expect([chkStepCompleted(step(fields)), chkCardCompleted(step(fields))]).toEqual([page, card]);
  });

  // This stricter answer is what a step with AboveAllCompleted waits for, through allStrictlyDone.
  // The status that suffices depends on the kind of step: "Completed" is enough for a course but
  // not for an assessment.
  it.each<[string, string, boolean]>([
    ['ASSESSMENT', 'Completed', false],
    ['ELEARNING', 'Completed', true],
    ['TMS', 'Present', true],
    ['LIBRARY', 'Not Viewed', false],
    ['SURVEY', 'Completed', true],
    ['MILESTONE', 'Completed', false],
  ])('strictly: %s %s', (Step, ModuleStatus, expected) => {
    expect(chkLICompleted(step({ Step, ModuleStatus }))).toBe(expected);
  });
});

// Several rows set two signs at once to fix which one wins: a completed step on temporary lock
// shows the lock, and a completed timed step before its time shows the time. Page and card part in
// one row, where a completed step has the availability "Expired".
it.each<[Partial<StepDetails>, page: string, card: string]>([
  [{ stepActive: true }, 'lp_availablee', 'lp_availablee'],
  [{}, 'lp_locked', 'lp_locked'],
  [{ stepActive: true, Availability: 'COMING SOON' }, '', ''],
  [{ ...done, Availability: 'Locked' }, 'lp_done', 'lp_done'],
  [{ ...done, IsTimedStep: true, Availability: 'COMING SOON' }, 'lp_timed', 'lp_timed'],
  [{ ...done, IsTemporaryLock: true }, 'lp_temp_locked', 'lp_temp_locked'],
  [{ ...done, Availability: 'Expired' }, 'lp_step_expired', 'lp_done'],
  [{ ...done, expiryFlag: true }, 'lp_step_expired', 'lp_step_expired'],
])('a step %o stands as "%s"', (fields, page, card) => {
  expect([getLPParams(step(fields)), getCardLPParams(step(fields))]).toEqual([page, card]);
});

describe('the order of the steps', () => {
  /** Which steps may be opened: "n" next in the order, "o" open by place or time, "-" neither. */
  const open = (steps: Partial<StepDetails>[], percent = 0) => {
    const one = path(steps.map(step));
    processLpDetails(one, percent);
    // linearActive is asked first, so a step that is both next and open shows as "n". With a
    // percentage of 0 no step opens by its share, as even the first of three has a currentPercent
    // of 33; an "o" therefore comes from a free step or a timed one.
    return one.StepDetails.map(({ linearActive, stepActive }) =>
      linearActive ? 'n' : stepActive ? 'o' : '-',
    ).join('');
  };
  const locked = { IsTemporaryLock: true };
  const timed = { ...inOrder, IsTimedStep: true };
  // A library step with this list holds up the step behind it until it is viewed. The same step
  // without the list is passed over, which is the difference between "n-" and "nn" below.
  const document = { DocumentUrl: [{ StepNo: 1, DocumentID: 9, DocumentUrl: '/plan.pdf' }] };
  const viewed = { Condition: 'Viewed', ModuleStatus: 'Viewed' };
  const milestone = { Step: 'MILESTONE', ModuleStatus: '' };

  // In the case of the step left out, the second step has the status "Completed" but is linear
  // behind an undone one, so isStepCompleted stays false and the third step waits too. A locked
  // step is never next itself, yet it counts as passed for those behind it, hence "n-n".
  it.each<[string, Partial<StepDetails>[], string]>([
    ['leads from one to the next', [{ ...inOrder, ...done }, inOrder, inOrder], 'nn-'],
    ['leaves free steps open', [inOrder, {}, inOrder], 'no-'],
    ['waits for one that was left out', [inOrder, { ...inOrder, ...done }, inOrder], 'n--'],
    ['passes over a lock', [{ ...inOrder, ...done }, { ...inOrder, ...locked }, inOrder], 'n-n'],
    ['passes over a document that nobody can open', [{ Step: 'LIBRARY' }, inOrder], 'nn'],
    ['waits for one that can be opened', [{ Step: 'LIBRARY', ...document }, inOrder], 'n-'],
    ['has read it', [{ Step: 'LIBRARY', ...document, ...viewed }, inOrder], 'nn'],
    ['passes over what nobody does', [done, { ...inOrder, ...milestone }, inOrder], 'nnn'],
    ['opens timed steps in their time', [inOrder, timed], 'no'],
    ['keeps them shut before', [inOrder, { ...timed, Availability: 'COMING SOON' }], 'n-'],
    ['asks for all above', [done, {}, { AboveAllCompleted: true }], 'nn-'],
    ['has all above', [done, done, { AboveAllCompleted: true }], 'nnn'],
    ['opens that behind a milestone', [done, milestone, { AboveAllCompleted: true }], 'nnn'],
    [
      'once that is reached',
      [{}, { ...inOrder, ...milestone }, { AboveAllCompleted: true }],
      'n--',
    ],
    [
      'goes on behind a step that skips',
      [{ skip_If_Locked: true, Availability: 'Locked' }, inOrder],
      'nn',
    ],
  ])('%s', (_, steps, expected) => expect(open(steps)).toBe(expected));
});

it('a milestone is reached when all before it is done, whatever nobody can open in between', () => {
  const handbook = { ...inOrder, Step: 'LIBRARY', ModuleStatus: 'Viewed' };
  const isReached = (first: Partial<StepDetails>, IsLinear: boolean) => {
    const milestone = { IsLinear, Step: 'MILESTONE', ModuleStatus: '' };
    const one = path([step(first), step(handbook), step(milestone)]);
    processLpDetails(one, 0);
    return one.StepDetails[2]!.isStepCompleted;
  };
  // IsLinear must make no difference to a milestone. Ordinary steps without it skip the check of
  // the order, but a milestone needs all steps before it that hold anyone up to be passed, so an
  // undone first step keeps it unreached although the handbook right before it was viewed.
  for (const isLinear of [true, false]) {
    expect([isReached({}, isLinear), isReached(done, isLinear)]).toEqual([false, true]);
  }
});

describe('the percentage', () => {
  // A function and not a constant, because processLpDetails changes the steps it gets and one case
  // would otherwise see the results of another. Three of the four count, as the milestone does
  // not, and two of those are completed: 2 / 3 gives 67.
  const steps = () => [
    step({ ...inOrder }),
    step({ ...inOrder, ...done }),
    step({ Step: 'MILESTONE' }),
    step({ ...done }),
  ];

  it('counts what meets its condition, also out of order, but no milestone', () => {
    const one = path(steps());
    expect(processLpDetails(one, 40)).toEqual({
      percent: 67,
      posts: [{ assignmentId: 900, learningPathId: 7, percentage: 67, status: 'InProgress' }],
    });
    expect(one.Percentage).toBe(67);
    // The percentage and the order judge differently: this step is in the 67 because its condition
    // is met, but it is not done in order while the linear step before it is open.
    expect(one.StepDetails[1]!.isStepCompleted).toBe(false);
  });

  // A post needs a percentage that is above both the earlier one and 0. Where no step counts, the
  // division 0 / 0 gives NaN, no comparison with it is true, and the 5 from before stays. For a
  // learner who is not enrolled the 67 is worked out first and then set back to 0.
  it.each<[string, LPWithCourseDetails, number, number, string[]]>([
    ['is told when all is done', path([step(done)]), 0, 100, ['100 Completed']],
    ['is not told again', path(steps()), 67, 67, []],
    ['never falls', path(steps()), 80, 80, []],
    [
      'is not completed by a course that is new in it',
      path([step({ ModuleStatus: '' })]),
      0,
      0,
      [],
    ],
    ['stays 0 for who is not enrolled', path(steps(), { IsEnrolled: 'NO' }), 0, 0, []],
    ['is none where nothing counts', path([step({ Step: 'INFO' })]), 5, 5, []],
    ['is none without steps', path([]), 5, 5, []],
  ])('%s', (_, one, before, percent, told) => {
    const result = processLpDetails(one, before);
    expect(result.percent).toBe(percent);
    expect(result.posts.map(({ percentage, status }) => `${percentage} ${status}`)).toEqual(told);
  });
});

it.each<[string, Partial<StepDetails>, boolean]>([
  ['on the last day', { CompletionDate: '2020-01-31T23:59:00' }, true],
  ['a day later', { CompletionDate: '2020-02-01' }, false],
  ['on a day that nobody knows', { CompletionDate: 'NA' }, true],
  [
    'in a class, as its trainer noted later',
    { Step: 'TMS', SessionEndDateTime: '2020-01-31T17:00:00', CompletionDate: '2020-02-03' },
    true,
  ],
  [
    'in a path inside it, a day later',
    { Step: 'LEARNINGPATH', ModuleScore: 100, CompletionDate: '2020-02-01' },
    false,
  ],
])('a path that has ended counts what was done %s: %#', (_, fields, counted) => {
  const record = path([step({ ...done, ...fields }), step()], { ExpiryDate: '2020-01-31' });
  const tree = pathTree(record, new Map());
  // Starting from -1 lets even a result of 0 replace the earlier percentage, so the number checked
  // is the one worked out here. One of two steps gives 50 and a post; a step done too late is
  // turned into "Expired", which gives 0 and no post.
  const { percent, posts } = processLpDetails(tree, -1);
  expect([percent, posts.length]).toEqual(counted ? [50, 1] : [0, 0]);
  expect(getCardLPParams(tree.StepDetails[0]!)).toBe('lp_step_expired');
  // The record still has its first values here, since pathTree copies the path and its steps
  // before processLpDetails writes into them.
  expect(uncounted({ ...record, Percentage: -1 })).toHaveLength(counted ? 1 : 0);
});

it('a class that is yet to come stands as before, although its path ends first', () => {
  // The session ends three days after the path does, which would make it late and its status
  // "Expired". countedStep leaves it alone because a day still to come is not a day on which
  // anything was done.
  const ahead = step({
    Step: 'TMS',
    ModuleStatus: 'Not Attended',
    SessionEndDateTime: '2999-02-03',
  });
  expect(countedStep(ahead, { ExpiryDate: '2999-01-31' })).toEqual(ahead);
});

describe('a path inside a path inside a path', () => {
  // ModuleID names the path that a step stands for, Ref_LearningPath_ID the path that lists the
  // step: 7 holds the outer step for 8, and 8 holds the inner step for 9. The conditions are the
  // scores asked of the outer and then the inner path.
  const tree = (level2: Partial<StepDetails>[], conditions = ['100', '100']) => {
    const inner = step({
      Step: 'LEARNINGPATH',
      ModuleID: 9,
      Condition: conditions[1],
      Ref_LearningPath_ID: 8,
      level2StepDetails: level2.map((more) => step({ Ref_LearningPath_ID: 9, ...more })),
    });
    const outer = step({
      Step: 'LEARNINGPATH',
      ModuleID: 8,
      Condition: conditions[0],
      level1StepDetails: [step({ ...done, Ref_LearningPath_ID: 8 }), inner],
    });
    return { main: path([outer, step(inOrder)]), outer, inner };
  };

  it('counts each level for itself', () => {
    const { main, outer, inner } = tree([done, done, {}]);
    const { percent, posts } = processLpDetails(main, 0);
    expect(inner.StageCompleted).toBe('(2 of 3)');
    expect(inner.ModuleScore).toBeCloseTo(66.667, 2);
    expect([outer.StageCompleted, outer.ModuleScore]).toEqual(['(1 of 2)', 50]);
    expect(percent).toBe(0);
    // The innermost path is counted first, so 9 is told before 8. Path 7 has no post, because
    // neither of its own steps is done and its percentage stays 0.
    expect(posts.map(({ learningPathId }) => learningPathId)).toEqual([9, 8]);
    // parentLPID takes the Ref_LearningPath_ID of the step above, which is the path that lists
    // that step and not the one it opens. Steps of path 9 therefore carry 8, and steps of path 8
    // carry 7.
    expect(inner.level2StepDetails![0]!.parentLPID).toBe(8);
    expect(outer.level1StepDetails![0]!.parentLPID).toBe(7);
  });

  // One of two steps gives the inner path 50, which meets its condition; that makes 2 of 2 in the
  // outer path and 1 of 2 in the main one. Posts are kept by path id, so a later one for the same
  // path replaces the earlier.
  it('moves the level above when its condition is met, and tells each path once', () => {
    const { main, outer, inner } = tree([done, {}], ['100', '50']);
    const { percent, posts } = processLpDetails(main, 0);
    expect([inner.isStepCompleted, outer.isStepCompleted]).toEqual([true, true]);
    expect(outer.StageCompleted).toBe('(2 of 2)');
    expect(percent).toBe(50);
    expect(posts.map((post) => `${post.learningPathId}: ${post.percentage}`)).toEqual([
      '9: 50',
      '8: 100',
      '7: 50',
    ]);
    expect(main.StepDetails[1]!.linearActive).toBe(true);
  });

  it('opens what follows as soon as its last step is done, also behind a milestone', () => {
    const { main } = tree([done]);
    const behind = [done, { Step: 'MILESTONE', ModuleStatus: '' }, {}];
    main.StepDetails = [main.StepDetails[0]!, ...behind.map((one) => step({ ...inOrder, ...one }))];
    processLpDetails(main, 0);
    expect(main.StepDetails.map(({ linearActive }) => linearActive)).toEqual(Array(4).fill(true));
  });

  // With no nested steps at hand countInside returns early, so the stage and score from the server
  // stay as they are instead of being counted down to nothing.
  it('leaves alone what is not loaded', () => {
    const outer = step({ Step: 'LEARNINGPATH', Condition: '100', StageCompleted: '(1 of 3)' });
    expect(processLpDetails(path([outer]), 0).posts).toEqual([]);
    expect([outer.StageCompleted, outer.ModuleScore]).toEqual(['(1 of 3)', 0]);
  });

  it('opens the first open step of each', () => {
    // One of three done is a share of 33, which opens the first step with its currentPercent of 33
    // but not the second with 66. The second opens as the next in the order, and the third waits
    // for it.
    const { main, outer, inner } = tree([{ ...inOrder, ...done }, inOrder, inOrder]);
    processLpDetails(main, 0);
    expect(outer.level1StepDetails!.map(({ linearActive }) => linearActive)).toEqual([true, true]);
    expect(inner.level2StepDetails!.map((one) => one.linearActive || one.stepActive)).toEqual([
      true,
      true,
      false,
    ]);
  });

  it.each<[string, Partial<StepDetails>]>([
    ['on hold', { ...inOrder, IsTemporaryLock: true }],
    ['that nobody can open', { ...inOrder, Step: 'LIBRARY' }],
  ])('is what comes next behind a step %s, on every level', (_, held) => {
    const { main, outer, inner } = tree([held, inOrder]);
    const next = inner.level2StepDetails![1]!;
    outer.level1StepDetails![0] = step(held);
    main.StepDetails = [step(held), outer];
    // The helper leaves outer and inner free, and a free step gets stepActive whatever its place.
    // Only as linear steps do they depend on the held step before them.
    for (const one of [outer, inner, next]) one.IsLinear = true;
    processLpDetails(main, 0);
    expect(nextSteps(main.StepDetails)).toEqual([outer, inner, next]);
  });
});

describe('the tree of a path', () => {
  it('speaks with the words that the page knows', () => {
    const { StepDetails } = pathTree(
      path([
        step({ Availability: '-', StageCompleted: '2/5' }),
        step({ IsTemporaryLock: true, StageCompleted: '-' }),
      ]),
      new Map(),
    );
    expect(StepDetails.map((one) => [one.Availability, one.StageCompleted])).toEqual([
      ['Launch', '(2 of 5)'],
      ['ISTEMPORARYLOCKTEXT', '-'],
    ]);
  });

  // The inner step brings a lock of its own, and the expected undefined shows that the parent's
  // value replaces it. Availability is handed down just while the parent can't be launched yet;
  // otherwise the step keeps its "-", which becomes "Launch" on the page's own steps alone. The
  // map is keyed by text, so the ModuleID 8 is looked up as "8".
  it.each<[string, Partial<StepDetails>, string]>([
    ['their own time', { IsTimedStep: true }, '-'],
    ["the parent's time", { IsTimedStep: true, Availability: 'COMING SOON' }, 'COMING SOON'],
  ])('gives the steps of a path inside %s', (_, parent, expected) => {
    const inner = path([step({ Availability: '-', IsTemporaryLock: true })], {
      Ref_LearningPath_ID: 8,
    });
    const main = path([step({ Step: 'LEARNINGPATH', ModuleID: 8, ...parent })]);
    const [outer] = pathTree(main, new Map([['8', inner]])).StepDetails;
    expect(outer!.level1StepDetails![0]).toMatchObject({
      Availability: expected,
      IsTemporaryLock: undefined,
      Ref_LearningPath_ID: 8,
    });
  });

  it.each<[string, boolean]>([
    ['2027-03-01', true],
    ['2027-03-02T00:00:00', false],
    ['2027-03-01 00:00:00', true],
    ['01/03/2027', true],
    ['1900-01-01T00:00:00', false],
    ['0001-01-01 00:00:00', false],
    ['NA', false],
    ['', false],
  ])('%s on 2 March 2027', (date, expected) => {
    // Months count from 0 in this constructor, so this is 2 March at 15:00. The last day counts to
    // its end: an expiry of 2 March at midnight has not passed by that afternoon.
    expect(isExpired(date, new Date(2027, 2, 2, 15))).toBe(expected);
  });
});

// Nested steps keep the "-" that pathTree gives them, so canLaunch has to accept it where
// parentLPID is set. Without enrolment a step can't be launched even when it is next, and the way
// into the path is offered on step 1 but not on step 2.
it.each<[string, Partial<StepDetails>, launch: boolean, enrol: boolean]>([
  ['an open course', {}, true, false],
  ['a later step', { linearActive: false }, false, false],
  ['a step in its time', { linearActive: false, stepActive: true }, true, false],
  ['a class', { Step: 'TMS' }, true, false],
  ['a document of the library', { Step: 'LIBRARY' }, false, false],
  ['a locked step', { Availability: 'Locked' }, false, false],
  ['a nested step without a word', { Availability: '-', parentLPID: 7 }, true, false],
  ['a step of an expired path', { expiryFlag: true }, false, false],
  ['the first step of a path that others have', { IsEnrolled: 'NO' }, false, true],
  ['the second one', { IsEnrolled: 'NO', StepNo: 2 }, false, false],
])('%s can be launched or leads into the path', (_, fields, launch, enrol) => {
  const one = step({ linearActive: true, IsEnrolled: 'Yes', ...fields });
  expect([canLaunch(one), showLPEnrolledBtn(one, false)]).toEqual([launch, enrol]);
});
