import { isCourseExpired } from '@/core/learning/courses/course-rules';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import {
  allChosen,
  availabilityFilter,
  compare,
  levelFilter,
  type ListRules,
  sortByName,
  statusFilter,
} from '@/pages/shared/lists/lists.module';

/** How topics pages and course lists narrow and sort courses. */
export const courseFilters: ListRules<CourseRecord> = {
  idOf: ({ id }) => id,
  status: statusFilter('course', ({ courseStatus }) => courseStatus),
  filters: [
    allChosen(levelFilter(({ courseLevel }) => courseLevel)),
    allChosen(availabilityFilter(isCourseExpired)),
  ],
  orders: [
    {
      name: 'ALHABETIC',
      text: 'ALPHABETIC',
      sort: (courses) => sortByName(courses, ({ name }) => name),
    },
    {
      name: 'LATESTADDEDCOURSE',
      text: 'LATESTADDEDCOURSE',
      sort: (courses) =>
        courses.sort((one, other) =>
          compare(other.courseCreateDate ?? '', one.courseCreateDate ?? ''),
        ),
    },
  ],
};
