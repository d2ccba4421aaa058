/*
 * Plays whole quiz runs, from the first check to the hand-in, with the quiz services wired
 * together and only the API replaced by an in-memory server. `open` prepares that server, signs in
 * and runs the start, and `begin` also reads the instructions, so that the quiz is running. Time
 * is faked: timers fire when a test calls `pass`, while `setSystemTime` moves the date alone. The
 * tests steer the server through its fields (`failing`, `slow`, `activity`, `state`) and judge by
 * the calls it recorded and by the stage and alert of the run.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { PendingAttempts } from '@/core/learning/pending-attempts';
import { signIn } from '@/core/testing';
import { ApiService } from '@/core/server/api-service';
import { environment } from '@/environments/environment';
import { cipherKey, clientServerEncrypt } from '@/wire/client-server-cipher';
import type { AssessmentAttemptStatus, QuizConfig, QuizResumeRecord } from '../quiz';
import { LastSave } from './last-save';
import { QuizClock } from './quiz-clock';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { quizServices } from './quiz-services';
import { decipherAttempt } from './quiz-source';
import { QuizStart } from './quiz-start';
import { QuizSteps } from './quiz-steps';
import { QuizSubmission } from './quiz-submission';
import { QuizWindow } from './quiz-window';
import { question, quiz } from './testing';

/**
 * The first option of a question has ten times its id: 10 is the right answer to question 1, 20 to
 * question 2. Each right one adds 1 to the score.
 */
const questions = [1, 2, 3].map((id) => question(id, 1, ['+yes', 'no']));

/** A learning path leads through the test. */
const rows: Record<string, object[]> = {
  'v1/assessment/5/': [{ id: 5, LearningPathIDs: '7,' }],
  'v2/assessment/AssessmentInfo': [],
  'v2/LearningPath/0': [{ AssignmentID: 77 }],
};

/** What the server knows of the attempt, and how it answers. */
class Server {
  state = { ObjectAvailibility: 'Launch', ObjectExtraDetails: '' };
  /**
   * The saved attempt as the last save sent it, still enciphered. Empty means that the server
   * keeps none, as before the first save or after a hand-in elsewhere.
   */
  activity = '';
  /** Calls that fail, or wait for `release`, by a part of their path. */
  failing = '';
  /** How they fail. */
  failure = new HttpErrorResponse({ status: 503 });
  slow = '';
  /**
   * What the server says when it is asked to count an attempt. Any other word than "Success" is a
   * refusal that arrives as a normal answer, not as an error.
   */
  attempt = 'Success';
  readonly calls: { path: string; body: unknown }[] = [];
  private readonly waiting: (() => void)[] = [];

  constructor(public quiz: unknown) {}

  /**
   * Lets the oldest waiting call go, one for each release. Does nothing when none waits.
   */
  release(): void {
    this.waiting.shift()?.();
  }

  /**
   * The bodies of the matching calls in the order they came, failed and waiting ones included. A
   * read has no body and shows up as undefined.
   */
  asked(part: string): unknown[] {
    return this.calls.filter(({ path }) => path.includes(part)).map(({ body }) => body);
  }

  readonly answer = (path: string, body?: unknown): Observable<unknown> =>
    new Observable((reply) => {
      // Recorded on subscription and before the call can fail or wait, so a repeated subscription
      // counts as a further call.
      this.calls.push({ path, body });
      if (this.failing && path.includes(this.failing)) return reply.error(this.failure);
      const send = () => {
        // The reply is worked out when it is sent, not when the call came in. A test can therefore
        // change `activity` or `attempt` while a call waits.
        reply.next(this.reply(path, body as { activityjson: string }));
        reply.complete();
      };
      if (this.slow && path.includes(this.slow)) this.waiting.push(send);
      else send();
    });

