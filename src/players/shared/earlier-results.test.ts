/*
 * Checks which kept results `deliverEarlier` sends, gives back and leaves in storage. Of one
 * learner's three visits, 7 stays open in another window, 8 closes during the wait, and 9 is
 * closed but refused by the server.
 */
import { type CourseResults, waitingResults } from '@/wire/pending-results';
import { deliverEarlier } from './earlier-results';
import type { Requests } from './requests';

afterEach(() => vi.unstubAllGlobals());

it('a course that is open in another window sends its results itself', async () => {
  const visits = [7, 8, 9].map((userCourseDetailsID) => ({
    domainid: '1',
    userCode: 'sam',
    communicationid: 12,
    userCourseDetailsID,
    obj: {},
  }));
  localStorage.setItem('UserKeyValues', JSON.stringify(visits));
  const held = [7, 8].map((visit) => ({ name: `visit sam 12 ${visit}` }));
  const request = (_: string, work: () => unknown) => work();
  // `held` is handed out as the same array each time, so the later `pop` frees visit 8 for whoever
  // asks again.
  vi.stubGlobal('navigator', { locks: { query: async () => ({ held }), request } });
  // The browser lets go of a window's visit a moment after the window is gone.
  setTimeout(() => held.pop(), 150);

  const sent: number[] = [];
  const post = async (_: string, { userCourseDetailsID }: CourseResults) => {
    sent.push(Number(userCourseDetailsID));
    // An answer of false means not taken, so 9 is sent and still waits.
    return userCourseDetailsID !== 9;
  };
  const learner = { userCode: 'sam', domain_id: '1', userId: '3' };
  const left = await deliverEarlier(learner, { post } as unknown as Requests);
  expect(sent).toEqual([8, 9]);
  expect(left).toEqual([visits[2]]);
  expect(waitingResults()).toEqual([visits[0], visits[2]]);
});
