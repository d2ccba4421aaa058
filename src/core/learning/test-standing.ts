import { readScore, readWord } from '@/wire/answers';
import { standingOf, type Told } from './standing';

/** What lists tell of a test and the learner; the shorter ones leave some of it out. */
export interface TestRow {
  /** "Not Started", "Failed" or "Passed". */
  status: string;
  /** "Launch" when it can be started; "Locked", "Expired" or another word when not. */
  availability?: string;
  /** The best result so far. */
  percentage?: number | string;
  assessementAttempts?: number | string | null;
}

/** One that says nothing can be tried: the server refuses what it must. */
export const isOpen = ({ availability }: Pick<TestRow, 'availability'>): boolean =>
  ['', 'launch'].includes(readWord(availability));

/** The learner has been at it, and there is no result: nobody has read their answers, or may say. */
export const awaitsResult = (row: Pick<TestRow, 'assessementAttempts' | 'status'>): boolean =>
  Number(row.assessementAttempts) > 0 && !standingOf(row.status).isBegun;

/** As the server has it, but for those who wait for their result. */
export const statusOf = (row: TestRow): string =>
  awaitsResult(row) ? 'Under evaluation' : row.status;

/** How the learner stands, in a word or two. */
export function standingOfTest(row: TestRow): Told {
  const standing = standingOf(statusOf(row));
  const value = readScore(row.percentage);
  if (standing.isDone) return value ? { ...standing, text: 'PASSED_WITH', value } : standing;
  return isOpen(row) || awaitsResult(row) ? standing : standingOf(row.availability);
}
