import type { CourseData, CourseRecord } from '@/core/learning/courses/course-record';
import { withProtocol } from '@/core/navigation/web-address';
import { readTopics } from '@/pages/shared/lists/lists.module';
import { rowsOf } from '@/wire/answers';

const addresses = [
  'assessmentDownloadURL',
  'downloadURL',
  'pre_assessmentLaunchURL',
  'post_assessmentLaunchURL',
] as const;

/** What the server or the phone lists, ready for the pages: its addresses have the organisation's scheme. */
export function readyRows(reply: Partial<CourseData> | null, protocol: string): CourseData {
  const courses = rowsOf<CourseRecord>(reply?.courses);
  for (const course of courses) {
    for (const name of addresses) course[name] &&= withProtocol(course[name], protocol);
  }
  return { topics: readTopics(reply?.topics ?? []), courses };
}
