/*
 * Drives the loading of a learning path and the enrolment in its steps through a signed-in page
 * with prepared server answers. Small factories build the records, open() sets up the answers and
 * hands back the services with counts of what was asked, and the tests then look at the shared
 * state or at the posted percentages. Answers can be replaced between two reads, which plays a
 * server that changes its record or fails. Opening a path waits neither for its posts nor for the
 * paths inside it, so a test must let these settle before it checks them.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { signIn } from '@/core/testing';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { PathReader } from '../path-reader';
import { Enrolment } from './enrolment';
import { MasterState } from './master-state';
import { PathLoading } from './path-loading';
import { StatusReport } from './status-report';

const own = 'v2/LearningPath/';
/**
 * StepNo doubles as ModuleID, so a step that stands for a path inside the path has to override
 * ModuleID with that path's id.
 */
const step = (StepNo: number, more = {}) => ({
  StepNo,
  Step: 'ELEARNING',
  Condition: 'Completed',
  ModuleID: StepNo,
  AssignmentID: 77,
  ModuleStatus: 'Not Started',
  ModuleScore: 0,
  Availability: 'Launch',
  IsLinear: true,
  ...more,
});
/**
 * The record comes in a list, and an empty list plays a path that the server lacks. Percentage -1
 * is a path not yet begun: begin() posts only for a number below 0.
 */
const path = (StepDetails: object[], more = {}) => [
  {
    AssignmentID: 77,
    Ref_LearningPath_ID: 7,
    Percentage: -1,
    ExpiryDate: '1900-01-01',
    IsEnrolled: 'YES',
    IsManagerApprove: 'YES',
    StepDetails,
    ...more,
  },
];
const done = { ModuleStatus: 'Completed' };

/**
 * The general prefix goes in last because it also fits the status call and would otherwise answer
 * it with the record. Replacing a value in answers later keeps its key's place, so the order holds
 * for the whole test.
 */
function open(record: unknown, more: Record<string, unknown> = {}) {
  // The first one that fits a call's path is its answer.
  const answers: Record<string, unknown> = {
    'v2/LearningPath/Status': {},
    ...more,
    [own]: record,
  };
  const page = signIn({
    answers,
    providers: [Enrolment, LearningPathService, MasterState, PathLoading, PathReader, StatusReport],
  });
  const posts = () =>
    page.asked('v2/LearningPath/Status').map(({ body }) => {
      const { LearningPathID, Percentage } = body as { LearningPathID: string; Percentage: number };
      return `${LearningPathID}: ${Percentage}`;
    });
  const reads = () => page.asked('LearningPathInfo').length;
  return {
    ...page,
    answers,
    posts,
    reads,
    loading: TestBed.inject(PathLoading),
    state: TestBed.inject(MasterState),
  };
}

/**
 * A timer callback runs after the promise callbacks that are already queued, which lets posts and
 * inner reads started without await finish first.
 */
const settled = () => new Promise((done) => setTimeout(done));

// The three reads are the opening, the one that tell() starts once 100 is taken for the page's own
// path, and readAll(). The record says -1 throughout; if 100 were posted after each read, post and
// read would set each other off without end.
it('a path with all steps done is told once, and read once more, whatever the answer says', async () => {
  const { loading, posts, reads, state } = open(path([step(1, done)]));
  await loading.openPath('7', '77');
  await settled();
  await loading.readAll();
  await settled();
  expect(posts()).toEqual(['7: 100']);
  expect(reads()).toBe(3);
  expect(state.percent()).toBe(100);
});

// LearningPathInfo lists two steps without a status, while other calls under the prefix get the
// learner's record. The second step must appear as not completed even where that record has one
// step or none, so one done out of one is not 100.
it.each<[string, object[] | string]>([
  ['that lacks steps which an editor has added', path([step(1, done)], { Percentage: 50 })],
  ['with steps without a status', path([step(1, done), step(2, { ModuleStatus: null })])],
  ['without steps', path([])],
  ['that is empty', []],
])('a record of the learner %s completes no path', async (_, own) => {
  const { loading, posts, state } = open(own, {
    LearningPathInfo: path([step(1, { ModuleStatus: null }), step(2, { ModuleStatus: null })], {
      IsEnrolled: null,
    }),
  });
  await loading.openPath('7', '77');
  await settled();
  expect(state.percent()).toBeLessThan(100);
  expect(posts().join()).not.toContain('100');
  expect(state.masterLPDetails()!.StepDetails[1]!.isStepCompleted).toBe(false);
});

