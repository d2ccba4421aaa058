import { isSame, type CourseRecord, type Id } from '@/core/learning/courses/course-record';
import {
  compare,
  countByStatus,
  filterByStatus,
  filterCourses,
  sortByName,
  type ListFilterState,
  type SortKey,
  type StatusCounts,
} from '../lists/list-filters';

export interface CourseList extends StatusCounts {
  /** All of the topic, whatever the filters say. */
  all: CourseRecord[];
  shown: CourseRecord[];
}

/** The courses of one topic as its page shows them. The catalogue knows no status. */
export function courseList(
  courses: readonly CourseRecord[],
  topicId: Id,
  filters: ListFilterState,
  isCatalogue: boolean,
): CourseList {
  const all = courses.filter((course) => isSame(course.topicId, topicId));
  const left = filterCourses(all, filters);
  const shown = isCatalogue ? left : filterByStatus(left, filters);
  return { ...countByStatus(left), all, shown: sortCourses(shown, filters.sortby_filter) };
}

function sortCourses(courses: CourseRecord[], key: SortKey): CourseRecord[] {
  if (key === 'ALHABETIC') return sortByName(courses, ({ name }) => name);
  return [...courses].sort((one, other) =>
    compare(other.courseCreateDate ?? '', one.courseCreateDate ?? ''),
  );
}
