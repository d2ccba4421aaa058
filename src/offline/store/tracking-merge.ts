import { isTrackingOf, isUnsent, type Owner } from './owner';
import type { ScormTrackingRow } from './records';

const keyOf = ({ courseID, AssignmentID }: ScormTrackingRow): string =>
  `${courseID} ${AssignmentID}`;

/**
 * The server's rows take the place of the learner's own, but for those that it lacks. Other learners'
 * rows stay.
 */
export function mergeTracking(
  table: ScormTrackingRow[],
  answer: ScormTrackingRow[],
  owner: Owner,
): ScormTrackingRow[] {
  const isOwn = isTrackingOf(owner);
  const kept = table.filter((row) => !isOwn(row) || isUnsent(row));
  const waiting = new Set(kept.filter(isOwn).map(keyOf));
  const news = answer
    .filter((row) => !waiting.has(keyOf(row)))
    .map((row) => ({ ...row, Ref_Domain_ID: owner.domainId, IsSyn: '1' as const }));
  return [...kept, ...news];
}
