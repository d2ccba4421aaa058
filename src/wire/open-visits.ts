import type { CourseResults } from './pending-results';

// The browser lets go of a page's locks when the page is gone, however it ended. Sites without https have
// no locks: there nobody knows.
const locks = (): LockManager | undefined => ('locks' in navigator ? navigator.locks : undefined);

const nameOf = ({ userCode, communicationid, userCourseDetailsID }: CourseResults): string =>
  `visit ${userCode} ${communicationid} ${userCourseDetailsID}`;

/** This page runs the visit, and sends its results itself. */
export const holdVisit = (results: CourseResults): void =>
  void locks()?.request(nameOf(results), () => new Promise(() => undefined));

/** Tells whether a visit's page is still open, in whichever window. */
export async function openVisits(): Promise<(results: CourseResults) => boolean> {
  const held = (await locks()?.query())?.held ?? [];
  return (results) => held.some(({ name }) => name === nameOf(results));
}