// The texts "False" and "0" are truthy in JavaScript, so a plain truth test on the flag would lock
// these steps.
it.each([
  [false, 'Launch'],
  ['False', 'Launch'],
  ['0', 'Launch'],
  ['True', 'ISTEMPORARYLOCKTEXT'],
])('a step with "%s" for its lock stands at %s', async (IsTemporaryLock, expected) => {
  const { loading, state } = open(path([step(1, { IsTemporaryLock })]));
  await loading.openPath('7', '77');
  expect(state.masterLPDetails()!.StepDetails[0]!.Availability).toBe(expected);
});

// The second record replaces Passed and 100 with Not Started and -1. Nothing of the first may
// survive in the page, and the percentage shows as 0 because the state takes no number below that.
it('a test that is to be taken anew is not passed any more, whatever the page has known', async () => {
  const record = (ModuleStatus: string, Percentage: number) =>
    path([step(1, { Step: 'ASSESSMENT', Condition: 'Passed', ModuleStatus })], { Percentage });
  const { answers, loading, posts, state } = open(record('Passed', 100));
  await loading.openPath('7', '77');
  answers[own] = record('Not Started', -1);
  await loading.readAll();
  await settled();
  expect([state.masterLPDetails()!.StepDetails[0]!.ModuleStatus, state.percent()]).toEqual([
    'Not Started',
    0,
  ]);
  expect(posts()).toEqual([]);
});

// One of two steps done makes 50. The first post fails, the second read posts it again and is
// heard, and the third read has nothing left to tell.
it('a percentage that the server did not take is told again', async () => {
  const { answers, loading, posts } = open(path([step(1, done), step(2)]));
  answers['v2/LearningPath/Status'] = new Error('503');
  await loading.openPath('7', '77');
  await settled();
  answers['v2/LearningPath/Status'] = {};
  await loading.readAll();
  await settled();
  await loading.readAll();
  expect(posts()).toEqual(['7: 50', '7: 50']);
});

it('a path inside the path whose news get no answer holds up that of the path itself for a moment only', async () => {
  const inner = { Step: 'LEARNINGPATH', ModuleID: 8, Condition: '100' };
  const { loading } = open(path([step(1, inner)]), {
    'LearningPathID=8': path([step(1, done)], { Ref_LearningPath_ID: 8 }),
  });
  const tell = vi.spyOn(TestBed.inject(LearningPathService), 'updateStatusV2');
  // Only the first post hangs. Posts go out one after the other, the inner path's first, so path 7
  // is reached only if the wait for path 8 is given up within the 30 seconds played below.
  tell.mockReturnValueOnce(NEVER);
  vi.useFakeTimers();
  await loading.openPath('7', '77');
  await vi.advanceTimersByTimeAsync(30_000);
  vi.useRealTimers();
  expect(tell.mock.calls.map(([{ LearningPathID }]) => LearningPathID).slice(0, 2)).toEqual([
    '8',
    '7',
  ]);
});

// Both calls of begin() find the same record, as posting does not change its Percentage. With -1
// they still lead to a single post, and with 0 the path counts as begun already.
it.each([
  [-1, ['7: 0']],
  [0, []],
])('a path that came with %s %% is begun once: %j', async (Percentage, expected) => {
  const { loading, posts } = open(path([step(1)], { Percentage }));
  await loading.openPath('7', '77');
  loading.begin();
  loading.begin();
  await settled();
  expect(posts()).toEqual(expected);
});

