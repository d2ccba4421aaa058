import { courseType } from '@/wire/launch-data';
import type { CourseRecord } from './course-record';

type Dated = Pick<CourseRecord, 'courseStartDate'>;

export const isCourseExpired = (course: Pick<CourseRecord, 'IsCourseExpired'>): boolean =>
  course.IsCourseExpired?.toLowerCase() === 'yes';

export const chkCourseStartDate = (date: unknown): boolean => date !== null && date !== undefined;

/** "dd/mm/yyyy" at local midnight; null for any other text. */
export function dayOf(text: string | null | undefined): Date | null {
  const [, day, month, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})/.exec(text ?? '') ?? [];
  return day ? new Date(Number(year), Number(month) - 1, Number(day)) : null;
}

export const isFutureDate = (course: Dated, now = new Date()): boolean =>
  (dayOf(course.courseStartDate) ?? now) > now;

/** The same for "In Progress" and the "InProgress" that a phone stores. */
export const statusWord = (status: string | null | undefined): string =>
  (status ?? '').replace(/\s/g, '').toLowerCase();

const isPassed = (status: string | null | undefined): boolean =>
  ['passed', 'completed'].includes(statusWord(status));

export const isCourseDone = (course: Pick<CourseRecord, 'courseStatus'>): boolean =>
  isPassed(course.courseStatus);

export const isCourseBegun = (course: Pick<CourseRecord, 'courseStatus'>): boolean =>
  statusWord(course.courseStatus) === 'inprogress';

export const isPreAssessmentDone = (
  course: Pick<CourseRecord, 'PreAssessmentName' | 'PreAssessmentstatus'>,
): boolean => !course.PreAssessmentName || isPassed(course.PreAssessmentstatus);

export const isPostAssessmentDone = (
  course: Pick<CourseRecord, 'PostAssessmentName' | 'PostAssessmentStatus'>,
): boolean => !course.PostAssessmentName || isPassed(course.PostAssessmentStatus);

export const isAllDone = (course: CourseRecord): boolean =>
  isPreAssessmentDone(course) && isCourseDone(course) && isPostAssessmentDone(course);

/** The translation key of a course's status; empty for one that is none of the three. */
export function showStatus(status: string | null | undefined): string {
  const keys: Record<string, string> = {
    notstarted: 'NOTSTARTED',
    inprogress: 'INPROGRESS',
    completed: 'COMPLETED',
  };
  return keys[statusWord(status)] ?? '';
}

/** "Interactive Course" for a SCORM course, else the type in its normalised form. */
export const getCourseType = (type: string | null | undefined): string =>
  courseType(type) === 'SCORMCOURSE' ? 'Interactive Course' : courseType(type);

/** Whole minutes of "hh:mm:ss"; a minute that has begun counts. */
export function minutesOf(time: string | null | undefined): number {
  const [hours = 0, minutes = 0, seconds = 0] = (time ?? '').split(':').map(Number);
  return Math.ceil(hours * 60 + minutes + seconds / 60) || 0;
}

/** The moment of a date text such as "31/01/2027 09:05 PM", to compare; 0 for none. */
function momentOf(text: string | null | undefined): number {
  const day = dayOf(text);
  if (!day) return 0;
  const [, hours = '0', minutes = '0', half = ''] =
    /\s(\d{1,2}):(\d{2})\s*([AP]M)?/i.exec(text ?? '') ?? [];
  const hour = half ? (Number(hours) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hours);
  return day.setHours(hour, Number(minutes));
}

/** The course that the learner was last at and has not finished. */
export function courseToCarryOn(courses: readonly CourseRecord[]): CourseRecord | null {
  let last: CourseRecord | null = null;
  for (const course of courses) {
    if (!isCourseBegun(course) || isCourseExpired(course)) continue;
    if (!last || momentOf(course.lastAccessedDate) > momentOf(last.lastAccessedDate)) last = course;
  }
  return last;
}
