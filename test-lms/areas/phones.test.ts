/*
 * Each test starts its own server through openLms with a few users and courses, then talks to it
 * as a phone would, by calling routes and reading the bodies. The first test follows one course
 * through the tracking table, a synchronisation and the list of news, and ends by downloading the
 * packed course. The second enrols the caller in a course and looks for it in the news. Calls that
 * name no user are made as the default one, whose id the first test expects to be 1.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { openLms } from '../testing.ts';

const person = { password: '', FirstName: '', LastName: '', Email: '' };
const users = [
  { ...person, id: 1, UserCode: 'one' },
  { ...person, id: 2, UserCode: 'two' },
];
/**
 * Fire has two topics, so the news holds it twice, as [5, 1] and [5, 2]. Film is a video and must
 * not appear in the tracking table.
 */
const courses = [
  { id: 5, topicId: [1, 2], name: 'Fire', type: 'SCORM Course', launchURL: '/Courses/fire-safety' },
  { id: 6, topicId: 1, name: 'Film', type: 'Video Course' },
];
/**
 * The path leads to course 5 a second time, which gives the table its row [5, 1007] beside the
 * plain [5, 0].
 */
const learningPaths = [
  { REF_LP_ID: 7, LearningPath_Name: 'Path', steps: [{ Step: 'ELEARNING', ModuleID: 5 }] },
];

type Row = Record<string, unknown>;

test('a phone gets its rows, and brings the results of all who learnt on it once', async () => {
  const { call, domain } = await openLms({ users, courses, learningPaths });
  const table = async () => {
    const path = `v1/Scorm/OfflineInitialize?Domain_ID=${domain.id}`;
    return (await call({ path })).body as Row[];
  };
  const ids = (rows: Row[]) => rows.map(({ courseID, AssignmentID }) => [courseID, AssignmentID]);
  assert.deepEqual(ids(await table()), [
    [5, 0],
    [5, 1007],
  ]);

  // Builds one element of a synchronisation: five minutes of learning, completed with a score of
  // 80.
  const result = (UserID: number, CourseID = 5) => {
    const run = { CourseID, DomainID: domain.id, UserID, LastAccessed_Date: '03/07/2027 09:05' };
    const status = {
      ...run,
      Course_Status: 'Completed',
      Assessment_Status: '-',
      AssessmentAttempts: 1,
      RawScore: '80',
      TotalTime: '00:05:00',
      Suspend_Data: 'x',
      CourseCompletion_Date: '03/07/2027 09:05',
    };
    return {
      ...run,
      ScormItemID: 5,
      LessonStatus: 'completed',
      CourseName: 'Fire',
      Entry: '',
      TotalTime: '00:05:00',
      SessionTime: '00:05:00',
      ExitType: '',
      SuspendData: 'x',
      LessonLocation: '4',
      MinScore: '',
      MaxScore: '',
      RawScore: '80',
      LessonMode: '',
      CourseDetails: [{ ...status, CourseHistory: [status] }],
    };
  };
  const send = async (...Communication: unknown[]) =>
    (
      await call({
        path: 'v1/Synchronization/ScormCourse',
        body: JSON.stringify({ Communication }),
      })
    ).body;
  // Course 99 does not exist, so the whole call is refused with a text. The next line proves that
  // the valid result sent along with it was not kept either.
  assert.equal(typeof (await send(result(1), result(1, 99))), 'string');
  assert.equal((await table())[0]?.['LessonStatus'], '');
  // The first learner's result goes in twice. The total must stay at five minutes and not grow to
  // ten.
  await send(result(1), result(2));
  const [row] = (await send(result(1))) as Row[];
  assert.deepEqual(
    [row?.['userID'], row?.['LessonStatus'], row?.['TotalTime'], row?.['RawScore']],
    [1, 'completed', '00:05:00', '80'],
  );
  // The second learner sent nothing, yet sees the course as completed, because a result belongs to
  // the UserID in its element and not to the sender.
  const { body } = await call({
    path: `v1/courses/GetLatest?DomainID=${domain.id}&CourseID=0&LastSyncDate=01-01-2027`,
    user: 'two',
  });
  const { courses: rows, activeIds } = body as { courses: Row[]; activeIds: Row[] };
  assert.deepEqual(
    rows.map(({ id, topicId, courseStatus }) => [id, topicId, courseStatus]),
    [
      [5, 1, 'Completed'],
      [5, 2, 'Completed'],
    ],
  );
  // Film is no news but still belongs to the learner, so it is found here and not among the rows.
  assert.deepEqual(activeIds, [{ courseID: 5 }, { courseID: 6 }]);
  // The address comes without a scheme, hence the prefix below. The announced length must equal
  // the bytes that really arrive.
  const address = String(rows[0]?.['downloadURL']);
  const packed = await fetch(`http://${address}`);
  assert.equal(
    Number(packed.headers.get('content-length')),
    (await packed.arrayBuffer()).byteLength,
  );
});

test('a phone hears of a course that its learner has newly got', async () => {
  // Unassigned courses stay out of a learner's list until enrolment, so course 9 must be missing
  // at the end while 8 and 10 are there.
  const old = { topicId: 1, type: 'SCORM Course', assigned: false };
  const { call, domain } = await openLms({
    users,
    courses: [
      { ...old, id: 8, name: 'Chosen' },
      { ...old, id: 9, name: 'Nobody has it' },
      { ...old, id: 10, name: 'Given', assigned: true, assignedOn: '2027-01-01' },
    ],
  });
  const Module_ID = 8;
  const body = JSON.stringify({ DomainID: domain.id, Module_ID, ModuleType: 'elearn' });
  await call({ path: 'v1/Catalogue/Enroll', body });
  const news = await call({
    path: `v1/courses/GetLatest?DomainID=${domain.id}&CourseID=0&LastSyncDate=12-31-2026`,
  });
  const { courses: rows } = news.body as { courses: Row[] };
  assert.deepEqual(
    rows.map(({ id }) => id),
    [8, 10],
  );
});
