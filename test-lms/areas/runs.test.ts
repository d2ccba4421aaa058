import assert from 'node:assert/strict';
import { test } from 'node:test';
import { addDomain } from '../domain.ts';
import { runOf } from './courses.ts';
import { takeElement, takeStatus } from './runs.ts';

const user = { id: 1, UserCode: 'u', password: '', FirstName: '', LastName: '', Email: '' };
const now = new Date();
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
    const run = newRun();
    for (const [sent, listed] of steps) {
      takeStatus(run, sent, now);
      assert.equal(run.courseStatus, listed, `after ${sent}`);
    }
  });
}

test('the content gets its own status back, never lowered once done', () => {
  const run = newRun();
  const told = ['Incomplete', 'completed', 'incomplete', 'Passed', 'completed', 'failed'];
  const kept = told.map((status) => {
    takeElement(run, '1', 'cmi.core.lesson_status', status, now);
    return run.lesson_status;
  });
  assert.deepEqual(kept, ['incomplete', 'completed', 'completed', 'passed', 'passed', 'passed']);
});