  /**
   * The order matters: exact paths come first, then parts of paths, and what no line knows gets
   * "Success". "Attempts" does not match the progress reports, whose path has "UserAttemptTrack".
   */
  private reply(path: string, body?: { activityjson: string }): unknown {
    if (path in rows) return rows[path];
    if (path.includes('ObjectLastActionDetails')) return [this.state];
    if (path.includes('QuestionOption')) return this.quiz;
    if (path.includes('Attempts')) return { message: this.attempt };
    if (!path.includes('UserActivity')) return 'Success';
    // Without a body it is a read, with one a save that replaces what was there.
    if (!body) return this.activity ? { activityjson: this.activity } : {};
    this.activity = body.activityjson;
    return 'Success';
  }
}

async function open(config: Partial<QuizConfig> = {}, prepare?: (server: Server) => void) {
  const server = new Server(quiz(questions, config));
  const api = {
    get: (path: string) => server.answer(path),
    post: server.answer,
    signer: () => ({}),
    getAs: () => of([]),
    // Drops the signer, so that signed calls land in the same record and obey the same `failing`
    // and `slow`.
    postAs: (_: unknown, path: string, body: unknown) => server.answer(path, body),
    SwitchEnvoirement: async () => true,
  };
  signIn({ providers: [...quizServices, { provide: ApiService, useValue: api }] });
  // Has to come before the start below, which already asks the server for the state of the
  // attempt.
  prepare?.(server);
  const run = TestBed.inject(QuizRun);
  run.request.set({ assessmentID: 5, type: 'blended' });
  const start = TestBed.inject(QuizStart);
  await start.start();
  return {
    server,
    run,
    start,
    clock: TestBed.inject(QuizClock),
    saver: TestBed.inject(QuizSaver),
    steps: TestBed.inject(QuizSteps),
    submission: TestBed.inject(QuizSubmission),
    // Tries that failed are in here too, so two entries can be one attempt sent twice.
    handedIn: () => server.asked('assessment/Status') as AssessmentAttemptStatus[],
  };
}

/**
 * Comes back with the quiz running, but does not wait for the attempt to be counted or for the
 * first save. Tests that need these done follow it with `pass(0)`.
 */
async function begin(...setUp: Parameters<typeof open>) {
  const opened = await open(...setUp);
  await opened.start.instructionRead();
  return opened;
}

/**
 * Fires the timers that fall due and lets promises settle in between. `pass(0)` thus finishes work
 * that waits for no more than a timer of zero.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

/** For work that lets the page come first. */
const soon = (work: Promise<void>) => Promise.all([work, pass(0)]);

beforeEach(() => vi.useFakeTimers({ now: new Date('2027-01-01T09:00:00') }));
afterEach(() => {
  // Destroys the services while the fake clock is still in place, so that timers they clear on the
  // way out are the ones they set.
  TestBed.resetTestingModule();
  vi.useRealTimers();
});

