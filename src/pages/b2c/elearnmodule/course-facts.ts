import type { CourseRecord } from '@/core/learning/courses/course-record';
import { getCourseType } from '@/core/learning/courses/course-rules';
import { type Fact, levelText } from '@/pages/shared/lists/lists.module';

/** What kind of course it is, how long it takes and for whom. */
export const courseFacts = ({ type, Course_Time: count, courseLevel }: CourseRecord): Fact[] =>
  [
    { text: getCourseType(type) },
    { text: count ? 'MINUTES' : '', count },
    { text: levelText(courseLevel) },
  ].filter(({ text }) => text);
