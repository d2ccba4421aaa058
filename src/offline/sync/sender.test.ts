/*
 * Runs whole rounds of the Sender against a phone filled with rows and a server with prepared
 * answers. Most tests then look at three things: the outcome of each queue, the calls that went
 * out and in what order, and the IsSyn flags left in the files, where '0' still waits and '1' has
 * been sent. The row builders give unsent rows of learner 7 in domain 1, and tests override just
 * the fields that matter to them. Answers are often taken from a list with shift, so the order of
 * the calls decides which one gets which.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { ApiService, EncryptedStorage, enAppSession } from '@/appservices';
import { Events } from '@/core/events';
import type { Signer } from '@/core/server/api-service';
import { openPhone } from '../testing';
import { Sender } from './sender';

/**
 * An override of undefined also wins over the default, which is how tests make rows without a flag
 * or a domain.
 */
const run = (courseID: number, more = {}) => ({
  courseID,
  userID: '7',
  Ref_Domain_ID: '1',
  AssignmentID: 0,
  LessonStatus: 'completed',
  SuspendData: 'here',
  IsSyn: '0',
  ...more,
});
/**
 * 'In Progress' with a space and the empty completion date are the two forms that postRuns
 * rewrites before it sends.
 */
const status = (CourseID: number, more = {}) => ({
  CourseID,
  UserID: '7',
  DomainID: '1',
  Course_Status: 'In Progress',
  RawScore: null,
  CourseCompletion_Date: null,
  LastAccessed_Date: '03/07/2027 09:05',
  IsSyn: '0',
  ...more,
});
const call = 'Synchronization/ScormCourse';
/**
 * The server's rows carry no IsSyn; mergeTracking adds it when it takes them over.
 */
const served = (courseID: number) => run(courseID, { LessonStatus: 'passed', IsSyn: undefined });

const owner = { Ref_UserId: '7', Ref_Domain_ID: '1' };

/**
 * Just the part of the posted body that the tests look into.
 */
interface Sent {
  Communication: { CourseID: number; CourseDetails: Record<string, unknown>[] }[];
}
/**
 * Gives each row as 'course:flag', such as '5:1'. Sorted, because merging moves rows and their
 * order in the file doesn't matter here. The two files spell the course's key differently.
 */
const flags = async (
  { store }: Awaited<ReturnType<typeof openPhone>>,
  name: 'scormTable.json' | 'UserCourseStatusDetails.json' = 'scormTable.json',
) => {
  const rows: { courseID?: unknown; CourseID?: unknown; IsSyn?: string }[] = await store.read(name);
  return rows.map((row) => `${String(row.courseID ?? row.CourseID)}:${row.IsSyn}`).sort();
};

beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());
// Also takes back the spies that single tests put on the ApiService.
afterEach(() => vi.restoreAllMocks());

