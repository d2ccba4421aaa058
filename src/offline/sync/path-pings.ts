import { pathsOf, pathStatus, tellPaths } from '@/core/learning/paths/path-pings';
import type { LocalCourse } from '../store/records';
import type { Trip } from './trip';

type Ping = Parameters<typeof pathStatus> extends [unknown, ...infer Rest] ? Rest : never;

export const pingPath = ({ owner, post }: Trip, ...ping: Ping): Promise<unknown> =>
  post(pathStatus(owner.domainId, ...ping), '');

/**
 * Tells the learning paths of these courses, as pages do online. Nobody waits for it, and the next visit tells
 * it again.
 */
export function tellPathsOf(trip: Trip, courses: readonly LocalCourse[]): void {
  if (!trip.isFrame) tellEach(trip, courses).catch(console.warn);
}

async function tellEach({ owner, post }: Trip, courses: readonly LocalCourse[]) {
  // A course has a row for each of its topics.
  const each = new Map(courses.map((one) => [String(one.id), one]));
  await Promise.all(
    [...each].map(([id, course]) =>
      tellPaths(post, owner.domainId, pathsOf(course), 'Elearning', id),
    ),
  );
}
