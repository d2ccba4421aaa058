import { learningpath } from '@/core/server/tables/api-constant';
import { withQuery } from '@/core/server/query';
import type { Id } from '@/core/learning/courses/course-record';
import type { LocalCourse } from '../store/records';
import type { Trip } from './trip';

type Action = 'LastAccessedDate' | 'Percentage';

/** The paths of a course, which come with commas between and behind them. */
export const pathsOf = ({ LearningPathIDs }: Pick<LocalCourse, 'LearningPathIDs'>): string[] =>
  String(LearningPathIDs ?? '')
    .split(',')
    .filter((id) => id && id !== 'null');

export const pingPath = (
  { owner, post }: Trip,
  Ref_LP_ID: Id,
  Module_ID: Id,
  Action: Action,
  ModuleName = 'Elearning',
): Promise<unknown> =>
  post(
    withQuery(learningpath.lpStatus, {
      Ref_Domain_ID: owner.domainId,
      Ref_LP_ID,
      Action,
      ModuleName,
      Module_ID,
    }),
    '',
  );

/**
 * Lets the learning paths of these courses know that the learner was there; the server then counts their
 * steps. Nobody waits for it, and the next visit tells it again.
 */
export function tellPaths(trip: Trip, courses: readonly LocalCourse[]): void {
  if (trip.isFrame) return;
  const pairs = new Map(
    courses.flatMap((course) =>
      pathsOf(course).map((path) => [`${path} ${course.id}`, { path, id: course.id }] as const),
    ),
  );
  for (const { path, id } of pairs.values()) {
    pingPath(trip, path, id, 'LastAccessedDate')
      .then(() => pingPath(trip, path, id, 'Percentage'))
      .catch((error: unknown) => console.warn(error));
  }
}
