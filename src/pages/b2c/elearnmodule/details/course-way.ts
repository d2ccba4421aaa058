import type { CourseRecord, Id } from '@/core/learning/courses/course-record';
import {
  isAllDone,
  isCourseDone,
  isCourseExpired,
  isPostAssessmentDone,
  isPreAssessmentDone,
} from '@/core/learning/courses/course-rules';
import { standingOf } from '@/core/learning/standing';
import { readWord } from '@/wire/answers';

export interface Station {
  text: 'PREASSESSMENT' | 'COURSE' | 'POSTASSESSMENT' | 'CERTIFICATE';
  /** The assessment's own name. */
  name?: string;
  /** The assessment that can be taken now, or why it can't: a translation key. */
  assessmentId?: Id;
  whyNot?: string;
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
      ...openTest(course.Pre_Assestment_ID, course.PreAssess_Availibility),
      isTaken: !!course.PreAssessmentstatus,
      isThere: !!course.PreAssessmentName,
      isDone: isPreAssessmentDone(course),
    },
    { text: 'COURSE', isThere: true, isDone: isCourseDone(course) },
    {
      text: 'POSTASSESSMENT',
      name: course.PostAssessmentName ?? '',
      ...openTest(course.Post_Assestment_ID, course.PostAssess_Availibility),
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
      // What comes later may well be closed until then.
      whyNot: !isDone && (isNext || isCourseDone(course)) ? station.whyNot : undefined,
      isTaken,
      standing: isDone ? 'done' : isNext ? 'next' : 'later',
    };
  });
}

function openTest(
  id: Id | null | undefined,
  availability: unknown,
): Pick<Station, 'assessmentId' | 'whyNot'> {
  if (!Number(id)) return {};
  const word = readWord(availability) || 'launch';
  if (word === 'launch') return { assessmentId: id! };
  const reasons: Record<string, string> = {
    locked: 'ASSESSMENT_LOCKED',
    expired: 'TEST_ENDED_NOTE',
  };
  return { whyNot: reasons[word] ?? standingOf(word).text };
}

/** A course that doesn't say so has one: the server makes it when it is asked for. */
const hasCertificate = ({ IsCertificate }: CourseRecord): boolean =>
  !/^(no|false|0)$/i.test(String(IsCertificate));
