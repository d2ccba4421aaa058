import type { CourseRecord } from '@/core/learning/courses/course-record';
import type { LocalCourse } from '@/offline/store/records';

/** Rows of the phone's own list say whose they are; the server's don't. */
export const isStored = (course: CourseRecord): course is LocalCourse => 'IsDownloaded' in course;

/** Whether the course opens without a network. */
export const isOnPhone = (course: CourseRecord): boolean =>
  isStored(course) && !!course.newUpdatedPath;