describe('before the first question', () => {
  // The two words of the server, then the stage they lead to. A locked test with an attempt to
  // resume goes straight on, while an expired one is refused even then.
  test.each([
    ['Launch', '', 'instructions'],
    ['Locked', '', 'refused'],
    ['Expired', '', 'refused'],
    ['Launch', 'Resume Available', 'resumable'],
    ['Locked', 'Resume Available', 'quiz'],
    ['Expired', 'Resume Available', 'refused'],
  ])('%s, %s: %s', async (ObjectAvailibility, ObjectExtraDetails, stage) => {
    const { run } = await open({}, (server) => {
      server.state = { ObjectAvailibility, ObjectExtraDetails };
      // Stored for every row, also where the server speaks of nothing to resume: its word decides,
      // not what is stored.
      server.activity = savedAttempt();
    });
    await pass(1);
    expect(run.stage()).toBe(stage);
  });

  test('a saved attempt goes on in a learning path, wherever it was begun, and counts there', async () => {
    const { run, start } = await open({}, (one) => {
      one.state.ObjectExtraDetails = 'Resume Available';
      one.activity = savedAttempt();
    });
    // The first start had no assignment. The second one asks from within the learning path, whose
    // assignment in `rows` is 77.
    run.request.update((one) => ({ ...one, assignmentID: 77 }));
    await start.start();
    expect(run.stage()).toBe('resumable');
    await start.resumeAssessment();
    // `handedIn(0)` builds what would be sent with no time used, which shows the assignment
    // without handing anything in.
    expect([run.stage(), run.handedIn(0).assignmentId]).toEqual(['quiz', 77]);
  });

  test('a saved attempt that the first check could not see is not overwritten', async () => {
    const { run, server, start } = await open({}, (one) => {
      // The first check fails, so the start shows the instructions as if there were no attempt.
      // Reading them has to ask again before a new one may begin.
      one.failing = 'ObjectLastActionDetails';
      one.state.ObjectExtraDetails = 'Resume Available';
    });
    expect(run.stage()).toBe('instructions');
    await start.instructionRead();
    expect([run.stage(), run.alert()]).toEqual(['instructions', 'QUIZ_CANT_BEGIN']);
    server.failing = '';
    await start.instructionRead();
    expect(run.stage()).toBe('resumable');
    // No new attempt was counted on the way, which would have cost the learner one.
    expect(server.asked('Attempts')).toEqual([]);
  });

  test('a saved attempt that nobody can read counts as none', async () => {
    const { run, server, start } = await open({}, (one) => {
      one.state.ObjectExtraDetails = 'Resume Available';
      one.activity = 'damaged';
    });
    // Going on finds nothing it can decipher and falls back to the instructions. From there a new
    // attempt begins and is counted once.
    await start.resumeAssessment();
    expect(run.stage()).toBe('instructions');
    await start.instructionRead();
    expect(run.stage()).toBe('quiz');
    expect(server.asked('Attempts')).toHaveLength(1);
  });

  // With these statuses the server may have done its work although the answer was lost, so asking
  // again could count twice. The quiz goes on with an alert instead.
  test.each([
    [0, 'nobody knows whether it got there'],
    [504, 'it got as far as the gateway'],
    [200, 'the answer was damaged on its way'],
  ])('an attempt that may have been counted is not counted again: %s, %s', async (status) => {
    const { run, server } = await begin({}, (one) => {
      one.failing = 'Attempts';
      one.failure = new HttpErrorResponse({ status });
    });
    await pass(0);
    expect(server.asked('Attempts')).toHaveLength(1);
    expect([run.stage(), run.alert()]).toEqual(['quiz', 'AMS_ATMPT_FAIL']);
  });

  // Here it is certain that nothing was counted: 503 is a plain failure, and "Closed" a refusal.
  // Both are worth three more tries.
  test.each([
    ['cannot', { failing: 'Attempts' }, String.raw`{\"status\":503`],
    ['does not', { attempt: 'Closed' }, 'Failed"'],
  ])(
    'an attempt that the server %s count is asked for four times, and goes on',
    async (_, state, entry) => {
      const { run, server } = await begin({}, (one) => Object.assign(one, state));
      await pass(0);
      expect(server.asked('Attempts')).toHaveLength(4);
      expect([run.stage(), run.alert()]).toEqual(['quiz', 'AMS_ATMPT_FAIL']);
      const [mail] = server.asked('sendException') as { messageDescription: string }[];
      // The mail is HTML. Parsing it turns entities back into characters, so that the log can be
      // compared as text. The error inside was made JSON twice, hence the escaped quotes in the
      // first row.
      const { body } = new DOMParser().parseFromString(mail!.messageDescription, 'text/html');
      const key = 'Error_Assessment_Quiz_Attempt_Failed';
      expect(body.textContent).toContain(`{"key":"${key}","value":"${entry}`);
    },
  );
});

