/*
 * Checks how a learner's progress in a learning path moves when the client reports something. Each
 * test fills a domain with one path, number 7, and with earlier runs or attempts, then sends
 * reports and reads the path back through the API. Progress can be reported as a bare percentage
 * or by naming a finished step, and the first test expects both to respect the path's last day.
 * The reads between the reports matter, because they show which report caused a change.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { openLms } from '../testing.ts';

const users = [{ id: 1, UserCode: 'one', password: '', FirstName: '', LastName: '', Email: '' }];
/**
 * The time that many days ago, in ISO form; a day has 86,400,000 milliseconds.
 */
const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toISOString();

async function open(data: object) {
  const { call, domain } = await openLms({ users, ...data });
  const query = `DomainID=${domain.id}&LearningPathID=7`;
  return {
    record: async () => {
      const { body } = await call({ path: `v2/LearningPath/0?${query}` });
      // The path comes as a list of one. Just its percentage and the status of its first step are
      // kept, and a missing path gives undefined values that fail the comparison.
      const [path] = body as { Percentage: number; StepDetails: { ModuleStatus: string }[] }[];
      return [path?.Percentage, path?.StepDetails[0]?.ModuleStatus];
    },
    // Here the client names the percentage itself, while tellOf names a step and leaves the
    // counting to the server.
    tell: (Percentage: number) =>
      call({
        path: 'v2/LearningPath/Status',
        body: JSON.stringify({
          DomainID: domain.id,
          AssignmentID: 1007,
          LearningPathID: '7',
          Percentage,
          Status: 'InProgress',
        }),
      }),
    tellOf: (kind: string, id: number) =>
      call({
        path: `v1/LearningPath/Status?Ref_Domain_ID=${domain.id}&Ref_LP_ID=7&Action=Percentage&ModuleName=${kind}&Module_ID=${id}`,
        body: '',
      }),
  };
}

test('a path that has ended takes what was done up to its last day, and nothing more', async () => {
  // The path ended yesterday. A course completed yesterday is in time and makes one of two steps,
  // so 50. Completed today it comes too late, and the percentage stays at -1.
  for (const [ago, expected] of [
    [1, 50],
    [0, -1],
  ] as const) {
    const steps = [5, 6].map((ModuleID) => ({ Step: 'ELEARNING', ModuleID }));
    const { record, tell, tellOf } = await open({
      courses: [5, 6].map((id) => ({ id, topicId: 1, name: 'Film', type: 'Video Course' })),
      runs: [{ user: 'one', course: 5, courseStatus: 'Completed', completed: day(ago) }],
      learningPaths: [
        { REF_LP_ID: 7, LearningPath_Name: 'Path', ExpiryDate: day(1).slice(0, 10), steps },
      ],
    });
    // Claims the whole path, yet the record must show no more than the work done in time.
    await tell(100);
    assert.deepEqual(await record(), [expected, 'Completed']);
    await tellOf('ELEARNING', 5);
    assert.deepEqual(await record(), [expected, 'Completed']);
  }
});

test('a test that was passed elsewhere counts in a path once that was told of it', async () => {
  const { record, tellOf } = await open({
    assessments: [{ id: 5, topicId: 1, name: 'Test', questions: [] }],
    attempts: [{ user: 'one', assessment: 5, assignment: 0, status: 'Passed', date: day(400) }],
    learningPaths: [
      { REF_LP_ID: 7, LearningPath_Name: 'Path', steps: [{ Step: 'ASSESSMENT', ModuleID: 5 }] },
    ],
  });
  // The id is right but the kind is wrong, so the old pass must not count yet. The same id
  // reported as ASSESSMENT then brings the single step, and the path, to 100.
  await tellOf('ELEARNING', 5);
  assert.deepEqual(await record(), [0, 'Not Started']);
  await tellOf('ASSESSMENT', 5);
  assert.deepEqual(await record(), [100, 'Passed']);
});
