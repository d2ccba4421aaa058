/*
 * Plays H5pResults against a made-up server and looks at what it posts and what it leaves in
 * localStorage. The server answers from two queues, one for the start of a visit and one for
 * results. A test that has to act while a call is under way puts a promise of its own into the
 * second queue. Where retries matter, fake timers shorten the rests between them.
 */
import { stillNews } from '@/wire/course-standing';
import type { LaunchData } from '@/wire/launch-data';
import { waitingResults } from '@/wire/pending-results';
import { NotSignedIn, type Requests } from '../shared/requests';
import { H5pResults, type XapiStatement } from './h5p-results';

interface Sent {
  score: number;
  assessmentAttempts: number;
  oldCourseStatus: string;
  obj: Record<string, unknown>;
}

/** The server gives its `starts`, and its `answers` to results, in turn, the last one again and again. */
async function play({
  oldStatus = '',
  starts = [{}] as (object | Error)[],
  answers = [true] as unknown[],
} = {}) {
  const posts: { path: string; body: unknown }[] = [];
  const post = (path: string, body: unknown) => {
    posts.push({ path, body });
    // The last answer is never taken out, so a list of one serves every call.
    const next = (all: unknown[]) => (all.length > 1 ? all.shift() : all[0]);
    const isStart = path.endsWith('ScormInitialize');
    const answer = next(isStart ? starts : answers);
    if (answer instanceof Error) return Promise.reject(answer);
    if (!isStart) return Promise.resolve(answer);
    // The test's own fields come last so that they win: { communicationid: undefined } wipes out
    // the 7 and makes the start unusable.
    return Promise.resolve([
      { communicationid: 7, lesson_status: 'In Progress', ...(answer as object) },
    ]);
  };
  const launch = { oldStatus, domain_id: '1', course_id: '55' } as LaunchData;
  const results = new H5pResults(launch, { post } as unknown as Requests);
  const begun = results.begin();
  // Awaiting begin() would hold up the tests whose first starts fail. One turn of the timer is
  // enough for a start that succeeds at once.
  await new Promise((resolve) => setTimeout(resolve));
  const complete = (score?: NonNullable<XapiStatement['result']>['score']) => {
    results.take({ verb: { id: 'http://adlnet.gov/expapi/verbs/Completed' }, result: { score } });
    return new Promise((resolve) => setTimeout(resolve));
  };
  const sent = (path: string) =>
    posts.filter((one) => one.path.endsWith(path)).map(({ body }) => body as Sent);
  return { results, begun, complete, sent };
}

// Waiting results live in localStorage and would reach the next test.
beforeEach(() => localStorage.clear());

// The pass mark of 80 itself passes. Without `scaled` the score is raw / max, here 4 / 5 * 100 =
// 80.
it.each([
  [{ scaled: 0.8 }, 80, 'passed'],
  [{ scaled: 0.79 }, 79, 'failed'],
  [{ scaled: 0.8333 }, 83.33, 'passed'],
  [{ raw: 4, max: 5 }, 80, 'passed'],
])('%o counts as %s, %s', async (given, score, status) => {
  const { complete, sent } = await play();
  await complete(given);
  const [{ obj }] = sent('ScormKeyValues') as [Sent];
  expect(obj).toEqual({
    'cmi.core.score.raw': expect.closeTo(score),
    'cmi.core.lesson_status': status,
  });
  expect(localStorage.getItem('UserKeyValues')).toBe('');
});

it('a pass that the server has not taken waits, also behind a worse attempt', async () => {
  const { complete, sent } = await play({ answers: [false] });
  // After a false, send() stops without dropping the result, and the pass of the 90 stays
  // unconfirmed, so the 60 goes out as 'passed' too.
  for (const scaled of [0.9, 0.6]) await complete({ scaled });
  const kept = JSON.parse(localStorage.getItem('UserKeyValues') ?? '') as Sent;
  expect(kept.obj).toEqual(sent('ScormKeyValues')[1]?.obj);
  expect(kept.obj).toEqual({
    'cmi.core.score.raw': 60,
    'cmi.core.lesson_status': 'passed',
  });
});

it('a pass waits on, although an earlier result arrives meanwhile', async () => {
  let answer!: (accepted: boolean) => void;
  const first = new Promise<boolean>((resolve) => (answer = resolve));
  const { complete, sent } = await play({ answers: [first, false] });
  for (const scaled of [0.5, 0.9]) await complete({ scaled });
  // This confirms the 50, which said 'failed', so hasNewPass must stay set. If any accepted result
  // cleared it, the 60 below would replace the waiting 90 as 'failed' and the pass would be gone.
  answer(true);
  await vi.waitFor(() => expect(sent('ScormKeyValues')).toHaveLength(2));
  await complete({ scaled: 0.6 });
  expect(waitingResults()).toMatchObject([{ obj: { 'cmi.core.lesson_status': 'passed' } }]);
});