describe('runs of courses', () => {
  // Run 6 is already sent, so Communication holds course 5 alone. Of its two statuses only the one
  // with the run's AssignmentID, 12, is among the details. The history keeps 'In Progress', as
  // postRuns respells the current status only.
  it('go out with their status and history, and the answer takes their place', async () => {
    const phone = await openPhone(
      {
        'scormTable.json': [run(5, { AssignmentID: 12 }), run(6, { IsSyn: '1' })],
        'UserCourseStatusDetails.json': [
          status(5, { AssignmentID: 13 }),
          status(5, { AssignmentID: 12 }),
        ],
        'UserCourseStatusDetailsHistory.json': [status(5), status(5, { IsSyn: '1' })],
        'courseList.json': { courses: [{ id: 5, LearningPathIDs: '12,15,' }] },
      },
      { [call]: [served(5)] },
    );
    expect((await TestBed.inject(Sender).send()).scorm).toBe('sent');
    const { Communication } = phone.asked(call)[0]!.body as Sent;
    expect(Communication).toMatchObject([
      {
        AssignmentID: 12,
        CourseID: 5,
        CourseDetails: [
          {
            AssignmentID: 12,
            Course_Status: 'InProgress',
            RawScore: '0',
            CourseCompletion_Date: '03/07/2027 09:05',
            CourseHistory: [{ Course_Status: 'In Progress' }],
          },
        ],
      },
    ]);
    // Run 6 is gone: it was the learner's own, already sent, and the answer lacks it. The row for
    // 5 is the server's, with flag and domain added by the merge.
    expect(await phone.store.read('scormTable.json')).toEqual([
      { ...served(5), AssignmentID: 0, IsSyn: '1', Ref_Domain_ID: '1' },
    ]);
    // The status for assignment 13 is marked too, since delivered rows are judged by course and
    // learner, not by assignment.
    expect(await flags(phone, 'UserCourseStatusDetails.json')).toEqual(['5:1', '5:1']);
    // '12,15,' names two paths, and each gets two calls, which makes 4. The round doesn't wait for
    // these pings, so the test has to.
    await vi.waitFor(() => expect(phone.asked('v1/LearningPath/Status')).toHaveLength(4));
    const pings = phone.asked('v1/LearningPath/Status').map(({ path }) => path);
    expect(pings.filter((path) => path.includes('Ref_LP_ID=15&Action=Percentage'))).toHaveLength(1);
  });

  // Any HTTP status is an answer, even 500; Angular gives status 0 when no response came.
  const refused = new HttpErrorResponse({ status: 500 });
  const unreachable = new HttpErrorResponse({ status: 0 });
  /** What the server says to both together, to 5 alone and to 6 alone; the flags then; the calls. */
  it.each([
    ['a refusal in words', ['No.', [served(5)], 'No.'], ['5:1', '6:0'], 3],
    ['a refusal of both', ['No.', 'No.', 'No.'], ['5:0', '6:0'], 3],
    ['an error', [refused, refused, [served(6)]], ['5:0', '6:1'], 3],
    ['no answer', [unreachable], ['5:0', '6:0'], 1],
    ['an overloaded server', [new HttpErrorResponse({ status: 503 })], ['5:0', '6:0'], 1],
  ])('wait on the phone after %s', async (_, said, left, calls) => {
    const phone = await openPhone({
      'scormTable.json': [run(5), run(6)],
      'UserCourseStatusDetails.json': [status(5), status(6)],
    });
    const queue = [...said];
    // The first call carries both courses and takes the first item; the calls for 5 and 6 alone
    // take the next two.
    phone.answers[call] = () => queue.shift();
    // One course that stays behind is enough for 'failed', even when the other got through.
    expect((await TestBed.inject(Sender).send()).scorm).toBe('failed');
    expect(await flags(phone)).toEqual(left);
    // A status shares the fate of the run of its course: it is marked only when no run of that
    // course and learner is left.
    expect(await flags(phone, 'UserCourseStatusDetails.json')).toEqual(left);
    // A refusal or a 500 makes the sender try each course alone, 1 + 2 = 3 calls. Without an
    // answer, or with a 503, it stops after the first.
    expect(phone.asked(call)).toHaveLength(calls);
  });

  it('that change while they are sent go again', async () => {
    const phone = await openPhone({
      'scormTable.json': [run(5)],
      'UserCourseStatusDetails.json': [status(5)],
    });
    const change = (edits: object) =>
      phone.store.changeAll(edits as Parameters<typeof phone.store.changeAll>[0]);
    let change5: Promise<void> | undefined;
    // The edit starts while the call is out, as if the learner went on in the course. Only the
    // first call makes it, so that the second round finds rows that hold still.
    phone.answers[call] = () => {
      change5 ??= change({
        'scormTable.json': () => [run(5, { SuspendData: 'further on' })],
        'UserCourseStatusDetails.json': () => [status(5, { Course_Status: 'Completed' })],
      });
      return [served(5)];
    };
    const sender = TestBed.inject(Sender);
    await sender.send();
    // The row no longer equals what was sent, so it keeps '0'. As an unsent row of the learner it
    // also bars the server's row for the same course and assignment.
    expect(await phone.store.read('scormTable.json')).toEqual([
      run(5, { SuspendData: 'further on' }),
    ]);
    expect(await flags(phone, 'UserCourseStatusDetails.json')).toEqual(['5:0']);
    expect(await sender.unsent()).toEqual(['5']);
    await sender.send();
    expect(await sender.unsent()).toEqual([]);
  });

  it('of another organisation wait for their owner; those of a colleague go too', async () => {
    // Run 5 is a colleague's in the same domain and goes. Run 6 is the learner's own but belongs
    // to domain 2. Run 9 has no domain, so its learner decides, and 8 is not the one signed in.
    const phone = await openPhone(
      {
        'scormTable.json': [
          run(5, { userID: '8' }),
          run(6, { userID: '7', Ref_Domain_ID: '2' }),
          run(9, { userID: '8', Ref_Domain_ID: undefined }),
        ],
        'UserCourseStatusDetails.json': [status(6, { DomainID: '2' })],
      },
      { [call]: [served(5)] },
    );
    await TestBed.inject(Sender).send();
    const { Communication } = phone.asked(call)[0]!.body as Sent;
    expect(Communication.map(({ CourseID }) => CourseID)).toEqual([5]);
    // '5:1' comes twice: the colleague's row, marked but kept because the merge replaces only the
    // learner's own, and the server's row, stored for the learner.
    expect(await flags(phone)).toEqual(['5:1', '5:1', '6:0', '9:0']);
    expect(await flags(phone, 'UserCourseStatusDetails.json')).toEqual(['6:0']);
  });

  it('are posted once in a round when a full phone cannot note that they were', async () => {
    const phone = await openPhone(
      {
        'scormTable.json': [run(5)],
        'courseList.json': { courses: [film(1), film(2)] },
        'LPWithCourseDetails.json': [path([step(1), step(2)])],
      },
      { [call]: [served(5)] },
    );
    // From here on writes to the phone fail, until the function it returns is called.
    const empty = phone.fill();
    const outcome = await TestBed.inject(Sender).send();
    expect(outcome).toMatchObject({ scorm: 'failed', courses: 'failed', steps: 'failed' });
    // Nothing is posted a second time within the round, although no flag could be written. The
    // steps' Status calls still follow their Launch, because sendSteps goes on when it can't note
    // the launch.
    expect(phone.calls.map(({ path }) => path)).toEqual([
      'v1/Synchronization/ScormCourse',
      'v1/courses/Status',
      'v1/courses/Status',
      'v2/Elearning/Launch',
      'v2/Elearning/Status',
      'v2/Elearning/Launch',
      'v2/Elearning/Status',
    ]);
    empty();
    // The run still waits, so a later round will send it again.
    expect(await flags(phone)).toEqual(['5:0']);
  });
});

