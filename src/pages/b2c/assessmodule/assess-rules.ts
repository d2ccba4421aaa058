import { dayOf } from '@/core/learning/courses/course-rules';
import type { AssessmentRow } from './assessment-record';

export const isExpired = ({ availability }: Pick<AssessmentRow, 'availability'>): boolean =>
  availability === 'Expired';

export const isPassed = ({ status }: Pick<AssessmentRow, 'status'>): boolean => status === 'Passed';

export const isOpen = ({ availability }: Pick<AssessmentRow, 'availability'>): boolean =>
  availability === 'Launch';

/** The last day to take it, where there is one. */
export const dueDay = ({ dueDateTime }: Pick<AssessmentRow, 'dueDateTime'>): Date | null =>
  dayOf(dueDateTime);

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

export interface Standing {
  text: string;
  /** A tone of `.tag`. */
  look: '' | 'good' | 'bad' | 'wait';
  /** What the text tells besides. */
  value?: string | number;
}

/** How the learner stands, in a word or two. */
export function standingOf(row: AssessmentRow): Standing {
  if (isPassed(row)) return { text: 'PASSED_WITH', look: 'good', value: row.percentage };
  if (isExpired(row)) return { text: 'EXPIRED', look: 'bad' };
  if (!isOpen(row)) {
    const isLocked = row.availability === 'Locked';
    return { text: isLocked ? 'LOCKED' : row.availability, look: 'bad' };
  }
  if (row.status === 'Failed') return { text: 'NOT_PASSED_YET', look: 'wait' };
  return { text: 'NOTSTARTED', look: '' };
}

/** Pictures mostly come as host and path. What already says where it lies stays as it is. */
export function withProtocol(address: string | null | undefined, protocol: string): string {
  if (!address || /^([a-z][a-z\d+.-]*:\/\/|[./])/i.test(address)) return address ?? '';
  return protocol + address;
}

/** Whoever is in a learning path that leads through the assessment may take it. */
export const mustEnrol = ({
  IsEnrolled,
  LearningPathIDs,
}: Pick<AssessmentRow, 'IsEnrolled' | 'LearningPathIDs'>): boolean =>
  IsEnrolled === 'NO' && !LearningPathIDs;