test('nobody reads of trouble that is over', async () => {
  const { run, server, steps, submission } = await begin({}, (one) => {
    Object.assign(one, { slow: 'Attempts', attempt: 'Closed', failing: 'UserAttemptTrack' });
  });
  // The first step is also the first to be reported (0 % 5 is 0), and the report fails. The next
  // step reports nothing but clears the alert.
  steps.goTo(1);
  expect(run.alert()).toBe('QUIZ_NOT_REPORTED');
  steps.goTo(2);
  expect(run.alert()).toBe('');
  await soon(submission.onSubmit());
  server.slow = '';
  // Only now does the first request to count the attempt get its refusal, and three more follow at
  // once. The test is handed in by then, so their failure must not put an alert over the result.
  server.release();
  await pass(0);
  expect(server.asked('Attempts')).toHaveLength(4);
  expect([run.stage(), run.alert()]).toEqual(['result', '']);
});

/**
 * An attempt left on the second page, with 510 of its 600 seconds used and 90 to go. `more`
 * replaces single fields, such as the time used.
 */
function savedAttempt(more: Partial<QuizResumeRecord> = {}): string {
  const record: QuizResumeRecord = {
    pager: { index: 1, size: 1, count: 3 },
    quiz: quiz(questions, { duration: 600 }),
    durationRemain: 90,
    timeElapsed: 510,
    ...more,
  };
  // The same cipher and key that the quiz reads with. Anything else would count as no attempt.
  return clientServerEncrypt(JSON.stringify(record), cipherKey(environment.assessmentKey));
}

describe('time', () => {
  test('a minute ends with the 61st tick, and hands the test in once', async () => {
    const { clock, handedIn, run, submission } = await begin({ duration: 1 });
    await pass(1);
    // The first tick still shows the full minute, so the display runs one second behind: 00:00:01
    // after 60 seconds, and the end after 61.
    expect(clock.ticks()).toBe('00:01:00');
    await pass(59);
    expect(clock.ticks()).toBe('00:00:01');
    expect(handedIn()).toEqual([]);
    await pass(1);
    expect(run.stage()).toBe('result');
    // The stage is no longer "quiz", so this second hand-in returns before it sends anything.
    void submission.onSubmit();
    await pass(100);
    expect(handedIn()).toMatchObject([{ submitStatus: 'Timed Out', totalDuration: '00:01:00' }]);
  });

  test('runs on in a page that gets no ticks', async () => {
    const { handedIn } = await begin({ duration: 10 });
    await pass(5);
    // Moves the date by an hour without firing a timer, as in a page that the browser has put to
    // rest. The clock notices when the page becomes visible again, and the time used stops at the
    // ten minutes allowed.
    vi.setSystemTime(Date.now() + 3_600_000);
    expect(handedIn()).toEqual([]);
    document.dispatchEvent(new Event('visibilitychange'));
    await pass(0);
    expect(handedIn()).toMatchObject([{ totalDuration: '00:10:00' }]);
  });

  const perQuestion = {
    displayResultType: 'Immediate',
    TimeBaseAssessment: 'fixed',
    assessmentQuestiontime: 10,
  };

  test('of a question moves on, and after the last one hands in', async () => {
    const { handedIn, run, steps } = await begin(perQuestion);
    // Ten seconds for a question end with the eleventh tick, just as a minute ends with the 61st.
    await pass(10.9);
    expect(run.pager().index).toBe(0);
    await pass(0.1);
    expect(run.pager().index).toBe(1);
    // A step beyond the end leaves the question its time.
    steps.goTo(7);
    // There is no question at index 7, so the step before neither turned the page nor restarted
    // the clock. The second question still ends 11 seconds after it began.
    await pass(11);
    expect(run.pager().index).toBe(2);
    await pass(4);
    steps.continueTosubmit();
    await pass(8);
    // Three questions of ten seconds make 30; the extra ticks don't count. The status stays empty
    // because "Timed Out" is set only where the test as a whole has a time.
    expect(handedIn()).toMatchObject([{ submitStatus: '', totalDuration: '00:00:30' }]);
  });

  test('of questions runs on while the machine sleeps', async () => {
    const { clock, run } = await begin(perQuestion);
    await pass(1);
    vi.setSystemTime(Date.now() + 15_000);
    await pass(1);
    expect(run.pager().index).toBe(1);
    // 17 seconds have gone by. The first question ended after 11, and the next one's time began
    // then, not on waking. Its first second shows 10, so its sixth shows 5.
    expect(clock.secondsLeft()).toBe(5);
  });

  test('is not won by setting the clock back', async () => {
    const { clock } = await begin({ duration: 10 });
    await pass(61);
    vi.setSystemTime(Date.now() - 600_000);
    await pass(60);
    // 121 seconds have passed, whatever the date says. Less the first tick that makes 120, which
    // leaves eight of the ten minutes.
    expect(clock.ticks()).toBe('00:08:00');
  });

  test('that was left goes on after a break', async () => {
    const { clock, run, start } = await open({}, (server) => {
      server.state.ObjectExtraDetails = 'Resume Available';
      server.activity = savedAttempt();
    });
    await start.resumeAssessment();
    expect([run.stage(), run.pager().index]).toEqual(['quiz', 1]);
    await pass(31);
    expect(clock.ticks()).toBe('00:01:00');
    // 510 seconds from before the break and 30 from now; the first tick again takes nothing off
    // the 90 that were left.
    expect(clock.used).toBe(540);
  });
});

