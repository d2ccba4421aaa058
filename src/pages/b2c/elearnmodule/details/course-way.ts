import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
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
  /** The assessment that can be taken now. */
  assessmentId?: Id;
  /** It has a result already. */
  isTaken?: boolean;
  standing: 'done' | 'next' | 'later';
}

/** What a course consists of, from its first test to the certificate, and what to do next. */
export function wayThrough(course: CourseRecord): Station[] {
  const stations: (Omit<Station, 'standing'> & { isDone: boolean; isThere: boolean })[] = [
    {
      text: 'PREASSESSMENT',
      name: course.PreAssessmentName ?? '',
      assessmentId: openTest(course.Pre_Assestment_ID, course.PreAssess_Availibility),
      isTaken: !!course.PreAssessmentstatus,
      isThere: !!course.PreAssessmentName,
      isDone: isPreAssessmentDone(course),
    },
    { text: 'COURSE', isThere: true, isDone: isCourseDone(course) },
    {
      text: 'POSTASSESSMENT',
      name: course.PostAssessmentName ?? '',
      assessmentId: openTest(course.Post_Assestment_ID, course.PostAssess_Availibility),
      isTaken: !!course.PostAssessmentStatus,
      isThere: !!course.PostAssessmentName,
      isDone: isPostAssessmentDone(course),
    },
    { text: 'CERTIFICATE', isThere: hasCertificate(course), isDone: isAllDone(course) },
  ];
  const there = stations.filter(({ isThere }) => isThere);
  // The course doesn't wait for a first test that can't be taken.
  const next = there.find(
    ({ text, assessmentId, isDone }) => !isDone && !(text === 'PREASSESSMENT' && !assessmentId),
  );
  return there.map((station) => {
    const { text, name, assessmentId, isTaken, isDone } = station;
    const isNext = station === next && !isCourseExpired(course);
    return {
      text,
      name,
      assessmentId,
      isTaken,
      standing: isDone ? 'done' : isNext ? 'next' : 'later',
    };
  });
}

const openTest = (id: Id | null | undefined, availability: string | null | undefined) =>
  Number(id) && (availability || 'Launch') === 'Launch' ? id! : undefined;

/** A course that doesn't say so has one: the server makes it when it is asked for. */
const hasCertificate = ({ IsCertificate }: CourseRecord): boolean =>
  !/^(no|false|0)$/i.test(String(IsCertificate));
