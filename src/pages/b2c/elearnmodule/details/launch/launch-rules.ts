import { courseType, isInteractive, youTubeAddress } from '@/wire/launch-data';
import { secTOhhmmss } from '@/wire/times';
import type { CourseRecord } from '@/core/learning/courses/course-record';

const files = ['AUDIOCOURSE', 'VIDEOCOURSE', 'SINGLEFILECOURSE'];

/** The address of a course's content; `absolute` completes a path of the organisation's site. */
export function contentAddress(
  course: CourseRecord,
  protocol: string,
  absolute: (path: string) => string,
): string {
  const type = courseType(course.type);
  const file = course.downloadURL ?? '';
  if (files.includes(type)) return /^http/i.test(file) ? file : protocol + file;
  if (type === 'YOUTUBECOURSE') return youTubeAddress(file);
  if (isInteractive(type)) return `${absolute(course.launchURL ?? '')}/${course.courseStartFile}`;
  return '';
}

export type Opening = 'link' | 'document viewer' | 'pdf' | 'launch page';

/** How a course opens. An address counts by its path and query: a host may be called anything. */
export function openingOf(type: string, address: string): Opening {
  if (type === 'DIRECTLINKEDCOURSE') return 'link';
  if (isInteractive(type)) return 'launch page';
  const path = address.toLowerCase().replace(/^https?:\/\/[^/?#]*/, '');
  if (/\.(doc|xls|ppt)/.test(path)) return 'document viewer';
  return path.includes('.pdf') ? 'pdf' : 'launch page';
}

/** What the course list learns from a launch, where no player reports it. */
export function markAtLaunch(
  type: string,
  isDone: boolean,
  isPhone: boolean,
): 'Completed' | 'InProgress' | null {
  if (['SINGLEFILECOURSE', 'YOUTUBECOURSE', 'DIRECTLINKEDCOURSE'].includes(type)) {
    return 'Completed';
  }
  if (!['AUDIOCOURSE', 'VIDEOCOURSE'].includes(type)) return null;
  if (isPhone) return 'Completed';
  return isDone ? null : 'InProgress';
}

export const msToHMS = (milliseconds: number): string => secTOhhmmss(milliseconds / 1000);

export const plannedTime = (course: Pick<CourseRecord, 'Course_Time'>): string =>
  msToHMS((Number(course.Course_Time) || 0) * 60_000);

/** The features of the course window. */
export function windowFeatures(
  course: Pick<CourseRecord, 'Course_Width' | 'Course_Height'>,
  screen: { width: number; height: number },
): string {
  const width = course.Course_Width ? `${course.Course_Width}px` : screen.width;
  const height = course.Course_Height ? `${course.Course_Height}px` : screen.height - 100;
  return (
    'toolbar=no, location=no, directories=no, status=no, menubar=no,navigationbar=no, ' +
    `scrollbars=Yes, resizable=Yes, copyhistory=no, width=${width}, height=${height}, top=0, left=0`
  );
}
