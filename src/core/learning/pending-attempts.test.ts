import { TestBed } from '@angular/core/testing';
import { signIn } from '../testing';
import { enAppSession } from '../session/app-session';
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
  expect(attempts.waitingFor('5', 7)).toEqual(assigned);

  answers['Status'] = 'Success';
  storage.set(enAppSession.UserCode, 'somebody else');
  await attempts.deliver();
  expect(asked('Status')).toHaveLength(2);

  storage.set(enAppSession.UserCode, 'jdoe');
  await attempts.deliver();
  await attempts.deliver();
  expect(asked('Status').slice(2)).toEqual([
    { path: 'v1/assessment/Status', body: plain },
    { path: 'v2/Assessment/Status', body: assigned },
  ]);
  expect(attempts.waitingFor(5)).toBeUndefined();
});