describe('on the way', () => {
  test('the server hears of every fifth step, and each step is saved', async () => {
    const { server, steps } = await begin();
    for (let step = 1; step <= 11; step++) {
      // Stays within the three questions: 1, 2, 0, 1 and so on.
      steps.goTo(step % 3);
      await pass(0.1);
    }
    // Steps 1, 6 and 11 are reported, where the count before the step is 0, 5 and 10.
    expect(server.asked('UserAttemptTrack')).toHaveLength(3);
    // Reads of the same path have no body, so this leaves the saves.
    expect(server.asked('UserActivity').filter(Boolean)).toHaveLength(11);
  });

  test('saves go one at a time, the newest last, and none after the submission', async () => {
    const { handedIn, saver, server, steps, submission } = await begin({}, (one) => {
      one.slow = 'UserActivity';
    });
    server.release();
    const saves = () =>
      server
        .asked('UserActivity')
        .filter((body) => body !== undefined)
        .map((body) => decipherAttempt((body as { activityjson: string }).activityjson)?.pager);
    await pass(0);
    server.release();
    await pass(0);
    expect(saves()).toHaveLength(1);
    expect(saver.state()).toBe('saved');
    // Three steps at one go make a single save, of the page they end on.
    for (const page of [1, 2, 1]) steps.goTo(page);
    await pass(0);
    steps.goTo(2);
    // The save of page 1 is still unanswered, so the one for page 2 waits and goes out after the
    // release.
    expect(saves().map((pager) => pager?.index)).toEqual([0, 1]);
    server.release();
    await pass(0);
    expect(saves().map((pager) => pager?.index)).toEqual([0, 1, 2]);
    steps.goTo(0);
    void submission.onSubmit();
    // The save on its way gets no answer. The hand-in waits three seconds for it and then goes
    // without it, and the save that page 0 asked for is dropped.
    await pass(2.9);
    expect(handedIn()).toHaveLength(0);
    await pass(0.1);
    expect(handedIn()).toHaveLength(1);
    await pass(200);
    expect(saves()).toHaveLength(3);
  });

  test('an answer is saved soon, and once the server is back', async () => {
    const { run, saver, server, steps } = await begin();
    await pass(0);
    server.failing = 'UserActivity';
    steps.onSelect(run.questions()[0]!, 10);
    expect(saver.state()).toBe('saving');
    await pass(4);
    expect(saver.state()).toBe('failed');
    server.failing = '';
    await pass(20);
    // Nobody did anything since the failure: the saver tried again by itself.
    expect(saver.state()).toBe('saved');
  });

  test('only a single choice moves on by itself', async () => {
    const { run, steps } = await begin({ autoMove: true });
    // Type 2 is no single choice, so an answer to the first question leaves the page. The second
    // question keeps its type and moves on to index 2.
    run.changeAll((one) => (one.id === 1 ? { ...one, questionTypeId: 2 } : one));
    steps.onSelect(run.questions()[0]!, 10, true);
    expect(run.pager().index).toBe(0);
    steps.goTo(1);
    steps.onSelect(run.questions()[1]!, 20);
    expect(run.pager().index).toBe(2);
  });
});

