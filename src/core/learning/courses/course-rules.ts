import { courseType } from '@/wire/launch-data';
import { readDay, readFlag, readScore } from '@/wire/answers';
import { isDone, standingOf, type Told } from '../standing';
import type { CourseRecord } from './course-record';

export const isCourseExpired = ({ IsCourseExpired }: Pick<CourseRecord, 'IsCourseExpired'>) =>
  readFlag(IsCourseExpired);

export const isFutureDate = (
  { courseStartDate }: Pick<CourseRecord, 'courseStartDate'>,
  now = new Date(),
): boolean => (readDay(courseStartDate) ?? now) > now;

export const isCourseDone = ({ courseStatus }: Pick<CourseRecord, 'courseStatus'>): boolean =>
  isDone(courseStatus);

/** Begun, and not done yet. */
export function isCourseBegun({ courseStatus }: Pick<CourseRecord, 'courseStatus'>): boolean {
  const standing = standingOf(courseStatus);
  return standing.isBegun && !standing.isDone;
}

export const isPreAssessmentDone = (
  course: Pick<CourseRecord, 'PreAssessmentName' | 'PreAssessmentstatus'>,
): boolean => !course.PreAssessmentName || isDone(course.PreAssessmentstatus);

export const isPostAssessmentDone = (
  course: Pick<CourseRecord, 'PostAssessmentName' | 'PostAssessmentStatus'>,
): boolean => !course.PostAssessmentName || isDone(course.PostAssessmentStatus);

export const isAllDone = (course: CourseRecord): boolean =>
  isPreAssessmentDone(course) && isCourseDone(course) && isPostAssessmentDone(course);

/** The text of a course's status: a translation key, or the server's own word. */
export const showStatus = (status: unknown): string => standingOf(status).text;

/** How the learner stands with a course, in a word or two. */
export function standingOfCourse(course: CourseRecord): Told {
  const standing = standingOf(course.courseStatus);
  if (standing.isDone) {
    const hasScore = Number(course.Score) > 0;
    const value = readScore(course.Score);
    return hasScore ? { ...standing, text: 'COMPLETED_WITH_SCORE', value } : standing;
  }
  if (isCourseExpired(course)) return standingOf('Expired');
  const start = readDay(course.courseStartDate);
  return isFutureDate(course) ? { text: 'STARTS_ON', look: 'wait', day: start } : standing;
}

/** "Interactive Course" for a SCORM course, else the type in its normalised form. */
export const getCourseType = (type: string | null | undefined): string =>
  courseType(type) === 'SCORMCOURSE' ? 'Interactive Course' : courseType(type);

/** Whole minutes of "hh:mm:ss"; a minute that has begun counts. */
export function minutesOf(time: string | null | undefined): number {
  const [hours = 0, minutes = 0, seconds = 0] = (time ?? '').split(':').map(Number);
  return Math.ceil(hours * 60 + minutes + seconds / 60) || 0;
}

/** The course that the learner was last at and has not finished. */
export function courseToCarryOn(courses: readonly CourseRecord[]): CourseRecord | null {
  let last: CourseRecord | null = null;
  let lastTime = -1;
  for (const course of courses) {
    if (!isCourseBegun(course) || isCourseExpired(course)) continue;
    const time = readDay(course.lastAccessedDate)?.getTime() ?? 0;
    if (time > lastTime) [last, lastTime] = [course, time];
  }
  return last;
}
