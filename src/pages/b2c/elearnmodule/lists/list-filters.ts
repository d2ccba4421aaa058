import { isCourseExpired } from '@/core/learning/courses/course-rules';
import type { CourseRecord } from '@/core/learning/courses/course-record';

export type SortKey = 'ALHABETIC' | 'LATESTADDEDCOURSE';

/** What the learner has chosen to see. It is stored under these names. */
export interface ListFilterState {
  /** The course status to show, or empty: one for each of the three boxes. */
  notAttempt: string;
  failed: string;
  passed: string;
  beginner_level_filter: boolean;
  intermediate_level_filter: boolean;
  advanced_level_filter: boolean;
  availability_filter: boolean;
  expired_filter: boolean;
  sortby_filter: SortKey;
  isNotStarted?: boolean;
  /** The box for courses in progress. */
  isfailed?: boolean;
  isCompleted?: boolean;
}

export const noFilters: ListFilterState = {
  notAttempt: '',
  failed: '',
  passed: '',
  beginner_level_filter: true,
  intermediate_level_filter: true,
  advanced_level_filter: true,
  availability_filter: true,
  expired_filter: true,
  sortby_filter: 'ALHABETIC',
  isNotStarted: false,
  isfailed: false,
  isCompleted: false,
};

/** Levels and availability: what the three counts are made of. */
export function filterCourses(
  courses: readonly CourseRecord[],
  filters: ListFilterState,
): CourseRecord[] {
  const levels = new Set<string>();
  if (filters.beginner_level_filter) levels.add('Beginner');
  if (filters.intermediate_level_filter) levels.add('Intermediate');
  if (filters.advanced_level_filter) levels.add('Advanced');
  const { availability_filter, expired_filter } = filters;
  const anyLevel = levels.size === 0;
  const anyDate = availability_filter === expired_filter;
  return courses.filter(
    (course) =>
      (anyLevel || levels.has(course.courseLevel)) &&
      (anyDate || isCourseExpired(course) === expired_filter),
  );
}

export function filterByStatus(courses: CourseRecord[], filters: ListFilterState): CourseRecord[] {
  const wanted = [filters.notAttempt, filters.failed, filters.passed].filter(Boolean);
  return wanted.length === 0
    ? courses
    : courses.filter(({ courseStatus }) => wanted.includes(courseStatus));
}

export interface StatusCounts {
  notStartedCount: number;
  /** Courses in progress. */
  failedCount: number;
  completedCount: number;
}

export function countByStatus(courses: readonly CourseRecord[]): StatusCounts {
  const counts = { notStartedCount: 0, failedCount: 0, completedCount: 0 };
  for (const { courseStatus } of courses) {
    const status = courseStatus?.toLowerCase();
    if (status === 'notstarted') counts.notStartedCount++;
    else if (status === 'in progress') counts.failedCount++;
    else if (status === 'completed') counts.completedCount++;
  }
  return counts;
}

/** By character code, without regard to case. Equal texts keep their order. */
export function sortByName<T>(rows: T[], name: (row: T) => string | null | undefined): T[] {
  return rows
    .map((row) => ({ row, key: (name(row) ?? '').toLowerCase() }))
    .sort((one, other) => compare(one.key, other.key))
    .map(({ row }) => row);
}

export const compare = (one: string, other: string): number =>
  one < other ? -1 : one > other ? 1 : 0;
