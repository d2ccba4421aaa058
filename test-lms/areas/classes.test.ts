/*
 * Runs the class routes from end to end as a learner, a manager and a trainer would, and checks
 * that each sees what the others did. openClass starts an LMS with one small class and returns
 * helpers that send a request in a named user's name. Each test opens its own, so none depends on
 * another. Within a test the order of calls matters, because enrolments, answers and attendance
 * build up in the same class. The tests cover the handing out of places, the limits of each role,
 * and attendance by list and by scanned code.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { openLms } from '../testing.ts';

/**
 * Counts from now in UTC, so day(1) is tomorrow. The class code also takes the UTC day of the
 * present moment when it checks a range.
 */
const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);
/**
 * The role text must have no spaces, because the class code searches it for "MANAGER":"MANAGER"
 * and the like. An empty role adds an empty pair, which matches no real role.
 */
const person = (id: number, UserCode: string, role = '') => ({
  id,
  UserCode,
  password: 'p',
  FirstName: UserCode,
  LastName: '',
  Email: '',
  UserRole: `[{"USER":"USER","${role}":"${role}"}]`,
});
const people = [
  person(1, 'ann'),
  person(2, 'bob'),
  person(3, 'max', 'MANAGER'),
  person(4, 'tia', 'TRAINER'),
];
/**
 * The routes list all these fields even where they are null, so the helpers start from here and
 * fill in what they need.
 */
const nothing = {
  trainingBatch_ID: null,
  domainID: null,
  actionBy: null,
  action: null,
  nominationType: null,
  nominatedUsers_ID: null,
  reservation: null,
  reason: null,
  timing_ID: null,
  participants: null,
};
/**
 * Five days to each side of today, so that all three periods are open while the tests run.
 */
const range = [day(-5), day(5)];

/** A class of tomorrow with one seat and one waiting place. */
async function openClass() {
  const start = `${day(1)}T09:00:00`;
  const sessions = [{ id: 71, name: 'Morning', start, end: start }];
  const ranges = { selfNomination: range, sendNomination: range, acceptance: range };
  const trainers = [{ user: 'tia', status: 'Accepted' }];
  const one = { id: 7, code: 'A-7', name: 'First aid', capacity: 1, waitingPlaces: 1, sessions };
  const lms = await openLms({ users: people, classes: [{ ...one, ...ranges, trainers }] });
  const domainID = lms.domain.id;

  const ask = async (user: string, call: string, query = '') => {
    const path = `v1/TrainingManagement/${call}?DomainID=${domainID}&TrainingBatch_ID=7${query}`;
    return (await lms.call({ user, path })).body as Record<string, unknown>[];
  };
  const post = async (user: string, path: string, fields: object) => {
    return (await lms.call({ user, path, body: JSON.stringify(fields) })).body;
  };
  // Later spreads win, so a test can override the usual ACCEPT. Just the message of the first row
  // comes back.
  const act = async (user: string, actionBy: string, fields: object) => {
    const path = 'v1/TrainingManagement/AcceptRejectCancel';
    const own = { ...nothing, domainID, trainingBatch_ID: 7, reservation: '', reason: '' };
    const answer = await post(user, path, { ...own, actionBy, action: 'ACCEPT', ...fields });
    return (answer as { message: string }[])[0]?.message;
  };
  // User and id are given apart, which lets a test try to enrol one person in another's name.
  const enrol = (user: string, id: number) =>
    act(user, 'USER', { nominationType: 'SELFNOMINATE', nominatedUsers_ID: String(id) });
  const answer = (marks: string) =>
    act('max', 'MANAGER', {
      nominationType: 'ACCEPTREJECTBYMANAGER',
      nominatedUsers_ID: marks,
    });
  // Gives the free seats, the free waiting places and the user's own place, in that order.
  const seats = async (user: string) => {
    const path = `v1/TrainingManagement/AgendaDetails?DomainID=${domainID}&TrainingBatch_ID=7&UserType=USER`;
    const { body } = await lms.call({ user, path });
    const [batch] = (body as { TrainingBatchDetail: Record<string, unknown>[] })
      .TrainingBatchDetail;
    return [batch?.['AvailableSeat'], batch?.['NoOfWaitingSeats'], batch?.['Confirmed']];
  };
  const mark = (user: string, fields: object) =>
    post(user, 'v1/TrainingManagement/Attendance', {
      ...nothing,
      domainID,
      trainingBatch_ID: 7,
      ...fields,
    });
  const scan = (user: string, fields: object) =>
    post(user, 'v2/TrainingManagement/MarkAttendanceUsingQRCode', {
      RefDomainID: domainID,
      IMEI_NO: '1',
      Latitude: 0,
      Longitude: 0,
      ...fields,
    });
  return { ask, act, enrol, answer, mark, scan, seats };
}

