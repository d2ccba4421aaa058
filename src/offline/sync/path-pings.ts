import { withoutEnded } from '@/core/learning/paths/ended-paths';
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

async function tellEach({ get, owner, post }: Trip, courses: readonly LocalCourse[]) {
  const { domainId } = owner;
  const running = await withoutEnded(courses.flatMap(pathsOf), get, domainId);
  // A course has a row for each of its topics.
  const each = new Map(courses.map((one) => [String(one.id), one]));
  await Promise.all(
    [...each].map(([id, course]) => {
      const paths = pathsOf(course).filter((path) => running.includes(path));
      return tellPaths(post, domainId, paths, 'Elearning', id);
    }),
  );
}
