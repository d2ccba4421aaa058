/*
 * Tells the shared topic rules where a course keeps its status, level and creation date, and how
 * to recognise an expired one.
 */
import { isCourseExpired } from '@/core/learning/courses/course-rules';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import {
  availabilityFilter,
  levelFilter,
  statusFilter,
  topicRules,
} from '@/pages/shared/lists/lists.module';

export const courseFilters = topicRules<CourseRecord>(
  statusFilter('course', ({ courseStatus }) => courseStatus),
  [levelFilter(({ courseLevel }) => courseLevel), availabilityFilter(isCourseExpired)],
  ({ courseCreateDate }) => courseCreateDate,
);
