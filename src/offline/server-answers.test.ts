/*
 * Checks which outcomes of the version request count as a reachable server, with the phone itself
 * always on line.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { serverAnswers } from './server-answers';

it.each([
  ['a version', { isOldVersion: false }, true],
  ['nothing', null, true],
  ['that it lacks the question', 404, true],
  ['that it has failed', 500, true],
  ['that somebody before it waits in vain', 503, false],
  ['what no server of ours says', 200, false],
  ['not at all', 0, false],
])('a server that answers %s: %s', async (_, answer, isThere) => {
  const checkForNewVersion = async () => {
    // A number stands for a failed request; 200 is one too, as when a sign-in page comes instead
    // of JSON.
    if (typeof answer === 'number') throw new HttpErrorResponse({ status: answer });
    return answer;
  };
  const common = { isOnLine: () => true, checkForNewVersion };
  expect(await serverAnswers(common as never)).toBe(isThere);
});
