import type { CourseRecord } from '@/core/learning/courses/course-record';
import { isFile, isMedia } from '@/core/learning/launch/launch-rules';
import { linkAddress } from '@/core/navigation/web-address';
import { courseType, isInteractive, startAddress, youTubeAddress } from '@/wire/launch-data';

/** The address of a course's content; `absolute` completes a path of the organisation's site. */
export function contentAddress(course: CourseRecord, absolute: (path: string) => string): string {
  const type = courseType(course.type);
  const file = course.downloadURL ?? '';
  if (isFile(type)) return file;
  if (type === 'YOUTUBECOURSE') return youTubeAddress(file);
  if (type === 'DIRECTLINKEDCOURSE') return linkAddress(course.launchURL ?? '');
  if (isInteractive(type) && course.launchURL) {
    return startAddress(type, absolute(course.launchURL), course.courseStartFile);
  }
  return '';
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
  if (!isMedia(type)) return null;
  if (isPhone) return 'Completed';
  return isDone ? null : 'InProgress';
}
