import type { LaunchData } from '@/wire/launch-data';
import {
  type CourseResults,
  isUsable,
  isWaiting,
  sendWaiting,
  waitingResults,
} from '@/wire/pending-results';
import type { Requests } from '../shared/requests';
import { resultsPath } from '../shared/visit';

/** How long a new visit waits for the results of earlier ones to arrive. */
const patience = 5000;

/**
 * Sends what earlier visits of this learner left behind, and gives what the server has not taken in a
 * few seconds.
 */
export async function deliverEarlier(
  { userCode, domain_id }: Pick<LaunchData, 'userCode' | 'domain_id'>,
  requests: Requests,
): Promise<CourseResults[]> {
  const own = waitingResults().filter(
    (results) =>
      isUsable(results) && results.userCode === userCode && String(results.domainid) === domain_id,
  );
  if (own.length === 0) return [];
  const sent = sendWaiting(own, (results) => requests.post(resultsPath, results));
  await Promise.race([sent, new Promise((resolve) => setTimeout(resolve, patience))]);
  return own.filter(isWaiting);
}
