import { isCourseExpired, statusWord } from '@/core/learning/courses/course-rules';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import {
  compare,
  type ListRules,
  sortByName,
  StoredChoices,
} from '@/pages/shared/lists/lists.module';

const statuses = { notAttempt: 'NOTSTARTED', failed: 'In Progress', passed: 'Completed' };

/** How topics pages and course lists narrow and sort courses. */
export const courseFilters: ListRules<CourseRecord> = {
  status: {
    name: 'status',
    text: 'STATUS',
    // The server's own letters vary.
    valueOf: ({ courseStatus }) => {
      const status = statusWord(courseStatus);
      return Object.values(statuses).find((one) => statusWord(one) === status) ?? '';
    },
    options: [
      { value: statuses.notAttempt, text: 'NOTSTARTED' },
      { value: statuses.failed, text: 'INPROGRESS' },
      { value: statuses.passed, text: 'COMPLETED' },
    ],
  },
  filters: [
    {
      name: 'level',
      text: 'LEVEL',
      valueOf: ({ courseLevel }) => courseLevel,
      options: [
        { value: 'Beginner', text: 'BEGINNER' },
        { value: 'Intermediate', text: 'INTERMEDIATE' },
        { value: 'Advanced', text: 'ADVANCED' },
      ],
      usual: ['Beginner', 'Intermediate', 'Advanced'],
    },
    {
      name: 'availability',
      text: 'AVAILABILITY',
      valueOf: (course) => (isCourseExpired(course) ? 'expired' : 'available'),
      options: [
        { value: 'available', text: 'AVAILABLE' },
        { value: 'expired', text: 'EXPIRED' },
      ],
      usual: ['available', 'expired'],
    },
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
export const storedCourseChoices = () => new StoredChoices('elearn_save_filter_obj', statuses);