/**
 * The two dates differ so that a posted body shows which of them was taken.
 */
const film = (id: number, more = {}) => ({
  id,
  topicId: 1,
  Ref_UserId: '7',
  Ref_Domain_ID: '1',
  courseStatus: 'Completed',
  TotalAccessTime: '00:10:00',
  lastAccessedDate: 'day first',
  AccessedTime: 'month first',
  IsSyn: '0',
  ...more,
});
/**
 * 'InProgress' makes a step go in two calls, first Launch and then Status.
 */
const step = (ModuleID: number, more = {}) => ({
  ModuleID,
  StepNo: ModuleID,
  AssignmentID: 12,
  Ref_LearningPath_ID: 9,
  Ref_UserId: '7',
  Ref_Domain_ID: '1',
  Status: 'InProgress',
  ModuleStatus: 'Completed',
  AccessedTime: 'then',
  IsSyn: '0',
  ...more,
});
const path = (StepDetails: unknown[]) => ({
  Ref_LearningPath_ID: 9,
  Ref_UserId: '7',
  Ref_Domain_ID: '1',
  IsSyn: '0',
  StepDetails,
});

describe('films and files', () => {
  it('go one by one, once for all topics of each, past one that is refused', async () => {
    // Course 5 has a row for each of two topics, and course 6 belongs to another learner.
    const courses = [film(4), film(5), film(5, { topicId: 2 }), film(6, { Ref_UserId: '8' })];
    const phone = await openPhone({ 'courseList.json': { topics: [], courses } });
    // Course 4 gets the 400, course 5 the 'Success'.
    const said = [new HttpErrorResponse({ status: 400 }), 'Success'];
    phone.answers['v1/courses/Status'] = () => said.shift();
    expect((await TestBed.inject(Sender).send()).courses).toBe('failed');
    const list = await phone.store.read('courseList.json');
    // A single post for course 5 marks both of its rows; the refused 4 keeps waiting without
    // holding up 5.
    expect(list.courses.map(({ id, IsSyn }) => `${id}:${IsSyn}`)).toEqual([
      '4:0',
      '5:1',
      '5:1',
      '6:0',
    ]);
    // AccessedTime is preferred to lastAccessedDate, hence 'month first'.
    expect(phone.asked('v1/courses/Status').map(({ body }) => body)).toEqual(
      [4, 5].map((CourseID) => ({
        DomainID: '1',
        CourseID,
        Course_Status: 'Completed',
        LastAccessedDate: 'month first',
        TotalAccessTime: '00:10:00',
      })),
    );
  });

  it('in a path are told of as opened, then with their status', async () => {
    const phone = await openPhone({ 'LPWithCourseDetails.json': [path([step(1)])] });
    const sender = TestBed.inject(Sender);
    // The launch goes through and is noted on the phone as 'Completed'; only the call after it
    // gets no answer.
    phone.answers['v2/Elearning/Status'] = new HttpErrorResponse({ status: 0 });
    expect((await sender.send()).steps).toBe('failed');
    delete phone.answers['v2/Elearning/Status'];
    expect((await sender.send()).steps).toBe('sent');
    const told = phone.calls.map(({ path, body }) => [path, (body as { Status: string }).Status]);
    // The second round reads 'Completed' and so skips the launch: one Launch and two Status calls
    // in all.
    expect(told).toEqual([
      ['v2/Elearning/Launch', 'InProgress'],
      ['v2/Elearning/Status', 'Completed'],
      ['v2/Elearning/Status', 'Completed'],
    ]);
    // The step has no pdfLessonLocation, so '1' stands in for it.
    expect(phone.calls[0]!.body).toMatchObject({ AssignmentID: 12, LessonLocation: '1' });
    expect(await phone.store.read('LPWithCourseDetails.json')).toMatchObject([
      { IsSyn: '1', StepDetails: [{ Status: 'Completed', IsSyn: '1' }] },
    ]);
  });
});