describe('handing in', () => {
  test('and going on wait for the sound of a question', async () => {
    const { handedIn, run, steps, submission } = await begin({}, (server) => {
      const [first, ...others] = questions;
      // A sound in this field makes the learner listen first. Until `audioEnded`, the question
      // list and the hand-in both do nothing.
      const withSound = { ...first!, questionimage: 'http://lms/sound.mp3' };
      server.quiz = quiz([withSound, ...others]);
    });
    steps.returnToQuestionNo(1);
    await soon(submission.onSubmit());
    expect([run.pager().index, handedIn()]).toEqual([0, []]);
    steps.audioEnded(run.questions()[0]!);
    steps.returnToQuestionNo(1);
    expect(run.pager().index).toBe(1);
  });

  test('ends in a way out when the server says nothing', async () => {
    const { run, server, submission } = await begin();
    server.slow = '/Status';
    void submission.onSubmit();
    // Between 29 and 31 seconds the wait is given up, and the learner gets the stage from which
    // they can send again or close.
    await pass(29);
    expect(run.stage()).toBe('submitting');
    await pass(2);
    expect(run.stage()).toBe('unsent');
  });

  test('waits in the browser for a server that is gone, and sends the same answers', async () => {
    const { handedIn, run, server, steps, submission } = await begin();
    steps.onSelect(run.questions()[0]!, 10);
    server.failing = '/Status';
    await soon(submission.onSubmit());
    expect([run.stage(), run.alert()]).toEqual(['unsent', 'RETRYSUBMIT_MSG']);
    // Neither of these has an effect outside the quiz. A score of 2 further down would mean that
    // this answer had slipped in.
    steps.onSelect(run.questions()[1]!, 20);
    steps.goTo(1);
    await pass(700);
    server.failing = '';
    // Nobody calls `sendAgain` here. The waiting attempt goes out by itself once the browser is
    // online, and its arrival moves the run to the result.
    globalThis.dispatchEvent(new Event('online'));
    await pass(0);
    const [first, second] = handedIn();
    expect(second).toEqual(first);
    expect(second).toMatchObject({ score: 1 });
    expect(run.stage()).toBe('result');
  });

  test.each([
    ['the same page', 0],
    ['a learning path', 7],
  ])('that never got through comes before the next run from %s', async (_, assignmentID) => {
    const { run, server, submission } = await begin();
    server.failing = '/Status';
    await soon(submission.onSubmit());
    // Forgets the calls of the first run, so that the check below sees whether the new start asks
    // for the state too early.
    server.calls.length = 0;
    run.request.update((one) => ({ ...one, assignmentID }));
    const start = TestBed.inject(QuizStart);
    await start.start();
    expect(run.stage()).toBe('unsent');
    expect(server.asked('ObjectLastActionDetails')).toEqual([]);
    server.failing = '';
    await submission.sendAgain();
    await pass(0);
    // The arrival goes on with the start that was held up, not with the result of the old attempt.
    expect(run.stage()).toBe('instructions');
    // The new attempt ends with its own result.
    await start.instructionRead();
    await soon(submission.onSubmit());
    expect(run.stage()).toBe('result');
  });

  test('by closing keeps the player until the server has it', async () => {
    const { run, server, submission } = await begin();
    const ends: string[] = [];
    submission.ended.subscribe((end) => ends.push(end));
    server.failing = '/Status';
    await soon(submission.submitOnClose());
    // Closing handed the test in, but the host hears nothing while the server lacks it. What was
    // to follow is kept, so `sendAgain` still ends in "finalclose", without a "close" before it.
    expect([run.stage(), ends]).toEqual(['unsent', []]);
    server.failing = '';
    await submission.sendAgain();
    expect(ends).toEqual(['finalclose']);
  });

  test('is not what closing does before the first question', async () => {
    const { handedIn, submission } = await open();
    const ends: string[] = [];
    submission.ended.subscribe((end) => ends.push(end));
    await submission.submitOnClose();
    expect(ends).toEqual(['close', 'finalclose']);
    expect(handedIn()).toEqual([]);
  });
});

