import type { CourseData, CourseRecord } from '@/core/learning/courses/course-record';

const addresses = [
  'assessmentDownloadURL',
  'downloadURL',
  'pre_assessmentLaunchURL',
  'post_assessmentLaunchURL',
] as const;

/** What the server or the phone lists, ready for the pages: its addresses have the organisation's scheme. */
export function readyRows(
  reply: Partial<CourseData> | null | undefined,
  protocol: string,
): CourseData {
  const { topics, courses } = { topics: reply?.topics ?? [], courses: reply?.courses ?? [] };
  for (const course of courses) addScheme(course, protocol);
  return { topics, courses };
}

function addScheme(course: CourseRecord, protocol: string): void {
  for (const name of addresses) {
    const address = course[name];
    if (address && !/^http/i.test(address)) course[name] = protocol + address;
  }
}