it('a better score is still news to a server that has the one before', async () => {
  const { complete } = await play({ answers: [true, false] });
  for (const scaled of [0.6, 0.9]) await complete({ scaled });
  const news = waitingResults().map((kept) => stillNews(kept, { raw: '60' }).obj);
  expect(news).toEqual([{ 'cmi.core.score.raw': 90, 'cmi.core.lesson_status': 'passed' }]);
});

it('a better score is a new attempt, a worse one is told and changes nothing', async () => {
  const { complete, sent } = await play({ starts: [{ raw: '50', assessmentAttempts: 2 }] });
  for (const scaled of [0.9, 0.6, 1]) await complete({ scaled });
  // `score` is the best so far, and only beating it counts an attempt: 90 beats 50 and makes 2
  // into 3, 60 changes neither, 100 makes 4. The raw score in obj is the attempt's own.
  expect(
    sent('ScormKeyValues').map(({ score, assessmentAttempts, obj }) => [
      score,
      assessmentAttempts,
      obj['cmi.core.score.raw'],
    ]),
  ).toEqual([
    [90, 3, 90],
    [90, 3, 60],
    [100, 4, 100],
  ]);
  expect(sent('ScormKeyValues')[0]?.oldCourseStatus).toBe('incomplete');
});

it('a score never overtakes the one before, and waits in the browser until it is its turn', async () => {
  let answer!: (accepted: boolean) => void;
  const accepts = new Promise<boolean>((resolve) => (answer = resolve));
  const { complete, sent } = await play({ answers: [accepts] });
  for (const scaled of [0.5, 0.9]) await complete({ scaled });
  expect(sent('ScormKeyValues')).toMatchObject([{ score: 50 }]);
  // keep() stores a result before queueing it, so the 90 is in the browser while the 50 still has
  // no answer.
  expect(JSON.parse(localStorage.getItem('UserKeyValues')!)).toMatchObject({ score: 90 });
  answer(true);
  await vi.waitFor(() => expect(localStorage.getItem('UserKeyValues')).toBe(''));
  expect(sent('ScormKeyValues')).toMatchObject([{ score: 50 }, { score: 90 }]);
});

it('a score that did not arrive goes again while the page is open, unless a newer one is there', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { complete, sent } = await play({ answers: [new Error('down'), new Error('down'), true] });
  await complete({ scaled: 0.5 });
  await vi.advanceTimersByTimeAsync(10_000);
  await complete({ scaled: 0.9 });
  // The 50 has failed twice and rests again. On waking it finds the 90 in its place and ends,
  // which lets the 90 go.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(sent('ScormKeyValues').map(({ score }) => score)).toEqual([50, 50, 90]);
  expect(waitingResults()).toEqual([]);
  vi.useRealTimers();
});

it('without a score the content is done, once, and that waits for the server', async () => {
  let answer!: (text: string) => void;
  const accepts = new Promise<string>((resolve) => (answer = resolve));
  const { complete, sent } = await play({ answers: [accepts] });
  await complete();
  // The first call sets oldStatus to 'completed' before any answer, so this one sends nothing.
  await complete();
  expect(sent('Elearning/Status')).toHaveLength(1);
  expect(localStorage.getItem('lesson_status')).toBe('completed');
  expect(localStorage.getItem('UserKeyValues')).toContain('COMPLETED');
  answer('Success');
  await vi.waitFor(() => expect(localStorage.getItem('UserKeyValues')).toBe(''));
});

it('nothing is told of other statements, or of a course that was done before', async () => {
  const { results, complete, sent } = await play({ oldStatus: 'Completed' });
  // The old status holds back only a completion without a score; a score would still be sent.
  await complete();
  results.take({ verb: { id: 'http://adlnet.gov/expapi/verbs/answered' } });
  expect([...sent('Elearning/Status'), ...sent('ScormKeyValues')]).toEqual([]);
});

it('tries no more once the server has said that the learner is not signed in', async () => {
  const { begun, sent } = await play({ starts: [new NotSignedIn()] });
  expect([await begun, sent('ScormInitialize')]).toEqual([false, [expect.anything()]]);
});

it('scores wait for a visit that can not begin at once', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const starts = [new Error('down'), { communicationid: undefined }, { raw: '70' }];
  const { results, complete, sent } = await play({ starts });
  for (const scaled of [0.6, 0.9]) await complete({ scaled });
  expect([results.hasEarly, sent('ScormKeyValues')]).toEqual([true, []]);
  // The rests are 1 s after the failed call and 2 s after the answer without an id, so the third
  // try comes at 3 s.
  await vi.advanceTimersByTimeAsync(3000);
  expect(results.hasEarly).toBe(false);
  // The 60 stays below the server's 70, so 70 is told and no attempt counted; the 90 beats it and
  // counts one.
  expect(sent('ScormKeyValues')).toMatchObject([
    { communicationid: 7, score: 70, assessmentAttempts: 0 },
    { communicationid: 7, score: 90, assessmentAttempts: 1 },
  ]);
  vi.useRealTimers();
});