it('path statuses leave their queue once the server has said anything to them', async () => {
  const row = { DomainID: '1', AssignmentID: 3, LearningPathID: 9, Status: 'InProgress' };
  // The first row names no learner and counts as the signed-in one's; the second is a colleague's
  // and must outlast both rounds.
  const rows = [
    { ...row, Percentage: 20 },
    { ...row, Percentage: 40, Ref_UserId: '8' },
  ];
  const name = 'OffileStoreLearningpathIDStatus.json';
  const phone = await openPhone({ [name]: rows });
  const sender = TestBed.inject(Sender);
  // Status 0 is no answer, so the queue stays as it was; the 500 further down is one, and the row
  // leaves.
  phone.answers['v2/LearningPath/Status'] = new HttpErrorResponse({ status: 0 });
  await sender.send();
  expect(await phone.store.read(name)).toEqual(rows);
  phone.answers['v2/LearningPath/Status'] = new HttpErrorResponse({ status: 500 });
  await sender.send();
  expect(await phone.store.read(name)).toEqual([rows[1]]);
  // toEqual passes over keys that are undefined, so the blanked Ref_UserId doesn't disturb the
  // comparison.
  expect(phone.asked('v2/LearningPath/Status')[0]!.body).toEqual(rows[0]);
});

it('points that the server has taken do not go again with one that it has not', async () => {
  const row = { Ref_User_ID: 7, Ref_Domain_ID: 1, IsSyn: '0' };
  const rows = [1, 2].map((Ref_Module_ID) => ({ ...row, Ref_Module_ID }));
  const earlier = { ...row, Ref_Module_ID: 3, IsSyn: '1' };
  const phone = await openPhone({ 'PointsTableList.json': [earlier, ...rows] });
  const sender = TestBed.inject(Sender);
  // Only the first call fails; later ones get undefined from the empty list, which counts as
  // taken.
  const said = [new HttpErrorResponse({ status: 500 })];
  phone.answers['Points'] = () => said.shift();
  const [first, second] = rows.map((one) => ({ ...one, IsSyn: '1' }));
  expect((await sender.send(['points'])).points).toBe('failed');
  // The row sent earlier was dropped at the start of this round. Of the new ones 1 still waits and
  // 2 is marked.
  expect(await phone.store.read('PointsTableList.json')).toEqual([rows[0], second]);
  expect((await sender.send(['points'])).points).toBe('sent');
  // The second round first drops row 2, then sends and marks row 1.
  expect(await phone.store.read('PointsTableList.json')).toEqual([first]);
  const told = phone.asked('Points').map(({ body }) => (body as typeof earlier).Ref_Module_ID);
  // Both go in the first round, and only 1 goes again.
  expect(told).toEqual([1, 2, 1]);
});

