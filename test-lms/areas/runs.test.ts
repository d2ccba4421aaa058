/*
 * Checks what a run keeps of the statuses, scores and places that course content reports. The
 * table of statuses feeds takeStatus one sequence at a time, and the next test does the same with
 * takeElement and the content's own lesson_status; each expected value depends on the steps before
 * it. The last test goes through the routes of an opened LMS: it launches a course, stores values,
 * launches again and reads the course list. Its steps build on one run and must stay in order.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { addDomain } from '../domain.ts';
import { runOf } from './courses.ts';
import { openLms } from '../testing.ts';
import { takeElement, takeStatus } from './runs.ts';

const user = { id: 1, UserCode: 'u', password: '', FirstName: '', LastName: '', Email: '' };
const now = new Date();
/**
 * Asks for a domain of its own each time, so that no test meets a run that another has changed.
 */
const newRun = () => runOf(addDomain({ addresses: [], data: {} }), user, 5);

/** Statuses as they come in, and the course list's own after each. */
const statuses: [string, string][][] = [
  [
    ['not attempted', 'NOTSTARTED'],
    ['incomplete', 'In Progress'],
    ['Not Attempted', 'In Progress'],
    ['PASSED', 'Completed'],
    ['incomplete', 'Completed'],
  ],
  [
    ['InProgress', 'In Progress'],
    ['failed', 'In Progress'],
    ['COMPLETED', 'Completed'],
    ['failed', 'Completed'],
  ],
];
for (const steps of statuses) {
  test(`a course that hears ${steps.map(([sent]) => sent).join(', ')}`, () => {
    // One run for the whole sequence, because the point is what an earlier status does to a later
    // one.
    const run = newRun();
    for (const [sent, listed] of steps) {
      takeStatus(run, sent, now);
      assert.equal(run.courseStatus, listed, `after ${sent}`);
    }
  });
}

test('the content gets its own status back, never lowered once done', () => {
  const run = newRun();
  // Once completed, 'incomplete' is ignored but 'Passed' still replaces it; after that neither
  // 'completed' nor 'failed' changes anything. What is kept is in lower case.
  const told = ['Incomplete', 'completed', 'incomplete', 'Passed', 'completed', 'failed'];
  const kept = told.map((status) => {
    takeElement(run, '1', 'cmi.core.lesson_status', status, now);
    return run.lesson_status;
  });
  assert.deepEqual(kept, ['incomplete', 'completed', 'completed', 'passed', 'passed', 'passed']);
});

test("a run is the learner's own, and the next visit goes on where it ended", async () => {
  const other = { ...user, id: 2, UserCode: 'other' };
  const courses = [{ id: 5, topicId: 1, name: 'Fire', type: 'SCORM Course' }];
  const { call, domain } = await openLms({ users: [user, other], courses });
  const begin = async () => {
    const path = 'v2/Elearning/ScormInitialize';
    const asked = { AssignmentID: 0, DomainID: domain.id, UserID: 1, CourseID: 5 };
    const { body } = await call({ path, body: JSON.stringify(asked), without: ['userdomainId'] });
    return (body as Record<string, unknown>[])[0];
  };
  // The body names 'u' whoever signs the call, so signing as 'other' tries to write into a run
  // that belongs to 'u'.
  const store = async (who: string, obj: Record<string, string>, communicationid: unknown) => {
    const body = JSON.stringify({
      domainid: domain.id,
      userCode: 'u',
      courseID: '5',
      communicationid,
      userCourseDetailsID: '1',
      score: '',
      assessmentAttempts: 0,
      oldCourseStatus: '',
      obj,
      interactionid: '',
    });
    const path = 'v2/Elearning/ScormKeyValues';
    return (await call({ path, body, user: who, without: ['userdomainId'] })).body;
  };

  const first = await begin();
  assert.equal(first?.['lesson_status'], 'not attempted');
  const id = first['communicationid'];
  const values = { 'cmi.core.lesson_status': 'incomplete', 'cmi.suspend_data': 'page 3' };
  assert.equal(await store('other', values, id), false);
  // No run has this id, so the right learner is turned away as well.
  assert.equal(await store('u', values, 99), false);
  assert.equal(await store('u', values, id), true);
  assert.equal(await store('u', { 'cmi.core.score.raw': '80' }, id), true);

  const next = await begin();
  assert(next);
  // The second launch finds the same run but counts as a new visit.
  assert.equal(next['communicationid'], id);
  assert.notEqual(next['userCourseDetailsID'], first['userCourseDetailsID']);
  assert.equal(next['suspend_data'], 'page 3');
  const list = await call({ path: `v1/courses/CourseListWithTopic?domainID=${domain.id}` });
  const [row] = (list.body as { courses: Record<string, unknown>[] }).courses;
  assert.equal(row?.['courseStatus'], 'In Progress');
  assert.equal(row['Score'], '80');

  // Whoever looks back into what they have completed loses nothing.
  await store('u', { 'cmi.core.lesson_status': 'completed', 'cmi.core.score.raw': '90' }, id);
  // Lowers the score after completion: the list keeps 90 as the best, while the content gets its
  // latest raw value, 0, back.
  await store('u', { 'cmi.core.score.raw': '0' }, id);
  const later = await call({ path: `v1/courses/CourseListWithTopic?domainID=${domain.id}` });
  assert.equal((later.body as { courses: Record<string, unknown>[] }).courses[0]?.['Score'], '90');
  assert.equal((await begin())?.['raw'], '0');
});