test('learner, manager and trainer find what the others have done', async () => {
  const { ask, mark, enrol, answer, seats } = await openClass();
  assert.equal(await enrol('ann', 1), 'SELFNOMINATE');
  assert.equal(await enrol('bob', 2), 'SELFNOMINATE');
  // Enrolling takes no seat yet: the manager has not answered, so both places are still free.
  assert.deepEqual(await seats('ann'), [1, 1, '-']);
  const waiting = await ask('max', 'User', '&NominationType=USERREQUESTS');
  assert.deepEqual(
    waiting.map(({ userID }) => userID),
    [1, 2],
  );
  // The order of the marks decides here. bob, id 2, is named first and gets the seat; ann comes
  // second and waits.
  assert.equal(await answer('2|1,1|1,'), 'ACCEPT REJECT BY MANAGER');
  assert.deepEqual(await seats('bob'), [0, 0, 'Confirmed']);
  assert.deepEqual(await seats('ann'), [0, 0, 'Waiting']);
  // Seat and waiting place are both gone, so the enrolment itself is turned down.
  assert.equal(await enrol('tia', 4), 'CAPACITY EXCEED');

  const marked = await mark('tia', {
    timing_ID: 71,
    participants: 'ann|1,nobody|1,bob|0,',
  });
  // The unknown code is reported, and the others in the same list are marked all the same.
  assert.deepEqual(marked, [{ message: 'Attendance is marked.', Operation: 'nobody' }]);
  const [session] = await ask('tia', 'Attendance', '&Timing_ID=71');
  const rows = session?.['attendances'] as Record<string, unknown>[];
  assert.deepEqual(
    rows.map(({ userCode, userAttendance }) => [userCode, userAttendance]),
    [
      ['ann', 'PRESENT'],
      ['bob', 'ABSENT'],
    ],
  );
});

test('nobody acts in a role or for a person that is not theirs', async () => {
  const { act, ask, answer, enrol } = await openClass();
  await enrol('ann', 1);
  const no = 'You have no right to do this.';
  // Here bob signs and names ann's id.
  assert.equal(await enrol('bob', 1), no);
  assert.equal(await act('ann', 'TRAINER', { nominationType: '', nominatedUsers_ID: '' }), no);
  // Id 3 is the manager's own, and managers are no members of their own team.
  assert.equal(await answer('3|1,'), no);
  assert.deepEqual(await ask('ann', 'Participants'), []);
  assert.equal((await ask('tia', 'Participants')).length, 1);
});

test("a scan marks its sender alone, in the code's session", async () => {
  const { ask, scan: send } = await openClass();
  const [code] = await ask('tia', 'Session');
  const scan = (user: string, RefUserId: number, Unique_ID = code?.['Unique_ID']) =>
    send(user, { RefUserId, Batch_ID: code?.['batchID'], Unique_ID });
  // Neither of these two scans may mark anybody: one names another person's id, the other has a
  // wrong code.
  await scan('bob', 1);
  await scan('ann', 1, 'guessed');
  const present = async () =>
    (await ask('tia', 'Attendance', '&Timing_ID=71'))[0]?.['attendances'] as unknown[];
  assert.equal((await present()).length, 0);
  assert.match(String(await scan('ann', 1)), /present/);
  // Scanning again must not add a second row for the same person.
  await scan('ann', 1);
  assert.equal((await present()).length, 1);
});
