import { TestBed } from '@angular/core/testing';
import { enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { LastSave } from './last-save';
import { QuizRun } from './quiz-run';

it('the last save of each learner and assessment waits for its own next run', async () => {
  const { storage, calls } = signIn({
    providers: [AssessmentSharedDataService, LastSave, QuizRun],
  });
  const last = TestBed.inject(LastSave);
  const open = (UserCode: string, assessmentID: number) => {
    storage.set(enAppSession.UserCode, UserCode);
    TestBed.inject(QuizRun).request.set({ assessmentID, type: 'blended' });
  };
  const visits = [
    ['ann', 1],
    ['ann', 2],
    ['bert', 1],
  ] as const;
  for (const [user, assessment] of visits) {
    open(user, assessment);
    last.keep(`${user} ${assessment}, at first`, false);
    last.keep(`${user} ${assessment}`, false);
  }
  open('ann', 2);
  last.drop();
  for (const [user, assessment] of visits) {
    open(user, assessment);
    await last.bring();
  }
  expect(calls.flatMap(({ body }) => body ?? [])).toMatchObject([
    { assessmentId: 1, activityjson: 'ann 1' },
    { assessmentId: 1, activityjson: 'bert 1' },
  ]);
  expect(storage.read('lastQuizSave')).toBeNull();
});
