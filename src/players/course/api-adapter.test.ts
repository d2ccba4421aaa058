/*
 * Runs the course's API adapter with real run, upload, diagnostics and game objects, while the
 * server, the question to the learner and the clock are fakes. A test builds its course with
 * `launch`, speaks to it through the `LMS` calls, lets promises and timers go on by moving the
 * fake clock, and then compares what was posted, what waits in `localStorage` and what the course
 * reads back. Values set without a pause between them go into one upload, so where a test waits
 * decides how many uploads it sees.
 */
import type { CourseStanding } from '@/wire/course-standing';
import { readLaunchData, writeLaunchData } from '@/wire/launch-data';
import { type CourseResults, waitingResults } from '@/wire/pending-results';
import { wait } from '@/wire/wait';
import { Diagnostics } from '../shared/diagnostics';
import { deliverEarlier } from '../shared/earlier-results';
import type { Requests } from '../shared/requests';
import type { VisitStart } from '../shared/visit';
import { clAPIAdapter } from './api-adapter';
import { CourseRun } from './course-run';
import { Game } from './game';
import { ResultsUpload } from './results-upload';

const keyValues = '/v2/Elearning/ScormKeyValues';

/**
 * A course in its player. `answers` are those to its uploads, the last one again and again; an Error
 * is a failed request.
 */
function launch({
  start = {} as Partial<VisitStart>,
  answers = [true] as unknown[],
  isPhone = false,
  /** How long the course takes from one page to the next. */
  next = 0,
  standing = {} as CourseStanding | Promise<never>,
} = {}) {
  // The launch data takes the way through its own writer and reader. Ids that are numbers here are
  // text in what is posted later: course 55 is GameID '55', domain 1 is DomainID '1'.
  const launched = readLaunchData(
    writeLaunchData(
      {
        userId: 3,
        student_name: 'Sam Rivers',
        course_id: 55,
        userCode: 'sam',
        domain_id: 1,
        isSCORMlogEnabled: true,
        userEmail: 'sam@test.example',
      },
      'learning path',
    ),
  )!;
  const calls: { path: string; body: unknown }[] = [];
  const post = (path: string, body: unknown) => {
    // Recorded before the answer is known, so failed, refused and unanswered posts count as well.
    // JSON text is parsed, which lets tests compare objects however the body was handed over.
    calls.push({ path, body: typeof body === 'string' ? JSON.parse(body) : body });
    // Logs, mails and game records succeed at once and use up none of the planned `answers`, which
    // are for the uploads alone.
    if (path !== keyValues) return Promise.resolve('Success');
    // `shift` empties the list down to its last entry, which then stays: `[late, true]` holds the
    // first upload back and accepts all later ones, `[new Error()]` fails each time.
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    return answer instanceof Error ? Promise.reject(answer) : Promise.resolve(answer);
  };
  // Tests set `isLeaving` on this very object in mid-course. The adapter gets functions that read
  // it anew, not a copy of its value at launch.
  const requests = { isLeaving: false, post, postBare: post } as unknown as Requests;
  const run = new CourseRun(launched);
  const begun = {
    communicationid: 7,
    userCourseDetailsID: 71,
    lesson_status: 'incomplete',
    ...start,
  };
  run.begin(begun);
  const diagnostics = new Diagnostics(launched, requests);
  const choose = vi.fn(() => Promise.resolve());
  // Unless a test says otherwise, the server knows of no other standing and the learner agrees at
  // once. A `standing` that is a promise is awaited here, so its rejection becomes that of the
  // question to the server.
  const elsewhere = { standing: async () => standing, choose, hasApp: !isPhone };
  const upload = new ResultsUpload(run, requests, diagnostics, elsewhere);
  upload.begin(0, begun);
  const api = clAPIAdapter({
    run,
    upload,
    diagnostics,
    game: new Game(launched, requests),
    pages: { watch: () => undefined, settled: () => wait(next) },
    isLeaving: () => requests.isLeaving,
    isGoing: () => requests.isLeaving,
    isPhone,
  });
  // Filters the record anew at each call, so the result holds what was posted up to that moment,
  // in order.
  const bodies = <T = CourseResults>(path = keyValues) =>
    calls.filter((call) => call.path === path).map(({ body }) => body as T);
  return {
    api,
    run,
    begun,
    elsewhere,
    upload,
    requests,
    bodies,
    choose,
    set: (element: string, value: unknown) => api.LMSSetValue(`cmi.core.${element}`, value),
    get: (element: string) => api.LMSGetValue(`cmi.core.${element}`),
    /** Values of one element in the order in which the server got them. */
    sent: (element: string) => bodies().map(({ obj }) => obj?.[`cmi.core.${element}`]),
    log: () =>
      bodies<{ logData: string }>('/v1/Scorm/UserScormLog').map(({ logData }) =>
        logData.split(' | ').at(-1),
      ),
    mails: () =>
      bodies<{ messageDescription: string }>('/Admin/Logging/sendException').map(
        ({ messageDescription }) => messageDescription,
      ),
    events: () => bodies<{ Message: string }>('/Admin/Logging').map(({ Message }) => Message),
    // One millisecond of fake time is enough for the promises of an upload and its answer to run
    // through, but not for any of the waits of seconds or minutes.
    answered: () => vi.advanceTimersByTimeAsync(1),
  };
}