describe('an attempt that the learner goes on with on another device', () => {
  // What the server has after the other device: an attempt with more time used, or none because it
  // was handed in there.
  test.each([
    ['further', savedAttempt()],
    ['to its end', ''],
  ])('%s is neither saved over nor handed in again', async (_, activity) => {
    for (const end of ['saves', 'hands in']) {
      const { handedIn, run, server, submission } = await begin();
      await pass(0);
      server.activity = activity;
      // Long enough for a save to come up by itself and find the other attempt.
      if (end === 'saves') await pass(61);
      else {
        await pass(16);
        await soon(submission.onSubmit());
      }
      expect([end, run.stage(), run.alert()]).toEqual([end, 'refused', 'QUIZ_TAKEN_OVER']);
      await pass(700);
      expect([server.activity, handedIn()]).toEqual([activity, []]);
      // Handing in first keeps the attempt in the browser. Once it proves taken over it has to be
      // forgotten there, or this delivery would bring it after all.
      await TestBed.inject(PendingAttempts).deliver();
      expect(handedIn()).toEqual([]);
      // The second round needs services of its own, as the run of the first one has ended in
      // "refused".
      TestBed.resetTestingModule();
    }
  });

  test('is none when another tab has only brought it to the server', async () => {
    const { run, server, submission } = await begin();
    await pass(16);
    server.slow = 'UserActivity';
    void submission.onSubmit();
    await pass(0);
    // Plays the other tab: it delivers the attempt that `onSubmit` has kept while that still waits
    // for the server. The empty activity then looks like a takeover, but the attempt no longer
    // waits, so the run goes on to its result.
    await TestBed.inject(PendingAttempts).deliver();
    server.activity = '';
    server.release();
    await pass(0);
    expect([run.stage(), run.alert()]).toEqual(['result', '']);
  });

  test('is handed in here when the server can not say', async () => {
    const { handedIn, server, submission } = await begin();
    await pass(16);
    // The question whether another device took over fails twice and then counts as no, since
    // losing the answers would be worse.
    server.failing = 'UserActivity';
    await soon(submission.onSubmit());
    expect(handedIn()).toHaveLength(1);
  });
});

describe('a test that can not go on later', () => {
  /** The browser's locks: a page holds a name until it is gone. */
  const held = new Set<string>();
  beforeEach(() => {
    held.clear();
    const locks = {
      query: async () => ({ held: [...held].map((name) => ({ name })) }),
      request: async (name: string, work: () => Promise<void>) => {
        held.add(name);
        // The name stays held for as long as this work runs, like a lock of the browser.
        await work();
        held.delete(name);
      },
    };
    Object.defineProperty(navigator, 'locks', { configurable: true, value: locks });
  });
  afterEach(() => Reflect.deleteProperty(navigator, 'locks'));

  test('is handed in as it stands once its window is gone, and not before', async () => {
    const { handedIn, run, steps } = await begin({ IsResume: false });
    TestBed.inject(QuizWindow);
    // Runs the effect of QuizWindow, which takes the lock because this quiz can't be resumed.
    TestBed.tick();
    steps.onSelect(run.questions()[0]!, 10);
    await pass(4);
    steps.onSelect(run.questions()[1]!, 20);
    await pass(1);
    const attempts = TestBed.inject(PendingAttempts);
    await attempts.deliver();
    expect([run.stage(), handedIn()]).toEqual(['quiz', []]);
    // The window is gone, and its lock with it. Before, the delivery left the run alone; now it
    // hands it in, and the second delivery finds nothing more to send.
    held.clear();
    await attempts.deliver();
    await attempts.deliver();
    expect(handedIn()).toMatchObject([{ score: 2 }]);
  });

  test('does not begin in a second window while it runs in the first one', async () => {
    const { run, server, start } = await open({ IsResume: false });
    // Stands for the first window, which holds the lock under the same name.
    held.add(run.lock);
    await start.instructionRead();
    expect([run.stage(), run.alert()]).toEqual(['refused', 'QUIZ_OPEN_ELSEWHERE']);
    expect(server.asked('Attempts')).toEqual([]);
  });
});

