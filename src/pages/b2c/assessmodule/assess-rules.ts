import { isDone } from '@/core/learning/standing';
import { isOpen } from '@/core/learning/test-standing';
import { readDay, readDenial, readWord } from '@/wire/answers';
import type { AssessmentRow } from './assessment-record';

export const isExpired = ({ availability }: Pick<AssessmentRow, 'availability'>): boolean =>
  readWord(availability) === 'expired';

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

/** Whoever is in a learning path that leads through the assessment may take it. */
export const mustEnrol = ({
  IsEnrolled,
  LearningPathIDs,
}: Pick<AssessmentRow, 'IsEnrolled' | 'LearningPathIDs'>): boolean =>
  readDenial(IsEnrolled) && !LearningPathIDs;
