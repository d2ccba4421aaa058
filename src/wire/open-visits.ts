import { heldNames, holdName } from './page-locks';
import type { Completion, CourseResults, Waiting } from './pending-results';
import { wait } from './wait';

type Visit = Pick<CourseResults, 'userCode' | 'communicationid' | 'userCourseDetailsID'>;

const visitOf = (userCode: string): string => `visit ${userCode} `;
const nameOf = (one: Visit | Completion): string =>
  'ended' in one
    ? `film ${one.userCode} ${one.ended.DomainID} ${one.ended.CourseID}`
    : `${visitOf(one.userCode)}${one.communicationid} ${one.userCourseDetailsID}`;

/** This page runs the visit or plays the film, and sends its results itself. */
export const holdVisit = (visit: Visit | Completion): void => void holdName(nameOf(visit));

/** Some window of this browser has a course of the learner open. */
export async function isVisiting(userCode: string): Promise<boolean> {
  return [...(await heldNames())].some((name) => name?.startsWith(visitOf(userCode)));
}

/**
 * What waits of visits whose page is gone. One that is still open, in whichever window, sends its results
 * itself: of two senders, the one with the older values might come last.
 */
export async function closedRecords(waiting: () => Waiting[]): Promise<Waiting[]> {
  const held = await heldNames();
  return waiting().filter((one) => !held.has(nameOf(one)));
}

/** The same, where a window may have just closed: it can hold its visit for a moment. */
export async function closedByNow(waiting: () => Waiting[]): Promise<Waiting[]> {
  let closed = await closedRecords(waiting);
  for (let times = 0; times < 10 && closed.length < waiting().length; times++) {
    await wait(100);
    closed = await closedRecords(waiting);
  }
  return closed;
}
