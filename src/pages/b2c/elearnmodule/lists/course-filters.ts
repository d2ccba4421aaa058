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
  StoredChoices,
} from '@/pages/shared/lists/lists.module';

/** How topics pages and course lists narrow and sort courses. */
export const courseFilters: ListRules<CourseRecord> = {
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

/** The catalogue counts statuses, but knows nobody's: a list of it shows all. */
export const catalogueFilters: ListRules<CourseRecord> = { ...courseFilters, onlyCounts: true };

/** Call it where `inject` works. */
export const storedCourseChoices = () => new StoredChoices('elearn_save_filter_obj');
