import type { CourseRecord } from '@/core/learning/courses/course-record';
import {
  isAllDone,
  isCourseDone,
  isCourseExpired,
  isPostAssessmentDone,
  isPreAssessmentDone,
} from '@/core/learning/courses/course-rules';

export interface Station {
  text: 'PREASSESSMENT' | 'COURSE' | 'POSTASSESSMENT' | 'CERTIFICATE';
  /** The assessment's own name. */
  name?: string;
  standing: 'done' | 'next' | 'later';
}

/** What a course consists of, from its first test to the certificate, and what to do next. */
export function wayThrough(course: CourseRecord): Station[] {
  const stations: (Omit<Station, 'standing'> & { isDone: boolean; isThere?: boolean })[] = [
    {
      text: 'PREASSESSMENT',
      name: course.PreAssessmentName ?? '',
      isThere: !!course.PreAssessmentName,
      isDone: isPreAssessmentDone(course),
    },
    { text: 'COURSE', isThere: true, isDone: isCourseDone(course) },
    {
      text: 'POSTASSESSMENT',
      name: course.PostAssessmentName ?? '',
      isThere: !!course.PostAssessmentName,
      isDone: isPostAssessmentDone(course),
    },
    { text: 'CERTIFICATE', isThere: hasCertificate(course), isDone: isAllDone(course) },
  ];
  const there = stations.filter(({ isThere }) => isThere);
  const next = isCourseExpired(course) ? null : there.find(({ isDone }) => !isDone);
  return there.map((station) => ({
    text: station.text,
    name: station.name,
    standing: station.isDone ? 'done' : station === next ? 'next' : 'later',
  }));
}

const hasCertificate = (course: CourseRecord): boolean =>
  course.IsCertificate?.toLowerCase() === 'yes';
