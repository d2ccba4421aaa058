import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import type { Owned, ScormTrackingRow } from './records';

/** Whose rows are meant: `AppSessionObject` is the learner who is signed in. */
export interface Owner {
  userId: string;
  domainId: string;
}

/** Who it is now, whoever signs in later. */
export const ownerNow = ({ userId, domainId }: Owner): Owner => ({ userId, domainId });

export const isOf =
  ({ userId, domainId }: Owner) =>
  (row: Owned): boolean =>
    isSame(row.Ref_UserId, userId) && isSame(row.Ref_Domain_ID, domainId);

export const ownerFields = ({ userId, domainId }: Owner): Owned => ({
  Ref_UserId: userId,
  Ref_Domain_ID: domainId,
});

/** Older rows don't say which organisation they belong to; the learner tells it. */
export const isTrackingOf =
  ({ userId, domainId }: Owner) =>
  (row: ScormTrackingRow): boolean =>
    isSame(row.userID, userId) && isSame(row.Ref_Domain_ID ?? domainId, domainId);

export const isUnsent = (row: { IsSyn?: unknown }): boolean => String(row.IsSyn) === '0';

/** What a merge of the server's news into the phone's rows has to know. */
export interface Merging {
  owner: Owner;
  fullName: string;
  /** The server lacks the last run of this course, or of this step's. */
  isWaiting: (course: Id, assignment?: Id | null) => boolean;
}

/** Those of the fields that the row has. */
export const pick = <Row extends object>(row: Row, fields: readonly (keyof Row)[]): Partial<Row> =>
  Object.fromEntries(
    fields.filter((name) => row[name] !== undefined).map((name) => [name, row[name]]),
  ) as Partial<Row>;

/** The learner's courses with a run that the server lacks, also those with `assignment` alone. */
export function unsentCourses(table: ScormTrackingRow[], owner: Owner) {
  const waiting = table.filter(isTrackingOf(owner)).filter(isUnsent);
  const courses = new Set(waiting.map(({ courseID }) => String(courseID)));
  const steps = new Set(waiting.map((row) => `${row.courseID} ${row.AssignmentID}`));
  return (course: Id, assignment?: Id | null): boolean =>
    assignment === undefined ? courses.has(String(course)) : steps.has(`${course} ${assignment}`);
}
