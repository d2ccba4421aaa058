import {
  awaitsResult,
  isDone,
  standingOf,
  statusOfTest,
  type Told,
} from '@/core/learning/standing';
import { readDay, readDenial, readText, readWord } from '@/wire/answers';
import type { AssessmentRow } from './assessment-record';

type Available = Pick<AssessmentRow, 'availability'>;

export const isExpired = ({ availability }: Available): boolean =>
  readWord(availability) === 'expired';
/** One that says nothing can be tried: the server refuses what it must. */
export const isOpen = ({ availability }: Available): boolean =>
  ['', 'launch'].includes(readWord(availability));

export const isPassed = ({ status }: Pick<AssessmentRow, 'status'>): boolean => isDone(status);

/** The last day to take it, where there is one. */
export const dueDay = ({ dueDateTime }: Pick<AssessmentRow, 'dueDateTime'>): Date | null =>
  readDay(dueDateTime);

/** The test that the learner should take next: the first one to end. */
export function assessmentDue(rows: readonly AssessmentRow[]): AssessmentRow | null {
  let next: { row: AssessmentRow; day: Date } | null = null;
  for (const row of rows) {
    if (!isOpen(row) || isPassed(row)) continue;
    const day = dueDay(row);
    if (day && (!next || day < next.day)) next = { row, day };
  }
  return next?.row ?? null;
}

/** How the learner stands, in a word or two. */
export function standingOfTest(row: AssessmentRow): Told {
  const standing = standingOf(statusOfTest(row));
  const value = readText(row.percentage);
  if (standing.isDone) return value ? { ...standing, text: 'PASSED_WITH', value } : standing;
  return isOpen(row) || awaitsResult(row) ? standing : standingOf(row.availability);
}

/** Whoever is in a learning path that leads through the assessment may take it. */
export const mustEnrol = ({
  IsEnrolled,
  LearningPathIDs,
}: Pick<AssessmentRow, 'IsEnrolled' | 'LearningPathIDs'>): boolean =>
  readDenial(IsEnrolled) && !LearningPathIDs;
