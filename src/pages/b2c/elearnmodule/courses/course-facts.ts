import type { CourseRecord } from '../course-record';
import { courseType } from '../course-rules';

/** "Interactive Course" for a SCORM course, else the type in its normalised form. */
export const getCourseType = (type: string | null | undefined): string =>
  courseType(type) === 'SCORMCOURSE' ? 'Interactive Course' : courseType(type);

/** What there is to say about a course in one line: translation keys, and the planned minutes. */
export function courseFacts(course: CourseRecord): {
  type: string;
  minutes: number;
  level: string;
} {
  return {
    type: getCourseType(course.type),
    minutes: Number(course.Course_Time) || 0,
    level: (course.courseLevel ?? '').toUpperCase(),
  };
}
