/*
 * Checks that handed-in assessments wait in the browser until the server takes them, and that they
 * go out under the learner who made them. The first tests change a shared answers object on the
 * way, so one PendingAttempts instance meets an unwilling and then a willing server. The later
 * ones put a fake in place of ApiService that holds its replies back, which lets a test switch the
 * user while a post is under way.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { ApiService, type Signer } from '../server/api-service';
import { LateAnswer } from '../server/late-answer';
import { signIn } from '../testing';
import { enAppSession } from '../session/app-session';
import { StepNews } from './paths/step-news';
import { PendingAttempts } from './pending-attempts';

const gone = new Error('no server');

test('what a learner handed in goes at their next visit, and at nobody else’s', async () => {
  const answers: Record<string, unknown> = { Status: gone };
  const { asked, storage } = signIn({ answers });
  const attempts = TestBed.inject(PendingAttempts);
  const [plain, assigned] = [{ assessmentId: 5 }, { assessmentId: 5, assignmentId: 7 }];
  await expect(attempts.handIn(plain)).rejects.toBe(gone);
  await expect(attempts.handIn(assigned)).rejects.toBe(gone);
  expect(JSON.stringify(localStorage)).not.toContain('assessmentId');
  // Both records are for assessment 5 and stay apart, because they are compared as JSON text. The
  // string '5' becomes a number first, and the older record is found.
  expect(attempts.waitingFor('5')).toEqual(plain);

  answers['Status'] = 'Success';
  storage.set(enAppSession.UserCode, 'somebody else');
  await attempts.deliver();
  // Still the two failed calls: own() leaves out records with another user code.
  expect(asked('Status')).toHaveLength(2);

  storage.set(enAppSession.UserCode, 'jdoe');
  await attempts.deliver();
  // The second call finds an empty list, so just two posts are added. An assignmentId of 7 is
  // above 0, which selects the v2 path.
  await attempts.deliver();
  expect(asked('Status').slice(2)).toEqual([
    { path: 'v1/assessment/Status', body: plain },
    { path: 'v2/Assessment/Status', body: assigned },
  ]);
  expect(attempts.waitingFor(5)).toBeUndefined();
});

test.each([false, 'Failed', new HttpErrorResponse({ status: 400 })])(
  'a test that the server refuses with "%s" stays, and goes once in each visit',
  async (no) => {
    const answers: Record<string, unknown> = { Status: no };
    const { asked } = signIn({ answers });
    const attempts = TestBed.inject(PendingAttempts);
    const attempt = { assessmentId: 5 };
    // post() turns a 400 into false, so all three replies end in the same refusal error.
    await expect(attempts.handIn(attempt)).rejects.toThrow('not taken');
    await attempts.deliver();
    // due() skips what the refused set holds, so deliver() adds no call. The set lives in memory
    // and is empty again after a page load.
    expect([asked('Status').length, attempts.isRefused(attempt)]).toEqual([1, true]);
    expect(attempts.waitingFor(5)).toEqual(attempt);

    // The learner asks for it.
    answers['Status'] = 'Success';
    // handIn() doesn't ask the refused set, so a refusal never blocks the learner's own request.
    await attempts.handIn(attempt);
    expect(attempts.waitingFor(5)).toBeUndefined();
  },
);

describe('while a slow server takes a test, its learner leaves and another one comes', () => {
  function start() {
    const sent: { user: string; attempt: unknown; reply: Subject<unknown> }[] = [];
    const asked: [user: string, path: string][] = [];
    const api = {
      // Read at the time of the call: a signer taken before a switch still names the former user.
      signer: () => ({ user: storage.read(enAppSession.UserCode) }),
      getAs: ({ user }: Signer, path: string) => {
        asked.push([user, path.split('?')[0]!]);
        return of([]);
      },
      postAs: ({ user }: Signer, _: string, attempt: unknown) => {
        // The post stays open until answer() feeds it.
        const reply = new Subject();
        sent.push({ user, attempt, reply });
        return reply;
      },
    };
    const { storage } = signIn({ providers: [{ provide: ApiService, useValue: api }] });
    const be = (user: string) => storage.set(enAppSession.UserCode, user);
    const soon = () => new Promise((resolve) => setTimeout(resolve));
    const answer = async () => {
      sent.at(-1)!.reply.next('Success');
      await soon();
    };
    return { answer, asked, attempts: TestBed.inject(PendingAttempts), be, sent, soon };
  }

  it('books what waits to nobody else, and goes on with what the other one has', async () => {
    const { answer, attempts, be, sent, soon } = start();
    const [first, second, hers] = [1, 2, 3].map((assessmentId) => ({ assessmentId }));
    attempts.keep(first!);
    attempts.keep(second!);
    be('ann');
    attempts.keep(hers!);
    be('jdoe');
    // Awaiting this would hang, as the post gets no reply before answer().
    void attempts.deliver();
    await soon();
    be('ann');
    // This reply is for jdoe's first attempt. sendAll() then sees a changed owner and starts over
    // with ann's signer and records, so the next reply is for hers.
    await answer();
    await answer();
    expect(sent.map(({ user, attempt }) => [user, attempt])).toEqual([
      ['jdoe', first],
      ['ann', hers],
    ]);
    be('jdoe');
    expect([1, 2].map((id) => attempts.waitingFor(id))).toEqual([undefined, second]);
  });

  it('tells the other one nothing of it, and hands nothing in for them', async () => {
    const { answer, asked, attempts, be, sent, soon } = start();
    const [first, second] = [{ assessmentId: 1 }, { assessmentId: 2 }];
    attempts.keep(second);
    const handedIn = attempts.handIn(first);
    await soon();
    be('ann');
    // Not awaited, so that the next line listens before handedIn rejects; otherwise the rejection
    // would count as unhandled.
    void answer();
    await expect(handedIn).rejects.toBeInstanceOf(LateAnswer);
    // keep() has tied this very object to jdoe's record, so handIn() finds another owner and
    // throws before it posts.
    await expect(attempts.handIn(second)).rejects.toBeInstanceOf(LateAnswer);
    expect(sent).toHaveLength(1);
    be('jdoe');
    expect([1, 2].map((id) => attempts.waitingFor(id))).toEqual([undefined, second]);
    // Learning paths hear of it from its learner alone.
    expect(asked).toEqual([]);
    void TestBed.inject(StepNews).deliver();
    await soon();
    expect(asked).toEqual([['jdoe', 'v1/assessment/1/']]);
  });
});
