/*
 * Checks that `LearnerMenu` rejects an answer that arrives after another learner has taken over,
 * and that the next learner gets modules of their own.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiService, enAppSession } from '@/appservices';
import { LateAnswer } from '@/core/server/late-answer';
import { signIn } from '@/core/testing';
import { LearnerMenu } from './learner-menu';

it('keeps the modules of a learner who has left from the next one', async () => {
  const { storage } = signIn({ providers: [provideHttpClientTesting(), ApiService] });
  const http = TestBed.inject(HttpTestingController);
  const menu = TestBed.inject(LearnerMenu);
  // Waits for the request but only hands back the function that answers it, so the test decides
  // when the answer comes.
  const answer = async (title: string) => {
    const request = await vi.waitFor(() => http.expectOne(({ url }) => /module/i.test(url)));
    return () => request.flush([{ Name: title, title, path: '/elearn', type: '', iconClass: '' }]);
  };
  // Not awaited: the request has to be still open when the user code changes.
  const left = menu.entries();
  const answerLate = await answer('HERS');
  storage.set(enAppSession.UserCode, 'ben');
  answerLate();
  await expect(left).rejects.toBeInstanceOf(LateAnswer);

  const own = menu.entries();
  (await answer('HIS'))();
  expect((await own).map(({ title }) => title)).toEqual(['HIS']);
});
