/*
 * Runs PendingResults against a fake API and real localStorage, to show when left-behind course
 * results are sent, kept, mailed to support or dropped. The helper pending() stores a record as
 * text, queues the server's answers and hands back arrays that log each kind of traffic. Tests
 * then call deliver() one or more times and compare those arrays with what is left under
 * UserKeyValues. Where open windows or simultaneous pages matter, navigator.locks is stubbed as
 * well and must be unstubbed at the end of the test.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { GlobalErrorHandler } from '@/logging/global-error-handler';
import { ModalService } from '@/ui/modal-service';
import { ApiService, type Signer } from '../server/api-service';
import { enAppSession } from '../session/app-session';
import { CommonService } from '../common/common-service';
import { Turns } from '../files/turns';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Outbox } from './outbox';
import { StepNews } from './paths/step-news';
import { PendingResults } from './pending-results';

/**
 * The defaults match the user and domain that pending() signs in, so a plain record belongs to the
 * current learner. The given values are spread last and therefore win.
 */
const record = (values: object = {}) =>
  JSON.stringify({
    domainid: '1',
    userCode: 'jdoe',
    communicationid: 12,
    obj: { 'cmi.core.lesson_status': 'completed' },
    ...values,
  });

/** Stores a record and answers its posts in turn, the last answer again and again. */
function pending(text: string, answers: unknown[], mailed = true) {
  // Records, counters and mail fingerprints of an earlier test would change the outcome of the
  // next one.
  localStorage.clear();
  const sent: string[] = [];
  const signers: string[] = [];
  const mails: string[] = [];
  const logged: unknown[] = [];
  const asked: string[] = [];
  // Stands for the server's own view of the course: 3 attempts so far, and a visit that has since
  // moved to place '9'.
  const getAs = (_: Signer, path: string) => {
    asked.push(path);
    return of(
      path.startsWith('v1/courses')
        ? { courses: [{ assessmentAttempts: 3 }] }
        : [{ courseID: 55, LessonLocation: '9', SuspendData: 'elsewhere', RawScore: '70' }],
    );
  };
  // Looks the user up at each call, so a test that switches the user in storage also changes who
  // signs from then on. The storage constant is assigned further down, before a test can deliver.
  const signer = () => ({
    user: storage.read(enAppSession.UserCode) ?? '',
    domainId: storage.read(enAppSession.domainID) ?? '',
    password: '',
    apiId: '',
    apiSecretKey: '',
  });
  // Only signed posts note a user; mails to support go through post() and leave no signer.
  const postAs = ({ user }: Signer, path: string, body: { messageDescription: string }) => {
    signers.push(user);
    return post(path, body);
  };
  const post = (path: string, body: { messageDescription: string }) =>
    new Observable((answer) => {
      // Mails are kept apart, so sent counts the posts of results and of learning path news alone.
      if (path.endsWith('sendException')) {
        mails.push(body.messageDescription);
        if (mailed) answer.next('sent');
        else answer.error(new Error('no mail'));
        return;
      }
      // Kept as text at once, so that a test can compare it with the stored record character by
      // character.
      sent.push(JSON.stringify(body));
      // Answers are used up until one is left, which then repeats: [Error, 'Success'] fails once
      // and succeeds from then on. A list of one is never shifted, so a test can replace its only
      // entry on the way.
      const next = answers.length > 1 ? answers.shift() : answers[0];
      // A function stands for something that happens while the post is under way. It runs before
      // the reply, which is then true.
      if (typeof next === 'function') next();
      if (next instanceof Error || next instanceof HttpErrorResponse) answer.error(next);
      else answer.next(typeof next === 'function' ? true : next);
    });
  TestBed.configureTestingModule({
    providers: [
      {
        provide: ApiService,
        useValue: { post, postAs, getAs, signer },
      },
      { provide: CommonService, useValue: { isMobile: () => false } },
      {
        provide: GlobalErrorHandler,
        useValue: { logError: (...told: unknown[]) => logged.push(told) },
      },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.UserCode, 'jdoe');
  storage.set(enAppSession.domainID, '1');
  localStorage.setItem('UserKeyValues', text);
  // The angle brackets let the support test see that the letter escapes them.
  localStorage.setItem('courseId', '<55>');
  return {
    results: TestBed.inject(PendingResults),
    sent,
    signers,
    storage,
    asked,
    mails,
    logged,
    left: () => localStorage.getItem('UserKeyValues'),
  };
}

/** The browser's locks, of which other windows hold some. */
function hold(held: object[]): void {
  // Grants the lock at once and excludes nobody; the test with two pages brings its own queue.
  const request = (_: string, work: () => unknown) => work();
  // The array is passed on as it is, so a test can take a lock away later by changing it.
  vi.stubGlobal('navigator', { locks: { query: async () => ({ held }), request } });
}

async function deliver(results: PendingResults, times: number): Promise<void> {
  // One round after the other, so that each counts as a try of its own.
  for (let round = 0; round < times; round++) await results.deliver();
}

describe('course results left behind', () => {
  // The columns are the title, the stored text, the number of posts and what is left. A null in
  // the last one means that the text stays as it was.
  it.each([
    ['of this learner are sent unchanged and then gone', record(), 1, ''],
    ['without a usable id are dropped', record({ communicationid: '0' }), 0, ''],
    ['that can not be read are dropped', '{"userCode', 0, ''],
    ['of somebody else wait for their owner', record({ userCode: 'ann' }), 0, null],
    ['of the same code in another organisation wait too', record({ domainid: '2' }), 0, null],
    ['are none', 'null', 0, null],
  ])('%s', async (_, text, posts, left) => {
    const { results, sent, left: stored } = pending(text, ['True']);
    await results.deliver();
    expect(sent).toEqual(posts ? [text] : []);
    // The ?? operator lets an empty string through, so '' really demands an emptied entry, while
    // null falls back to the text.
    expect(stored()).toBe(left ?? text);
  });

  it('are left to a course that is still open', async () => {
    const [open, closed] = [7, 8].map((userCourseDetailsID) => record({ userCourseDetailsID }));
    const { results, sent, left } = pending(`[${open},${closed}]`, ['True']);
    // A lock name is made of user code, communicationid and userCourseDetailsID, which ties each
    // open window to one record.
    const held = [{ name: 'visit jdoe 12 7' }, { name: 'visit jdoe 12 8' }];
    hold(held);
    // The browser lets go of a window's visit a moment after the window is gone.
    setTimeout(() => held.pop(), 150);
    await results.deliver();
    // Visit 8 was let go after 150 ms and has been sent within this one call, so a lock seen at
    // the start doesn't settle the matter. A single remaining record is stored bare, not as a
    // list.
    expect([sent, left()]).toEqual([[closed], open]);
    held.pop();
    await results.deliver();
    expect([sent, left()]).toEqual([[closed, open], '']);
    vi.unstubAllGlobals();
  });

  it('come before learning paths hear of the course, also when the app was loaded anew meanwhile', async () => {
    // No result is stored at all: the held lock alone has to keep the news back.
    const { sent } = pending('', [true]);
    hold([{ name: 'visit jdoe 12 7' }]);
    TestBed.inject(StepNews).keep({ kind: 'ELEARNING', id: 55, paths: ['7'] });
    await TestBed.inject(Outbox).send();
    expect(sent).toEqual([]);
    // A visit of somebody else doesn't hold up the news of jdoe.
    hold([{ name: 'visit ann 13 8' }]);
    await TestBed.inject(Outbox).send();
    // The posts may come after send() has resolved, hence the waiting.
    await vi.waitFor(() => expect(sent).toHaveLength(2));
    vi.unstubAllGlobals();
  });

  it('that are refused keep learning paths from hearing of their course, and of no other', async () => {
    const answers: unknown[] = [false];
    const { results, sent } = pending(record({ courseID: '55' }), answers, false);
    const news = TestBed.inject(StepNews);
    news.keep({ kind: 'ELEARNING', id: 55, paths: ['7'] });
    news.keep({ kind: 'ELEARNING', id: 56, paths: ['8'] });
    const told = () => sent.filter((body) => body === '""').length;
    await results.deliver();
    await news.deliver();
    // One piece of news makes two posts. These two are for course 56; course 55 still has a
    // refused result and has to wait.
    expect(told()).toBe(2);
    answers[0] = true;
    await results.deliver();
    await news.deliver();
    // Now that the result is taken, course 55 adds its two, and 56 isn't told again.
    expect(told()).toBe(4);
  });

  it('are sent once when two pages do it at the same time', async () => {
    const heard = { AssignmentID: 0, places: [], scores: [''] };
    const { results, sent, asked } = pending(record({ courseID: '55', heard }), [true]);
    const turns = new Turns();
    // A real queue in place of the lock: the second delivery starts after the first has finished
    // and finds nothing to send.
    const request = (_: string, work: () => Promise<unknown>) => turns.take(work);
    vi.stubGlobal('navigator', { locks: { query: async () => ({ held: [] }), request } });
    await Promise.all([results.deliver(), results.deliver()]);
    // The two reads belong to one delivery, so the second page doesn't even ask the server.
    expect([sent.length, asked.length]).toEqual([1, 2]);
    vi.unstubAllGlobals();
  });

  it('undo nothing that the learner did elsewhere since', async () => {
    // The record says place '4', but the server is at '9' by now and the learner had heard of no
    // place before.
    const obj = { 'cmi.core.lesson_location': '4', 'cmi.core.session_time': '00:03:00' };
    const heard = { AssignmentID: 0, places: [], scores: [''] };
    const { results, sent, asked, left } = pending(
      record({ courseID: '55', assessmentAttempts: 1, obj, heard }),
      [true],
    );
    await results.deliver();
    // Neither call begins a visit.
    expect(asked).toEqual([
      'v1/Scorm/OfflineInitialize?Domain_ID=1',
      'v1/courses/Details?DomainID=1&CourseID=55',
    ]);
    // The old place is left out, the time spent is still sent, and the attempts rise from 1 to the
    // server's 3.
    expect(sent.map((text) => JSON.parse(text) as object)).toEqual([
      expect.objectContaining({
        assessmentAttempts: 3,
        obj: { 'cmi.core.session_time': '00:03:00' },
      }),
    ]);
    expect(left()).toBe('');
  });

  it('include the end of a film that the server could not take', async () => {
    const ended = { DomainID: 1, CourseID: 102, Status: 'COMPLETED', AccessedTime: '00:01:00' };
    const film = JSON.stringify({ userCode: 'jdoe', ended });
    const { results, sent, mails, left } = pending(film, [new Error('down'), 'Success']);
    await results.deliver();
    // A failed connection leaves the record as it is, and one failure is no reason for a mail.
    expect([sent.length, mails.length, left()]).toEqual([1, 0, film]);
    await results.deliver();
    // Only the inner part goes to the server; the user code around it just tells whose it is.
    expect([sent[1], left()]).toEqual([JSON.stringify(ended), '']);
  });

  it('include a document that the learner has opened, with the page where they were last', async () => {
    const { results, sent, left } = pending('', ['Success']);
    const done = { AssignmentID: 0, CourseID: 103, AccessedTime: '00:03:00' };
    // The callback reports whether the server could be told directly. When it gives false, the
    // document is stored for later.
    const read = (page: string, isTold: boolean) =>
      results.complete({ ...done, LessonLocation: page }, async () => isTold);
    await read('1', false);
    // Replaces the entry for page 1, so a single post with page 2 follows.
    await read('2', false);
    await results.deliver();
    expect(sent.map((text) => JSON.parse(text) as object)).toEqual([
      { ...done, LessonLocation: '2', DomainID: 1, Status: 'COMPLETED' },
    ]);
    await read('3', false);
    // A direct success also clears what page 3 had left waiting; otherwise an older page would be
    // sent afterwards.
    await read('4', true);
    expect(left()).toBe('');
  });

  it("of several visits go one after the other; somebody else's stay", async () => {
    const visits = [record(), record({ userCode: 'ann' }), record({ communicationid: 13 })];
    const { results, sent, left } = pending(`[${visits.join()}]`, [true]);
    await results.deliver();
    expect(sent).toEqual([visits[0], visits[2]]);
    // Again a lone record is stored without the brackets of a list.
    expect(left()).toBe(visits[1]);
  });

  it('are signed by their learner, also when somebody else comes meanwhile and sends theirs', async () => {
    const visits = [record(), record({ communicationid: 13 }), record({ userCode: 'ann' })];
    // The user changes during the first post. The second record of jdoe must still carry his
    // signature, and ann's own goes out in the same run.
    const { results, sent, signers, storage, left } = pending(`[${visits.join()}]`, [
      () => storage.set(enAppSession.UserCode, 'ann'),
      true,
    ]);
    await results.deliver();
    expect(sent).toEqual(visits);
    expect([signers, left()]).toEqual([['jdoe', 'jdoe', 'ann'], '']);
  });

  it('keep what another window wrote while they were sent', async () => {
    const newer = record({ communicationid: 13 });
    // Replaces the stored text in the middle of the post. What is written back afterwards must
    // start from a fresh read, or the newer record would be lost.
    const { results, left } = pending(record(), [
      () => localStorage.setItem('UserKeyValues', newer),
    ]);
    await results.deliver();
    expect(left()).toBe(newer);
  });

  it('go to support after 6 refusals, and leave the device; their learner hears of it', async () => {
    const { results, sent, mails, left } = pending(record(), [false]);
    const told = vi.spyOn(TestBed.inject(ModalService), 'error');
    // The sixth refusal brings the mail and empties the entry, so rounds 7 and 8 have nothing to
    // post.
    await deliver(results, 8);
    expect(told.mock.calls).toEqual([['RESULT_REFUSED']]);
    expect(sent).toHaveLength(6);
    expect(mails).toHaveLength(1);
    expect(mails[0]).toContain('API Error = Theme - UserKeyValues API sent false response<br>');
    expect(mails[0]).toContain('CourseId = &#60;55&#62;<br>');
    expect(left()).toBe('');
    expect(localStorage.getItem('courseId')).toBe('');
  });

  it('stay while support can not be told either', async () => {
    const { results, left, logged } = pending(record(), [false], false);
    await deliver(results, 6);
    expect(left()).toBe(record());
    // The failed mail is the one thing logged; the record is kept because nobody else has it.
    expect(logged).toHaveLength(1);
  });

  it.each([null, '', [], 'The site is busy'])('stay when the answer is %j', async (answer) => {
    const { results, mails, left } = pending(record(), [answer]);
    // Six rounds would be enough for a mail if these answers counted as refusals. They say neither
    // yes nor no, so the record just waits.
    await deliver(results, 6);
    expect([mails, left()]).toEqual([[], record()]);
  });

  it('that tell no result stay, and nobody is told', async () => {
    const opened = record({ obj: { 'cmi.core.lesson_status': 'incomplete' } });
    const { results, sent, mails, left } = pending(opened, ['false']);
    // Seven tries are one more than a completed record needs for a mail, but an incomplete one has
    // no result to lose.
    await deliver(results, 7);
    expect([sent.length, mails.length, left()]).toEqual([7, 0, opened]);
  });

  it('wait, tried once, for a learner who has to sign in anew', async () => {
    const { results, sent, mails, left } = pending(record(), [
      new HttpErrorResponse({ status: 401 }),
    ]);
    await results.deliver();
    // The one try ends in a 401, after which the record waits untouched and support isn't
    // bothered.
    expect([sent.length, mails, left()]).toEqual([1, [], record()]);
  });

  it('stay while the server fails; support gets one mail after 11 tries', async () => {
    const { results, sent, mails, left, logged } = pending(record(), [new Error('down')]);
    await deliver(results, 10);
    expect([sent.length, mails.length]).toEqual([10, 0]);
    await deliver(results, 2);
    // Try 11 sends the mail and try 12 doesn't repeat it. Unlike after refusals, the record stays
    // and is still posted each time, as the server may recover.
    expect([sent.length, mails.length, logged.length, left()]).toEqual([12, 1, 1, record()]);
  });
});
