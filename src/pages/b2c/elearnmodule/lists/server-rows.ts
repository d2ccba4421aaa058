import { chkCourseStartDate } from '@/core/learning/courses/course-rules';
import type { CourseData, CourseRecord } from '@/core/learning/courses/course-record';

const addresses = [
  'assessmentDownloadURL',
  'downloadURL',
  'pre_assessmentLaunchURL',
  'post_assessmentLaunchURL',
] as const;

/**
 * What the server listed, ready for the pages: courses that have a start date, and their addresses
 * with the organisation's scheme. Rows that have been through here stay as they are.
 */
export function readyRows(
  reply: Partial<CourseData> | null | undefined,
  protocol: string,
): CourseData {
  const courses = (reply?.courses ?? []).filter(({ courseStartDate }) =>
    chkCourseStartDate(courseStartDate),
  );
  return withSchemes({ topics: reply?.topics ?? [], courses }, protocol);
}

/** What a phone holds, ready for the pages. */
export function withSchemes(data: CourseData, protocol: string): CourseData {
  for (const course of data.courses) addScheme(course, protocol);
  return data;
}

function addScheme(course: CourseRecord, protocol: string): void {
  for (const name of addresses) {
    const address = course[name];
    if (address && !/^http/i.test(address)) course[name] = protocol + address;
  }
}
