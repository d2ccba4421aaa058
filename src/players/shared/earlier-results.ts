import { askStanding } from '@/wire/course-standing';
import type { LaunchData } from '@/wire/launch-data';
import { closedByNow } from '@/wire/open-visits';
import {
  type Courier,
  isCompletion,
  isUsable,
  isWaiting,
  type KeptResults,
  sendWaiting,
  subjectOf,
  type Waiting,
  waitingRecords,
} from '@/wire/pending-results';
import { wait } from '@/wire/wait';
import type { Requests } from './requests';
import { completionPath, resultsPath } from './visit';

/** How long a new visit waits for the results of earlier ones to arrive. */
const patience = 5000;

type Learner = Pick<LaunchData, 'userCode' | 'domain_id'>;

const courier = ({ domain_id }: Learner, requests: Requests): Courier => ({
  results: (results) => requests.post(resultsPath, results),
  completion: (ended) => requests.post(completionPath, ended),
  standing: ({ courseID }, assignment) =>
    askStanding((path) => requests.getAsApp(path), domain_id, courseID, assignment),
});

/**
 * Sends what earlier visits of this learner left behind, and gives the results that the server has not
 * taken in a few seconds.
 */
export async function deliverEarlier(learner: Learner, requests: Requests): Promise<KeptResults[]> {
  const { userCode, domain_id } = learner;
  const isOwn = (one: Waiting) =>
    one.userCode === userCode &&
    subjectOf(one).domain === domain_id &&
    (isCompletion(one) || isUsable(one));
  const own = await closedByNow(() => waitingRecords().filter(isOwn));
  if (own.length === 0) return [];
  const sent = sendWaiting(own, courier(learner, requests));
  await Promise.race([sent, wait(patience)]);
  return own.filter((one): one is KeptResults => !isCompletion(one) && isWaiting(one));
}