it('points that the server has taken do not go again when the app is closed before it takes the others', async () => {
  const rows = [1, 2].map((Ref_Module_ID) => ({ Ref_Module_ID, Ref_Domain_ID: 1, IsSyn: '0' }));
  const phone = await openPhone({ 'PointsTableList.json': rows });
  // The second post never settles, which leaves the round hanging as it would when the app is
  // closed in the middle.
  const answers = [of('Success'), NEVER];
  vi.spyOn(TestBed.inject(ApiService), 'postAs').mockImplementation(() => answers.shift() as never);
  // This promise never settles either, so the test watches the file instead of awaiting it.
  void TestBed.inject(Sender).send(['points']);
  await vi.waitFor(async () =>
    expect(await phone.store.read('PointsTableList.json')).toEqual([
      { ...rows[0], IsSyn: '1' },
      rows[1],
    ]),
  );
});

it('games go one after the other, and the phone then knows where each stands', async () => {
  const game = (GameID: number, more = {}) => ({
    DomainID: '1',
    GameID,
    GameScore: 5,
    Ref_UserId: '7',
    IsSyn: '0',
    ...more,
  });
  const phone = await openPhone(
    {
      'savedGameData.json': [game(1), game(2), game(3, { Ref_UserId: '8' })],
      'GameData.json': [
        { courseID: 1, ...owner },
        { courseID: 1, ...owner, Ref_UserId: '8' },
      ],
    },
    { 'v2/Game/Status': [{ GameScore: 9 }] },
  );
  expect((await TestBed.inject(Sender).send()).games).toBe('sent');
  // Each game is asked for right after its own post, before the next one goes.
  expect(phone.calls.map(({ path, body }) => `${body ? 'POST' : 'GET'} ${path}`)).toEqual([
    'POST v2/Game/Status',
    'GET v2/Game/Status?DomainID=1&GameID=1',
    'POST v2/Game/Status',
    'GET v2/Game/Status?DomainID=1&GameID=2',
  ]);
  const saved = await phone.store.read('savedGameData.json');
  // The third game belongs to learner 8 and stays unsent.
  expect(saved.map(({ IsSyn }) => IsSyn).join('')).toBe('110');
  // The learner's old record for game 1 is taken out and the new one put at the end, so the
  // colleague's row now comes first.
  expect(await phone.store.read('GameData.json')).toEqual([
    { courseID: 1, ...owner, Ref_UserId: '8' },
    { courseID: 1, ...owner, GameScore: 9 },
    { courseID: 2, ...owner, GameScore: 9 },
  ]);
});

it('a game is asked for by whoever has played it, though somebody else has signed in', async () => {
  const game = { DomainID: '1', GameID: 1, Ref_UserId: '7', IsSyn: '0' };
  const phone = await openPhone({ 'savedGameData.json': [game] });
  const storage = TestBed.inject(EncryptedStorage);
  const api = TestBed.inject(ApiService);
  // Reads the account at the moment it is called, so a signer made after the switch would name
  // learner 8.
  const signer = () => ({ user: storage.read(enAppSession.UserAccountID) }) as Signer;
  vi.spyOn(api, 'signer').mockImplementation(signer);
  const asked = vi.spyOn(api, 'getAs');
  // The other learner signs in while the post is being answered, before the game is asked for.
  phone.answers['v2/Game/Status'] = () => {
    storage.set(enAppSession.UserAccountID, '8');
    return [{ GameScore: 9 }];
  };
  await TestBed.inject(Sender).send(['games']);
  // The question still carries the signer of the learner for whom the round began.
  expect(asked.mock.calls.map(([{ user }]) => user)).toEqual(['7']);
  expect(await phone.store.read('GameData.json')).toMatchObject([
    { Ref_UserId: '7', GameScore: 9 },
  ]);
});

it('a sign-out on the way leaves the rest to the next sign-in', async () => {
  const phone = await openPhone({ 'scormTable.json': [run(5)] }, { [call]: [served(5)] });
  const storage = TestBed.inject(EncryptedStorage);
  const sender = TestBed.inject(Sender);
  // Makes the sender start rounds by itself on events such as those published below.
  sender.watch();
  storage.set(enAppSession.hasLoggedIn, false);
  TestBed.inject(Events).publish('network:online');
  await sender.send(['scorm']);
  // Neither the event nor the direct call sends anything while nobody is signed in.
  expect(phone.calls).toEqual([]);
  storage.set(enAppSession.hasLoggedIn, true);
  TestBed.inject(Events).publish('signIn');
  // The round is started by the event, so there is no promise to await; the flag shows when it is
  // through.
  await vi.waitFor(async () => expect(await flags(phone)).toEqual(['5:1']));
});