beforeEach(() => {
  // The store outlives a test, and results left in it would count as waiting in the next. The
  // clock is replaced before `launch`, so that timers begun there are fake too.
  localStorage.clear();
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

describe('what a course reads', () => {
  it('is what the last visit left, and who the learner is', () => {
    const { api, get } = launch({
      start: { lesson_status: 'InProgress', raw: 40, suspend_data: 'p3', lesson_location: '3' },
    });
    expect(api.LMSInitialize()).toBe('true');
    expect(['lesson_status', 'score.raw', 'lesson_location', 'lesson_mode'].map(get)).toEqual([
      'incomplete',
      '40',
      '3',
      'normal',
    ]);
    // `constructor` is a name that ordinary objects inherit. An element nobody has set must read
    // as empty text and not as that inherited member.
    expect(['student_id', 'student_name', 'constructor'].map(get)).toEqual([
      'sam',
      'Sam Rivers',
      '',
    ]);
    expect(api.LMSGetValue('cmi.suspend_data')).toBe('p3');
    expect(api.LMSGetValue('cmi.student_data.extra_parameters')).toBe(
      'student_e_mail=sam@test.example',
    );
  });

  it('counts objectives and interactions', () => {
    const { api } = launch();
    api.LMSSetValue('cmi.objectives.0.id', 'a');
    api.LMSSetValue('cmi.objectives.1.id', undefined);
    api.LMSSetValue('cmi.objectives.1.status', 'passed');
    const count = (kind: string) => api.LMSGetValue(`cmi.${kind}._count`);
    // The indexes 0 and 1 make two objectives, even though the second got an undefined id; setting
    // its status does not count it again.
    expect(count('objectives')).toBe('2');
    // Reading this count changes it: with no interaction set the first call gives 1 and the second
    // 2.
    expect([count('interactions'), count('interactions')]).toEqual(['1', '2']);
  });
});

describe('the status', () => {
  // Each row has the status at the start, those the course sets, those that are uploaded and the
  // one that remains. A repeated 'incomplete' goes out once; after 'Passed', in whatever case it
  // is written, neither 'incomplete' nor 'failed' gets through, while 'failed' can still become
  // 'completed'.
  it.each([
    ['incomplete', ['failed', 'completed'], ['failed', 'completed'], 'completed'],
    ['not attempted', ['incomplete', 'incomplete'], ['incomplete'], 'incomplete'],
    ['incomplete', ['Passed', 'incomplete', 'failed'], ['Passed'], 'Passed'],
    ['passed', ['incomplete', 'failed'], [], 'passed'],
  ])('%s, then %j, reaches the server as %j', async (lesson_status, given, sent, end) => {
    const course = launch({ start: { lesson_status } });
    for (const status of given) {
      expect(course.set('lesson_status', status)).toBe('true');
      // Gives each status its own upload. Set in one go, they would be joined and only the last
      // would be seen.
      await course.answered();
    }
    expect(course.sent('lesson_status')).toEqual(sent);
    expect(course.get('lesson_status')).toBe(end);
    // In the row that uploads nothing the store may have no entry, which counts as right; an entry
    // that exists must agree with the status.
    expect(localStorage.getItem('lesson_status') ?? end).toBe(end);
  });

  it('waits for the answer to an older upload, and is completed after that', async () => {
    let answer!: (text: string) => void;
    // Holds the first upload open until the test calls `answer`. The two statuses set meanwhile
    // must wait, and of them only the last, 'completed', may follow.
    const late = new Promise((resolve) => (answer = resolve));
    const { set, get, sent, answered } = launch({ answers: [late, true] });
    for (const status of ['failed', 'incomplete', 'completed']) {
      set('lesson_status', status);
      await answered();
    }
    expect(sent('lesson_status')).toEqual(['failed']);
    answer('true');
    await answered();
    expect(sent('lesson_status')).toEqual(['failed', 'completed']);
    set('lesson_status', 'incomplete');
    expect(get('lesson_status')).toBe('completed');
  });

  it('stays completed also before the server has heard of it', () => {
    const { set, get } = launch();
    set('lesson_status', 'completed');
    set('lesson_status', 'incomplete');
    expect(get('lesson_status')).toBe('completed');
  });
});

describe('the score', () => {
  // Each row has the values the course sets, the scores uploaded, the score read back and the
  // attempts counted. With a maximum of 50, 40 becomes 80 and 60 is cut to 100; 5 of 200 is 2.5
  // and becomes 3. A maximum that comes late turns 8 into 80 within the same attempt, but once 8
  // of 10 has become 80, a maximum of 20 no longer changes it. Without a maximum the score goes
  // out as text, as a percentage it is a number.
  it.each([
    ['as it is without a maximum', [['raw', 40]], ['40'], '40', 1],
    [
      'as a percentage',
      [
        ['max', 50],
        ['raw', 40],
      ],
      [80],
      '80',
      1,
    ],
    [
      'as 100 at most',
      [
        ['max', 50],
        ['raw', 60],
      ],
      [100],
      '100',
      1,
    ],
    [
      'half a point rounded up',
      [
        ['max', 200],
        ['raw', 5],
      ],
      [3],
      '3',
      1,
    ],
    [
      'once when it is set twice',
      [
        ['max', 100],
        ['raw', 40],
        ['raw', '40.0'],
      ],
      [40],
      '40',
      1,
    ],
    [
      'also when it is 0',
      [
        ['raw', 70],
        ['raw', 0],
      ],
      ['70', '0'],
      '0',
      2,
    ],
    [
      'as a percentage once the maximum comes',
      [
        ['raw', 8],
        ['max', 10],
      ],
      ['8', 80],
      '80',
      1,
    ],
    [
      'unchanged by a maximum of 100',
      [
        ['raw', 8],
        ['max', 100],
      ],
      ['8'],
      '8',
      1,
    ],
    [
      'unchanged by a later maximum',
      [
        ['max', 10],
        ['raw', 8],
        ['max', 20],
      ],
      [80],
      '80',
      1,
    ],
    [
      'as the course wrote it when it is no number',
      [
        ['max', 50],
        ['raw', 'A'],
      ],
      ['A'],
      'A',
      1,
    ],
  ] as [string, [string, unknown][], unknown[], string, number][])(
    'counts %s',
    async (_, given, sent, end, attempts) => {
      const course = launch();
      for (const [element, value] of given) {
        course.set(`score.${element}`, value);
        await course.answered();
      }
      // Compares all uploads, not only those with a score, so it also shows that a maximum set on
      // its own sends nothing.
      expect(course.sent('score.raw')).toEqual(sent);
      expect(course.get('score.raw')).toBe(end);
      expect(course.run.assessmentAttempts).toBe(attempts);
    },
  );
});

it('a course can clear and repeat its suspend data', async () => {
  const { api, upload, answered } = launch({ start: { suspend_data: 'page 3' } });
  const save = vi.spyOn(upload, 'saveUserKeyValuesInLocalStorage');
  for (const data of ['', 'a', 'a', 'b']) {
    api.LMSSetValue('cmi.suspend_data', data);
    await answered();
  }
  // Four values are set but three are saved: '', 'a' and 'b'. The second 'a' is nothing new.
  expect(save).toHaveBeenCalledTimes(3);
  expect(api.LMSGetValue('cmi.suspend_data')).toBe('b');
  api.LMSSetValue('cmi.suspend_data', '');
  await answered();
  // Cleared data has to wait for the server as empty text. If the element were left out, the
  // upload would say nothing about it and the old data would stand.
  expect(waitingResults()[0]?.obj?.['cmi.suspend_data']).toBe('');
});

it('values that mean nothing are refused or reported, never stored', () => {
  const { api, set, get, events, mails } = launch();
  expect(api.LMSSetValue('cmi.comments', undefined)).toBe('false');
  // The word 'undefined' is refused just like the value itself, and each of the two is reported
  // once.
  expect(api.LMSSetValue('cmi.comments', 'undefined')).toBe('false');
  expect(events()).toHaveLength(2);
  expect(events()[0]).toMatch(/^Error saving SCORM cmi\.comments=undefined for user sam/);
  // A time that can't be read is accepted towards the course but not kept: it reads back as empty,
  // and a mail shows it with its angle brackets as character codes. An empty time causes no mail.
  expect(set('session_time', '<b>45')).toBe('true');
  expect(get('session_time')).toBe('');
  expect(mails()[0]).toContain(' cmi.core.session_time<br> &#60;b&#62;45<br>');
  set('session_time', '');
  expect(mails()).toHaveLength(1);
});

it('the call log names each new status, score and time once', () => {
  const { set, log } = launch();
  for (const status of ['incomplete', 'completed', 'completed']) set('lesson_status', status);
  set('score.max', 50);
  for (const score of [40, 40]) set('score.raw', score);
  for (const time of ['PT5M', 'PT5M']) set('session_time', time);
  // The starting status 'incomplete' is not new and so not logged, and the score is logged as the
  // percentage, 40 of 50 being 80. The log is posted at once, which is why nothing is awaited
  // here.
  expect(log()).toEqual(['status = completed', 'score = 80', 'session time = PT5M']);
});

it("the server's old score does not keep it from hearing of a late maximum", async () => {
  const { set, sent, answered } = launch({ start: { raw: '80' } });
  set('score.raw', 8);
  await answered();
  set('score.max', 10);
  await answered();
  // The visit starts from 80, uploads 8 and then reaches 80 again through 8 of 10. Compared with
  // the start nothing has changed, but the server has had 8 since, so 80 must go out.
  expect(sent('score.raw')).toEqual(['8', 80]);
});

it('a visit tells only the score and the place that it has changed: another window may be further', async () => {
  const { api, set, bodies, answered } = launch({
    start: { raw: '40', lesson_location: '3', suspend_data: 'p3' },
  });
  const told = () => {
    const { obj } = bodies().at(-1)!;
    const elements = ['cmi.core.score.raw', 'cmi.core.lesson_location', 'cmi.suspend_data'];
    return elements.map((element) => obj?.[element]);
  };
  set('lesson_location', '3');
  set('lesson_status', 'failed');
  await answered();
  // Setting the place to '3', where it already was, is no change. An upload that named it would
  // overwrite the place of a window that is further on.
  expect(told()).toEqual([undefined, undefined, undefined]);
  // Back where it began, the visit still has the last word.
  for (const place of ['4', '3']) set('lesson_location', place);
  set('score.raw', 60);
  await answered();
  // The suspend data was not touched in this visit, yet it goes out with the place, as the two
  // belong together.
  expect(told()).toEqual(['60', '3', 'p3']);
  expect(api.LMSGetValue('cmi.suspend_data')).toBe('p3');
});

describe('a window that is left open', () => {
  const begun = { raw: '40', lesson_location: '3', suspend_data: 'p3' };
  const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);

  it('sends nothing again that the server has', async () => {
    const { api, set, bodies, answered } = launch({ start: begun });
    set('lesson_location', '4');
    api.LMSSetValue('cmi.interactions.0.result', 'correct');
    set('score.raw', 60);
    set('lesson_status', 'failed');
    await answered();
    // Four values set without a pause make one upload.
    expect(bodies()).toHaveLength(1);
    set('lesson_location', '4');
    set('session_time', '00:05:00');
    api.LMSFinish();
    await answered();
    // Place, result, score and status have been accepted by now and the place is set to the same
    // '4', so the session time is all that is left to tell.
    expect(bodies().at(-1)?.obj).toEqual({ 'cmi.core.session_time': '00:05:00' });
  });

  // The last column is the number of questions, and one minus it the number of uploads before an
  // answer. '40.0' and '40' are the same score, so the first row asks nothing.
  it.each([
    ['goes on', { raw: '40.0', lesson_location: '3', suspend_data: 'p3' }, 0],
    ['asks whether to go on here', { raw: '95', lesson_location: '6', suspend_data: 'p6' }, 1],
  ])('%s after a pause when the server has %j', async (_, standing, questions) => {
    const course = launch({ start: begun, standing: { ...standing, assessmentAttempts: 2 } });
    let agree!: () => void;
    // Keeps the question open until the test calls `agree`, so that the window can close while it
    // is still on the screen.
    course.choose.mockReturnValue(new Promise((resolve) => (agree = resolve)));
    await minutes(3);
    course.upload.seen();
    course.set('lesson_status', 'failed');
    await course.answered();
    expect(course.choose).toHaveBeenCalledTimes(questions);
    expect(course.bodies()).toHaveLength(1 - questions);
    if (!questions) return;
    // Closing the window now leaves the answer to the app, which asks too.
    course.requests.isLeaving = true;
    course.upload.leave();
    await course.answered();
    // With the question unanswered nothing may be posted, or this window would decide it by
    // closing. The results stay in the store instead.
    expect(course.bodies()).toEqual([]);
    expect(waitingResults()).toHaveLength(1);

    course.requests.isLeaving = false;
    agree();
    await course.answered();
    // Once the learner agrees, this window's score and suspend data go out although only the
    // status was set, because they have to replace the server's '95' and 'p6'. The attempts are
    // the 2 that the server named.
    expect(course.bodies()).toEqual([
      expect.objectContaining({
        assessmentAttempts: 2,
        obj: expect.objectContaining({ 'cmi.core.score.raw': '40', 'cmi.suspend_data': 'p3' }),
      }),
    ]);
  });
});

it('a phone’s window that closes on the question where to go on undoes nothing', async () => {
  const standing = { raw: '95', lesson_location: '6', suspend_data: 'p6' };
  const course = launch({ start: { lesson_location: '3' }, standing, isPhone: true });
  course.choose.mockReturnValue(new Promise(() => undefined));
  await vi.advanceTimersByTimeAsync(180_000);
  course.set('lesson_location', '4');
  course.upload.seen();
  await course.answered();
  expect(course.choose).toHaveBeenCalledOnce();
  course.requests.isLeaving = true;
  course.upload.leave();
  await course.answered();
  // A phone has no app to ask later, and still the window posts nothing: place '4' would undo the
  // server's '6'.
  expect(course.bodies()).toEqual([]);
  expect(waitingResults()).toHaveLength(1);
});

it('a window whose question to the server ends with it leaves the answer to the app', async () => {
  let fail!: (reason: Error) => void;
  const standing = new Promise<never>((_, reject) => (fail = reject));
  const course = launch({ standing });
  await vi.advanceTimersByTimeAsync(180_000);
  course.set('session_time', '00:05:00');
  course.api.LMSFinish();
  // Must come before the failure. A request that fails while the page goes says nothing about the
  // server, whereas one that fails in an open window lets results go out without the place.
  course.requests.isLeaving = true;
  fail(new Error('The page has gone.'));
  await course.answered();
  course.upload.leave();
  await course.answered();
  expect(course.bodies()).toEqual([]);
  expect(waitingResults()).toHaveLength(1);
});

it.each([
  ['fails', () => Promise.reject(new Error('503'))],
  ['never answers', () => new Promise<never>(() => undefined)],
])(
  'while the server %s, nobody knows where the course stands: results go out, the place waits',
  async (_, noAnswer) => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const course = launch({ start: { lesson_location: '3' } });
    const ask = vi.spyOn(course.elsewhere, 'standing').mockImplementation(noAnswer);
    await vi.advanceTimersByTimeAsync(180_000);
    course.set('lesson_location', '4');
    course.set('lesson_status', 'completed');
    // Half a minute is enough for the course to stop waiting for a server that never answers. Only
    // the status goes out then; the place could be behind that of another window.
    await vi.advanceTimersByTimeAsync(30_000);
    expect(course.bodies().map(({ obj }) => obj)).toEqual([
      { 'cmi.core.lesson_status': 'completed' },
    ]);
    // What is still to be said goes to the app, which asks, too.
    course.requests.isLeaving = true;
    course.upload.leave();
    expect(course.bodies()).toHaveLength(1);
    expect(waitingResults()[0]?.obj).toMatchObject({ 'cmi.core.lesson_location': '4' });

    course.requests.isLeaving = false;
    ask.mockResolvedValue({ lesson_location: '3', suspend_data: '' });
    await vi.advanceTimersByTimeAsync(120_000);
    // The server now answers with '3', where this visit began, so no other window has gone further
    // and '4' can follow. The first upload had no place, hence undefined.
    expect(course.sent('lesson_location')).toEqual([undefined, '4']);
    expect(waitingResults()).toEqual([]);
  },
);

