/*
 * Plays three visits that each close with an unsent save, then the next runs that bring those
 * saves to the server. All visits share one browser store, so the saves must stay apart by learner
 * and by assessment.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { AssessmentSharedDataService } from '../../assessment-shared-data-service';
import { LastSave } from './last-save';
import { QuizRun } from './quiz-run';

const visits = [
  ['ann', 1],
  ['ann', 2],
  ['bert', 1],
] as const;

it('the last save of each learner and assessment waits for its own next run', async () => {
  const { storage, calls } = signIn();
  const open = (UserCode: string, assessmentID: number) => {
    storage.set(enAppSession.UserCode, UserCode);
    // Each visit gets its own injector, and so a fresh `QuizRun` and `LastSave`, as a newly opened
    // page would.
    const run = createEnvironmentInjector(
      [AssessmentSharedDataService, LastSave, QuizRun],
      TestBed.inject(EnvironmentInjector),
    );
    run.get(QuizRun).request.set({ assessmentID, type: 'blended' });
    return run.get(LastSave);
  };
  for (const [user, assessment] of visits) {
    const last = open(user, assessment);
    last.keep(`${user} ${assessment}, at first`, false, []);
    // Another tab signs the learner out, and this page closes with that.
    storage.remove(enAppSession.UserCode);
    // With the user code gone, this must still replace the first save under the same key.
    last.keep(`${user} ${assessment}`, false, []);
  }
  // Only this entry goes, so the later `bring` for it sends nothing.
  open('ann', 2).drop();
  for (const [user, assessment] of visits) await open(user, assessment).bring();
  expect(calls.flatMap(({ body }) => body ?? [])).toMatchObject([
    { assessmentId: 1, activityjson: 'ann 1' },
    { assessmentId: 1, activityjson: 'bert 1' },
  ]);
  expect(storage.read('lastQuizSave')).toBe('{}');
});
