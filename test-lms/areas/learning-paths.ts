import { type Call, type Calls } from '../call.ts';
import { dayText } from '../dates.ts';
import { domainData, type Domain, type User } from '../domain.ts';
import { coursesOf, enrolledPathsOf, runsOf } from './courses.ts';

interface Step {
  /** "ELEARNING", "ASSESSMENT" or "TMS". */
  LP_STEP: string;
  LP_COURSEID: number;
  CONDITION?: string;
  /** What the learner has done in a step that is no course. */
  details?: Record<string, unknown>[];
}

interface LearningPath {
  REF_LP_ID: number;
  LearningPath_Name: string;
  ExpiryDate: string;
  /** False: only for those who enrol. */
  assigned?: boolean;
  steps: Step[];
}

const pathsOf = domainData<LearningPath[]>('learningPaths', () => []);

function detailsOf(domain: Domain, user: User, step: Step) {
  if (step.LP_STEP !== 'ELEARNING') return step.details ?? [];
  const course = coursesOf(domain).find(({ id }) => id === step.LP_COURSEID);
  const run = runsOf(domain).find(
    (one) => one.user === user.UserCode && one.course === step.LP_COURSEID,
  );
  return [
    {
      CourseID: step.LP_COURSEID,
      Course_Name: course?.name ?? '',
      Course_Status: run?.courseStatus ?? course?.courseStatus ?? 'NOTSTARTED',
      FeedBack: '',
      CourseCompletion_Date: dayText(run?.completed ?? ''),
      Description: course?.['description'] ?? '',
      Course_Keyword: '',
    },
  ];
}

const isDone = (details: Record<string, unknown>[]) =>
  /^(completed|passed|1)$/i.test(
    String(
      details[0]?.['Course_Status'] ??
        details[0]?.['Assessment_Status'] ??
        details[0]?.['Attended'],
    ),
  );

function percentage({ domain, user }: Call, { steps }: LearningPath) {
  const done = steps.filter((step) => isDone(detailsOf(domain, user, step)));
  return steps.length === 0 ? 0 : Math.round((done.length / steps.length) * 100);
}

export const learningPaths: Calls = {
  'GET v1/LearningPath/Assigned': (call) => {
    const { domain, user } = call;
    const chosen = enrolledPathsOf(domain).filter((one) => one.user === user.UserCode);
    return pathsOf(domain)
      .filter(
        ({ assigned, REF_LP_ID }) =>
          assigned !== false || chosen.some(({ path }) => path === REF_LP_ID),
      )
      .map((path) => ({
        REF_LP_ID: path.REF_LP_ID,
        LearningPath_Name: path.LearningPath_Name,
        ExpiryDate: dayText(path.ExpiryDate),
        percentage: percentage(call, path),
      }));
  },
  'GET v1/LearningPath/:id(\\d+)': ({ domain, user, number }) => {
    const path = pathsOf(domain).find(({ REF_LP_ID }) => REF_LP_ID === number('LearningPath_ID'));
    return (path?.steps ?? []).map((step, index) => {
      const course = coursesOf(domain).find(({ id }) => id === step.LP_COURSEID);
      return {
        LP_CATEGORYID: [course?.topicId ?? 0].flat()[0],
        LP_BATCHID: 0,
        CONDITION: 'COMPLETED',
        ...step,
        details: undefined,
        LP_STEP_NO: index + 1,
        StepDetails: JSON.stringify(detailsOf(domain, user, step)),
      };
    });
  },
  // Progress is worked out from the steps each time; a ping of the client's changes nothing.
  'POST v1/LearningPath/Status': () => 'Success',
};