describe('an upload', () => {
  const refusedMail = /APIAdapter sent <b>false<\/b> response after 5 attempts/;

  // The columns are the answers, then how many posts, waiting results, mails and log entries they
  // lead to. A failed request is tried up to 11 times and ends in a log entry, a refused one is
  // posted 6 times and ends in a mail. Given up or not, undelivered results stay in the store.
  it.each([
    ['arrives after 6 failures', [...Array<Error>(6).fill(new Error()), 'True'], 7, 0, 0, 0],
    ['is given up after 11 failures', [new Error()], 11, 1, 0, 1],
    ['is given up after 6 refusals', [false], 6, 1, 1, 0],
  ] as const)('%s', async (_, answers, posts, left, mails, events) => {
    // Copied because `launch` takes answers off the list it is given.
    const course = launch({ answers: [...answers] });
    course.set('lesson_status', 'completed');
    await course.answered();
    // All the posts happen within one millisecond of fake time, so the repeats follow each other
    // without a pause.
    expect(course.bodies()).toHaveLength(posts);
    expect(waitingResults()).toHaveLength(left);
    expect(course.mails().filter((mail) => refusedMail.test(mail))).toHaveLength(mails);
    expect(course.events()).toHaveLength(events);
  });

  it('that is refused and tells no result is not repeated', async () => {
    const course = launch({ start: { lesson_status: 'not attempted' }, answers: ['false'] });
    course.set('lesson_status', 'incomplete');
    await course.answered();
    // The text 'false' is a refusal like the value. 'incomplete' is no result worth repeating at
    // once, so there is one post, and the values keep waiting.
    expect(course.bodies()).toHaveLength(1);
    expect(waitingResults()).toHaveLength(1);
  });

  it('that was given up keeps its attempt, and those of earlier visits', async () => {
    const start = { assessmentAttempts: 3 };
    // 22 failures are two whole series of 11. The third series, within the five minutes that
    // follow, succeeds with its first post.
    const course = launch({ start, answers: [...Array<Error>(22).fill(new Error()), true] });
    course.set('score.raw', 50);
    await course.answered();
    await vi.advanceTimersByTimeAsync(5 * 60_000);
    // The 3 attempts of earlier visits and this one make 4; sending the same score again must not
    // count it again.
    expect(course.bodies().at(-1)).toMatchObject({ assessmentAttempts: 4 });
    expect(waitingResults()).toEqual([]);
  });

  it('leaves nothing older behind in a full store', async () => {
    const { api, upload, answered } = launch();
    api.LMSSetValue('cmi.suspend_data', 'page 1');
    await answered();
    // Acts like a store without room: any text is refused, while writing an empty one still works
    // and takes the entry away.
    const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key, value) => {
      if (value.length > 0) throw new DOMException(key, 'QuotaExceededError');
      localStorage.removeItem(key);
    });
    vi.spyOn(console, 'warn').mockReturnValue();
    expect(api.LMSSetValue('cmi.suspend_data', 'page 2')).toBe('true');
    await answered();
    // 'page 2' did not fit, so the store still holds the older page. The course is told 'true' all
    // the same.
    expect(waitingResults()[0]?.obj?.['cmi.suspend_data']).toBe('page 1');
    await upload.sendUserKeyValues();
    // The upload brings 'page 2' from memory. The stored 'page 1' has to go as well, since it
    // would otherwise be delivered later and set the course back.
    expect(waitingResults()).toEqual([]);
    full.mockRestore();
  });

  it('never marks newer values as delivered', async () => {
    const course = launch();
    course.set('score.raw', 50);
    // Queued behind the work that setting the score has begun, so the time comes in while that
    // upload is under way. Its answer may clear only what it carried.
    queueMicrotask(() => course.set('session_time', '00:01:00'));
    await course.answered();
    expect(waitingResults()[0]?.obj?.['cmi.core.session_time']).toBe('00:01:00');
    expect(localStorage.getItem('lesson_score')).toBe('50');
  });

  it('takes place every 2 minutes while there is something new, until the course finishes', async () => {
    const { api, bodies } = launch();
    const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * 60_000);
    await pass(5);
    api.LMSSetValue('cmi.core.lesson_location', '2');
    await pass(1.9);
    // The two minutes count from the new value and not from the launch: set after 5 minutes, it
    // goes out at 7, and at 6.9 nothing has been sent.
    expect(bodies()).toHaveLength(0);
    await pass(4.2);
    // More than four minutes on there is still just one upload, because nothing new has been said
    // since.
    expect(bodies()).toHaveLength(1);
    api.LMSSetValue('cmi.core.lesson_location', '3');
    expect(api.LMSFinish()).toBe('true');
    await pass(0.1);
    expect(bodies()).toHaveLength(2);
    api.LMSSetValue('cmi.core.lesson_location', '4');
    await pass(5);
    // After the finish a new place starts no further timed upload.
    expect(bodies()).toHaveLength(2);
  });

  it('brings what a course says while its window closes, each text once', async () => {
    const course = launch();
    const { api, requests, sent, bodies } = course;
    course.set('lesson_location', '2');
    api.LMSCommit();
    // In an open window a commit posts nothing right away; only a window that is closing can't
    // wait.
    expect(bodies()).toHaveLength(0);
    requests.isLeaving = true;
    course.set('lesson_location', '3');
    api.LMSCommit();
    api.LMSCommit();
    course.set('session_time', '00:05:00');
    api.LMSFinish();
    await course.answered();
    // Two commits with the same text make one post. Finishing adds the time and so makes a second
    // text, which repeats the place because no answer to the first can have been handled yet.
    expect(sent('lesson_location')).toEqual(['3', '3']);
    expect(sent('session_time')).toEqual([undefined, '00:05:00']);
    // The window may be going for the next course, which must not be closed.
    expect(localStorage.getItem('shouldClose')).toBeNull();
  });

  it('brings a test of 100 questions in one go', async () => {
    const course = launch();
    const stored = vi.spyOn(Storage.prototype, 'setItem');
    // No pause inside the loop: the hundred scores and results must end up in one write to the
    // store and one upload with the last score, 99.
    for (let at = 0; at < 100; at++) {
      course.api.LMSSetValue(`cmi.interactions.${at}.result`, 'correct');
      course.set('score.raw', at);
    }
    course.set('lesson_status', 'passed');
    await course.answered();
    // Writes of an empty text are left out of the count, as they store no results.
    expect(stored.mock.calls.filter(([key, text]) => key === 'UserKeyValues' && text)).toHaveLength(
      1,
    );
    expect(course.sent('score.raw')).toEqual(['99']);
    expect(course.bodies()[0]?.obj?.['cmi.interactions.99.result']).toBe('correct');
    stored.mockRestore();
  });

  it.each([
    ['once the server has its last values', 3000, 3000],
    ['after 5 seconds when no answer comes', Infinity, 5000],
  ])('a finished course asks the app to close it %s', async (_, late, closed) => {
    const answer = new Promise((resolve) => {
      // Without a timer the promise stays open for good, which is the row where only the limit of
      // 5 seconds can end the wait.
      if (late < Infinity) setTimeout(() => resolve(true), late);
    });
    const { api } = launch({ answers: [answer] });
    const close = vi.spyOn(window, 'close').mockReturnValue();
    api.LMSSetValue('cmi.core.session_time', '00:05:00');
    api.LMSFinish();
    // Looks 10 milliseconds before the expected moment and then 10 after it, which pins the
    // request to close to 3000 or 5000.
    await vi.advanceTimersByTimeAsync(closed - 10);
    expect(localStorage.getItem('shouldClose')).toBeNull();
    await vi.advanceTimersByTimeAsync(20);
    expect(localStorage.getItem('shouldClose')).toBe('yes');
    await vi.advanceTimersByTimeAsync(60_000);
    // The wish to close is left in the store for the app; the page must not close its own window.
    expect(close).not.toHaveBeenCalled();
    close.mockRestore();
  });

  it('a finished course that begins another part stays open, and closes after that', async () => {
    const { api, bodies } = launch({ next: 2000 });
    api.LMSSetValue('cmi.core.lesson_location', '1');
    api.LMSFinish();
    await vi.advanceTimersByTimeAsync(1900);
    // Begins the next part 100 milliseconds before the pages count as settled at 2000, which has
    // to call off the closing.
    api.LMSInitialize();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(localStorage.getItem('shouldClose')).toBeNull();
    api.LMSSetValue('cmi.core.lesson_location', '2');
    await vi.advanceTimersByTimeAsync(120_000);
    // The first upload came with the finish, the second from the two-minute timer, which works
    // again for the new part.
    expect(bodies()).toHaveLength(2);
    api.LMSFinish();
    await vi.advanceTimersByTimeAsync(2000);
    expect(localStorage.getItem('shouldClose')).toBe('yes');
  });

  it('takes place as soon as a course has finished on a phone; nothing is kept of it', async () => {
    const { api, upload, requests, bodies, answered } = launch({ isPhone: true });
    api.LMSSetValue('cmi.core.session_time', '00:05:00');
    api.LMSFinish();
    await answered();
    requests.isLeaving = true;
    upload.leave();
    // The finish has already brought everything, so leaving adds no second post.
    expect(bodies()).toHaveLength(1);
    expect(waitingResults()).toEqual([]);
  });
});

