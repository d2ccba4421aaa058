/*
 * Pins down how the server's answer about a class becomes what its page shows: open assessments,
 * trainers, certificate, facts and next session. `answer` builds a class of three sessions around
 * a fixed day, with changes to its batch record, and `agenda` sends it through `agendasOf` and
 * takes the single class that results.
 */
import { agendasOf, type AgendaSession, factsOf, isGiven, nextSession } from './agenda-rules';
import type { AgendaDetails } from '../training-records';

/**
 * Fixed, so that the results do not depend on the day on which the tests run.
 */
const today = '2027-03-10';
/**
 * A `TimingID` of 0 ties an assessment to the whole class, 1 to 3 to one of the sessions.
 */
const assessment = (TimingID: number, Availibility = 'Launch') => ({
  ID: TimingID,
  Name: '',
  TopicID: 1,
  TimingID,
  Availibility,
});

/** A class of yesterday, today and tomorrow. */
const answer = (changes: object = {}, attended = 'NA') =>
  ({
    TrainingBatchDetail: [
      {
        UserStatus: 'Accepted',
        ManagerStatus: 'Accepted',
        BatchStatus: 'Completed',
        Level: 'Basic|Classroom',
        Confirmed: '-',
        NoOfWaitingSeats: 0,
        ...changes,
      },
    ],
    Session: ['2027-03-09', today, '2027-03-11'].map((day, at) => ({
      TimingID: at + 1,
      StartDate: day,
      EndDate: day,
      UserAttendance: at === 1 ? attended : 'Absent',
    })),
    Trainer: [
      { Name: 'Second', Type: 'Secondary', TimingID: '1' },
      { Name: 'First', Type: 'Primary', TimingID: 1 },
      { Name: 'Other', Type: 'Primary', TimingID: 2 },
    ],
    PostAssess: [0, 1, 2, 3].map((id) => assessment(id)),
  }) as AgendaDetails;

const agenda = (details: AgendaDetails, role = 'USER') => agendasOf(details, role, today)[0]!;

// The sessions end on the 9th, 10th and 11th, and today is the 10th: the last day itself already
// counts as ended. The answer has no `PreAssess` at all, which must not upset the rest.
it('opens the assessments after a session once it has ended, also where none comes before', () => {
  const { sessions, linked, hasLinkedAssess } = agenda(answer());
  expect(hasLinkedAssess).toBe(true);
  expect(sessions.map(({ post }) => post.map(({ isActive }) => isActive))).toEqual([
    [true],
    [true],
    [false],
  ]);
  // The assessment of the whole class waits for the last session, which ends tomorrow.
  expect(linked.post.map(({ isActive }) => isActive)).toEqual([false]);
});

it('opens the assessments before a session on its own first day', () => {
  const details = {
    ...answer(),
    PreAssess: [assessment(0), assessment(1, 'Locked'), assessment(3)],
  };
  const { sessions, linked } = agenda(details);
  // The whole class comes first and began yesterday, so its assessment is open. The first
  // session's is locked in spite of its date, the second session has none, and the third starts
  // tomorrow.
  const active = [linked, ...sessions].map(({ pre }) => pre.map(({ isActive }) => isActive));
  expect(active).toEqual([[true], [false], [], [false]]);
  // Without sessions the class counts as beginning today, which opens the assessment at once.
  expect(agenda({ ...details, Session: [] }).linked.pre[0]!.isActive).toBe(true);
});

// The second trainer's `TimingID` is the text "1" and still has to match the session's number 1.
it('names the trainers of each session', () => {
  const [first, second] = agenda(answer()).sessions;
  expect([first!.primary, first!.secondary, second!.primary]).toEqual([
    ['First'],
    ['Second'],
    ['Other'],
  ]);
});

it.each([
  ['was there once', {}, 'Present', 'USER', true],
  ['never came', {}, 'Absent', 'USER', false],
  ['looks as a trainer', {}, 'Present', 'TRAINER', false],
  ['comes to a class that goes on', { BatchStatus: 'Open' }, 'Present', 'USER', false],
  ['has cancelled', { UserStatus: 'Cancelled' }, 'Present', 'USER', false],
])('offers the certificate to who %s: %o %s %s', (_, changes, attended, role, offered) => {
  // Attendance is set for today's session alone, the other two stay "Absent": one session is
  // enough.
  expect(agenda(answer(changes, attended), role).hasCertificate).toBe(offered);
});

// The end shows if there are waiting seats or if the person is already waiting. The count of seats
// needs the first of these, so the second case has the date without the count.
it('says when the waiting list ends to those who may wait', () => {
  const labels = (changes: object) =>
    factsOf(agenda(answer(changes)), 'USER').seats.map(([label]) => label);
  const plain = ['SEATSTATUS', 'NOOFSEATS'];
  expect(labels({})).toEqual(plain);
  expect(labels({ Confirmed: 'On Waiting List' })).toEqual([...plain, 'WAITINGREJECTIONDATE']);
  expect(labels({ NoOfWaitingSeats: 2 })).toEqual([
    ...plain,
    'NOOFWAITINGSEATS',
    'WAITINGREJECTIONDATE',
  ]);
});

it.each([
  ['<p>Day one</p>', true],
  [' - ', false],
  ['  ', false],
  [null, false],
])('takes %o for a text: %s', (text, given) => {
  expect(isGiven(text)).toBe(given);
});

it.each([
  ['in the morning', 10, 'Morning'],
  ['between the two', 13, 'Afternoon'],
  ['after both', 18, 'Afternoon'],
])('names the session that comes next or goes on: %s', (_, hour, name) => {
  // At 13:00 the morning has ended at noon, so the afternoon is next. At 18:00 both are over and
  // the last one is named.
  const session = (Name: string, EndTime: string) =>
    ({ Name, StartDate: today, EndDate: today, EndTime }) as AgendaSession;
  const sessions = [session('Morning', '12:00 PM'), session('Afternoon', '05:00 PM')];
  // Months count from 0 here, so 2 is March and the date is the same day as `today`.
  expect(nextSession(sessions, new Date(2027, 2, 10, hour))?.Name).toBe(name);
});