describe('the last save of a closing window', () => {
  /** Answers on page 3, and nothing gets through any more. An app that dies has no last word. */
  async function closeOnPage3(hasLastWord = true) {
    const opened = await begin();
    // Time for a save of the first page to get through, which is what the server has from here on.
    await pass(60);
    opened.server.failing = 'UserActivity';
    opened.steps.goTo(2);
    if (hasLastWord) globalThis.dispatchEvent(new Event('pagehide'));
    await pass(1);
    // Called by hand, as the services of this test live on and play the next run too.
    if (hasLastWord) opened.saver.ngOnDestroy();
    opened.server.failing = '';
    opened.server.state.ObjectExtraDetails = 'Resume Available';
    return opened;
  }
  const savedPage = (server: Server) => decipherAttempt(server.activity)?.pager.index;

  test.each([true, false])('reaches the server with the next run', async (hasLastWord) => {
    const { run, server, start } = await closeOnPage3(hasLastWord);
    // The step to page 3 did not reach the server. The next start brings it from the browser
    // before it looks for something to resume, with or without a last word.
    expect(savedPage(server)).toBe(0);
    await start.start();
    expect(savedPage(server)).toBe(2);
    expect(run.stage()).toBe('resumable');
  });

  test('waits for the moment when the learner goes on, should the next run begin too early', async () => {
    const { run, server, start } = await closeOnPage3();
    server.failing = 'UserActivity';
    await start.start();
    server.failing = '';
    // The start could not deliver the save and left it in the browser, so going on has to try
    // again before it reads the attempt.
    await soon(start.resumeAssessment());
    expect([run.stage(), run.pager().index]).toEqual(['quiz', 2]);
  });

  test.each([
    ['the next run', 'start'],
    ['another window that goes on at once', 'resumeAssessment'],
  ] as const)('is not needed for an answer: %s finds it in the browser', async (_, next) => {
    const { run, server, start, steps } = await begin();
    await pass(0);
    steps.onSelect(run.questions()[0]!, 10);
    await pass(1);
    const answers = () =>
      decipherAttempt(server.activity)?.quiz.questions.map(({ answered }) => !!answered);
    // The server has a save, but from before the answer: one second is too short for the delayed
    // save to go out.
    expect(answers()).toEqual([false, false, false]);
    await soon(start[next]());
    expect(answers()).toEqual([true, false, false]);
  });

  test('does not undo what the learner did elsewhere since', async () => {
    const { server, start } = await closeOnPage3();
    // 300 seconds used are more than the 61 or so in the browser's save, so the server's attempt
    // is the later one and stays.
    server.activity = savedAttempt({ timeElapsed: 300 });
    await start.start();
    expect(savedPage(server)).toBe(1);
  });

  test('is gone when the test was handed in elsewhere', async () => {
    const { server, start } = await closeOnPage3();
    // With no attempt left on the server, bringing the old save would revive a test that is over.
    server.activity = '';
    await start.start();
    expect(server.activity).toBe('');
  });

  test('is gone as soon as the test is handed in, also when the app dies meanwhile', async () => {
    const { server, steps, submission } = await begin({}, (one) => (one.failing = 'UserActivity'));
    steps.goTo(1);
    await pass(1);
    server.failing = '';
    server.slow = 'UserActivity';
    steps.goTo(2);
    await pass(1);
    // Waits for the save that is on its way.
    void submission.onSubmit();
    server.slow = '';
    // The hand-in still waits for the save on its way, as if the app died right here. The
    // browser's copy was dropped before that wait, so there is nothing to bring.
    await TestBed.inject(LastSave).bring();
    expect(server.activity).toBe('');
  });
});