describe('results of an earlier visit', () => {
  const learner = { userCode: 'sam', domain_id: '1', userId: '3' };
  // Has the same communicationid as the launched course but userCourseDetailsID 70, where the
  // visit itself has 71, so that tests can tell whose results were posted.
  const earlier = (obj: object, values: object = {}) =>
    ({
      domainid: '1',
      userCode: 'sam',
      communicationid: 7,
      userCourseDetailsID: 70,
      assessmentAttempts: 2,
      obj,
      ...values,
    }) as CourseResults;
  const leave = (...results: CourseResults[]) =>
    localStorage.setItem('UserKeyValues', JSON.stringify(results));

  it('arrive first; those of other people and organisations stay', async () => {
    const own = earlier({ 'cmi.core.score.raw': '60' });
    const others = [earlier({}, { userCode: 'ann' }), earlier({}, { domainid: '2' })];
    leave(own, ...others);
    const { requests, bodies } = launch();
    // The result lists what could not be delivered, so an empty one means that the learner's own
    // results have all arrived.
    expect(await deliverEarlier(learner, requests)).toEqual([]);
    expect(bodies()).toEqual([own]);
    expect(waitingResults()).toEqual(others);
  });

  it('that are refused are not given up', async () => {
    const left = earlier({ 'cmi.core.lesson_status': 'passed' });
    leave(left);
    const { requests } = launch({ answers: [false] });
    expect(await deliverEarlier(learner, requests)).toEqual([left]);
    expect(waitingResults()).toEqual([left]);
  });

  it('that can not arrive hold the course up for 5 seconds at most', async () => {
    leave(earlier({}));
    const { requests } = launch({ answers: [new Promise(() => undefined)] });
    const done = vi.fn();
    void deliverEarlier(learner, requests).then(done);
    await vi.advanceTimersByTimeAsync(4900);
    expect(done).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(200);
    // One call with one argument, a list of the one result still undelivered. The limit lies
    // between the two looks at 4.9 and 5.1 seconds.
    expect(done.mock.calls).toEqual([[[earlier({})]]]);
  });

  it('never arrive behind those of the visit that went on from them', async () => {
    let answer!: (text: string) => void;
    const late = new Promise((resolve) => (answer = resolve));
    const [other, own] = [
      earlier({}, { communicationid: 8 }),
      earlier({ 'cmi.suspend_data': 'a' }),
    ];
    leave(other, own);
    const { upload, begun, requests, bodies, answered } = launch({ answers: [late, true] });
    const left = deliverEarlier(learner, requests);
    await vi.advanceTimersByTimeAsync(5000);
    // Drops the result with communicationid 8, which this visit does not go on from. The earlier
    // post is still unanswered at this point.
    upload.resume((await left).slice(1), begun);
    await answered();
    answer('true');
    await answered();
    // The visit's upload has to wait for the late answer. Sent sooner, it could be overtaken by
    // the older values, which would then stand on the server.
    expect(bodies().map(({ userCourseDetailsID }) => userCourseDetailsID)).toEqual([70, 71]);
    expect(waitingResults()).toEqual([]);
  });

  it('are where the course goes on when the server still lacks them', async () => {
    const left = earlier({
      'cmi.core.lesson_location': '9',
      'cmi.suspend_data': 'page 9',
      'cmi.core.lesson_status': 'passed',
      'cmi.core.score.raw': '90',
    });
    const { get, begun, upload, bodies, answered } = launch({ start: { lesson_location: '2' } });
    upload.resume([left], begun);
    // The left values win over the server's place '2'. A status of 'passed' also turns the mode
    // from 'normal' to 'review'.
    expect(['lesson_location', 'lesson_status', 'lesson_mode'].map(get)).toEqual([
      '9',
      'passed',
      'review',
    ]);
    await answered();
    // The results go out unchanged and with their own 2 attempts, not counted as a new one.
    expect(bodies()[0]).toMatchObject({ assessmentAttempts: 2, obj: left.obj });
  });
});

it('game records go to the server with the course they belong to, and come back', async () => {
  const { api, requests, bodies } = launch();
  const saved = { Level: 3, GameScore: 0, GameStatus: 'won' };
  // `launch` offers only the posting calls, so the one that fetches records is added here.
  Object.assign(requests, { getBare: () => Promise.resolve([{ Level: 3 }]) });
  // The call answers at once and not with a promise, so before any record has come it can only
  // give undefined.
  expect(api.getGameData()).toBeUndefined();
  api.saveGameData(saved);
  await vi.advanceTimersByTimeAsync(1);
  // The ids come from the launch data. A score of 0 and quiz data that was not given are both
  // posted as empty text.
  expect(bodies('/v2/Game/Status')).toEqual([
    expect.objectContaining({ DomainID: '1', GameID: '55', Level: 3, GameScore: '', QuizData: '' }),
  ]);
  expect(api.getGameData()).toEqual({ Level: 3 });
  api.sendGamePoints(10);
  expect(bodies('/v2/Game/UserPoints')).toEqual([
    { DomainID: '1', UserID: '3', GameID: '55', Points: 10 },
  ]);
});