// Asked with 77, the server names 78, so ask() reads a second time with 78. An assignment of 0 is
// no answer: there is one read and 77 stays.
it.each([
  ['another one', 78, '78', 2],
  ['none', 0, '77', 1],
])('a record with %s for its assignment', async (_, AssignmentID, expected, times) => {
  const { loading, reads, state } = open(path([step(1)], { AssignmentID }));
  await loading.openPath('7', '77');
  expect(state.assignmentLPid).toBe(expected);
  expect(reads()).toBe(times);
});

it('the next step stands open, also inside a path inside the path', async () => {
  const inner = { Step: 'LEARNINGPATH', ModuleID: 8, Condition: '100' };
  const { loading, state } = open(path([step(1, done), step(2, inner)]), {
    'LearningPathID=8': path([step(1, done), step(2)], { Ref_LearningPath_ID: 8 }),
  });
  await loading.openPath('7', '77');
  await settled();
  expect(state.next()).toEqual(['7/2', '8/2']);
  expect([...state.openSteps()]).toEqual(['7/2', '8/2']);
  // A step is unfolded only when it becomes the next one. 7/2 was next before this read too, so it
  // stays folded as the learner left it.
  state.toggleStep(state.masterLPDetails()!.StepDetails[1]!, false);
  await loading.readAll();
  expect([...state.openSteps()]).toEqual(['8/2']);
});

// The empty answer puts 8 among the failed paths and not among the records. openNext() therefore
// takes it as known, and readAll() repeats only paths that have a record.
it('a path inside the path that the server lacks is asked for once', async () => {
  const inner = { Step: 'LEARNINGPATH', ModuleID: 8, Condition: '100' };
  const { asked, loading } = open(path([step(1, inner)]), { 'LearningPathID=8': [] });
  await loading.openPath('7', '77');
  await settled();
  await loading.readAll();
  await settled();
  expect(asked('LearningPathInfo?DomainID=1&LearningPathID=8')).toHaveLength(1);
  expect([...loading.failed()]).toEqual(['8']);
});

it('a damaged address names no path, and nobody is asked for it', async () => {
  const { calls, loading, state } = open([]);
  await loading.openPath('', '0');
  expect(state.noPath()).toBe('missing');
  expect(calls).toEqual([]);
});

// A failed read leaves the stored record and the shown path alone; the problem is set only because
// there is still a path to show.
it('what stands stays when it cannot be read again, and the page says so', async () => {
  const { answers, loading, state } = open(path([step(1)]));
  await loading.openPath('7', '77');
  answers[own] = new Error('503');
  await loading.readAll();
  expect(state.masterLPDetails()).not.toBeNull();
  expect(state.problem()?.text).toBe('PATH_NOT_REFRESHED');
});

describe('enrolment', () => {
  // The result of enrol() is the number of enrolment requests so far, negative if the promise was
  // rejected: -4 means four requests and a failure.
  const tries = async (answer: unknown) => {
    const page = open(path([step(1)], { IsEnrolled: 'NO' }));
    page.answers['Catalogue/Enroll'] = answer;
    await page.loading.openPath('7', '0');
    const enrol = () =>
      TestBed.inject(Enrolment)
        .enrollForLP(page.state.masterLPDetails()!.StepDetails[0]!)
        .then(
          () => page.asked('Enroll').length,
          () => -page.asked('Enroll').length,
        );
    return { enrol, page };
  };

  // The count runs on over both calls, so -5 after -4 means that the second call made one request.
  it('is tried four times, and after that once', async () => {
    const { enrol, page } = await tries('NO');
    expect([await enrol(), await enrol()]).toEqual([-4, -5]);
    expect(page.state.problem()?.text).toBe('ENROLLATTEMPTSEXCEEDED');
  });

  it('gives the step as it stands now', async () => {
    const { enrol, page } = await tries('ModuleEnrolled');
    const before = page.reads();
    expect(await enrol()).toBe(1);
    expect(page.reads()).toBe(before + 1);
  });

  // Unlike the answer NO, which is asked for again, an error ends the attempt after one request.
  it('that fails is not tried again by itself', async () => {
    const { enrol, page } = await tries(new Error('503'));
    expect(await enrol()).toBe(-1);
    expect(page.state.problem()?.text).toBe('ENROL_FAILED');
  });
});
