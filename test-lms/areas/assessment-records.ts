// Assessments and the learners' attempts at them, as other areas' calls read them, too.
import type { Call } from '../call.ts';
import { domainData, type Domain, type User } from '../domain.ts';

export interface Question {
  /** 1 single choice, 2 multiple choice, 3 typed fields, 4 matching, 5 and 6 free text. */
  questionTypeId: number;
  name: string;
  score?: number;
  options: { name: string; isAnswer?: boolean; isLeft?: boolean; [field: string]: unknown }[];
  /** Further fields of the server's record, as they go out. */
  [field: string]: unknown;
}

/** An assessment as a data file or a test gives it; what it leaves out gets a usual value. */
export interface Assessment {
  id: number;
  topicId: number | number[];
  name: string;
  type?: string;
  /** Days as "yyyy-mm-dd". */
  startDate?: string;
  expires?: string;
  /** How often it may be taken; any number when left out. */
  attempts?: number;
  /** False: not in everybody's list; a learner enrols in it from the catalogue. */
  assigned?: boolean;
  IsCertificate?: boolean;
  /** Its questions go out as they are, not enciphered. */
  isPlain?: boolean;
  config?: Record<string, unknown>;
  questions: Question[];
  [field: string]: unknown;
}

/** One learner's standing in one assessment, apart for each assignment; 0 for none. */
export interface Attempts {
  user: string;
  assessment: number;
  assignment: number;
  count: number;
  status: 'Not Started' | 'Failed' | 'Passed';
  /** The best result in percent. */
  percentage: number;
  /** The last result's marks, day and time spent. */
  score: number;
  date: string;
  totalDuration: string;
  /** What the client saved on the way. */
  activity: string;
  /** From when on the learner may know the result; none when at once. */
  releasedOn?: string;
  /** What was handed in since the last attempt began. */
  lastBody: string;
}

export const assessmentsOf = domainData<Assessment[]>('assessments', () => []);
export const attemptsOf = domainData<Attempts[]>('attempts', () => []);
export const enrolledAssessmentsOf = domainData<{ user: string; assessment: number }[]>(
  'enrolledAssessments',
  () => [],
);

export const findAssessment = (domain: Domain, id: unknown) =>
  assessmentsOf(domain).find((one) => one.id === Number(id));

export const ownAttempts = (domain: Domain, user: User, assessment: number) =>
  attemptsOf(domain).filter((one) => one.user === user.UserCode && one.assessment === assessment);

/** The learner's attempts under that assignment, begun when there are none yet. */
export function attemptsUnder(domain: Domain, user: User, assessment: number, assignment: number) {
  const known = ownAttempts(domain, user, assessment).find((one) => one.assignment === assignment);
  const fresh: Attempts = {
    user: user.UserCode,
    assessment,
    assignment,
    count: 0,
    status: 'Not Started',
    percentage: 0,
    score: 0,
    date: '',
    totalDuration: '00:00:00',
    activity: '',
    lastBody: '',
  };
  if (!known) attemptsOf(domain).push(fresh);
  // A data file may name only what matters to it.
  return known ? Object.assign(known, { ...fresh, ...known }) : fresh;
}

/** Whether a new attempt may begin, and whether a saved one can go on. */
export function lastAction({ domain, user, now }: Call, assessment: Assessment) {
  const own = ownAttempts(domain, user, assessment.id);
  const used = own.reduce((sum, one) => sum + (one.count ?? 0), 0);
  const isExpired = !!assessment.expires && assessment.expires < now.toISOString().slice(0, 10);
  const isLocked = used >= (assessment.attempts ?? Infinity);
  return {
    ObjectAvailibility: isExpired ? 'Expired' : isLocked ? 'Locked' : 'Launch',
    ObjectExtraDetails: own.some(({ activity }) => activity) ? 'Resume Available' : '',
  };
}

/** The same for lists: what the learner can open. */
export function availabilityOf(call: Call, assessment: Assessment) {
  const { ObjectAvailibility, ObjectExtraDetails } = lastAction(call, assessment);
  return ObjectAvailibility === 'Locked' && ObjectExtraDetails ? 'Launch' : ObjectAvailibility;
}

export const isReleased = ({ now }: Call, { releasedOn }: Attempts) =>
  !releasedOn || releasedOn <= now.toISOString();

/** The best of the learner's results, under one assignment or under any. */
export function standingIn(call: Call, assessment: number, assignment?: number) {
  const { domain, user } = call;
  const own = ownAttempts(domain, user, assessment).filter(
    (one) => assignment === undefined || one.assignment === assignment,
  );
  const best = own
    .filter(({ status }) => status && status !== 'Not Started')
    .filter((one) => isReleased(call, one))
    .sort(
      (one, other) =>
        Number(other.status === 'Passed') - Number(one.status === 'Passed') ||
        other.percentage - one.percentage,
    )[0];
  return {
    status: best?.status ?? 'Not Started',
    percentage: best?.percentage ?? 0,
    score: best?.score ?? 0,
    date: best?.date ?? '',
    totalDuration: best?.totalDuration ?? '00:00:00',
    count: own.reduce((sum, one) => sum + (one.count ?? 0), 0),
  };
}

/** A course is finished with the tests before and after it. */
export const hasPassedTests = (call: Call, course: Record<string, unknown>) =>
  [course['Pre_Assestment_ID'], course['Post_Assestment_ID']].every((id) => {
    const test = findAssessment(call.domain, id);
    return !test || standingIn(call, test.id).status === 'Passed';
  });

/** What a course says of the tests before and after it. */
export function testsOfCourse(call: Call, course: Record<string, unknown>) {
  const fields = (id: unknown) => {
    const assessment = findAssessment(call.domain, id);
    if (!assessment) return { id: 0, name: '', status: '', availability: '' };
    const { status } = call.visitor ? { status: '' } : standingIn(call, assessment.id);
    return {
      id: assessment.id,
      name: assessment.name,
      status: status === 'Not Started' ? '' : status,
      availability: call.visitor ? 'Launch' : availabilityOf(call, assessment),
    };
  };
  const [pre, post] = [fields(course['Pre_Assestment_ID']), fields(course['Post_Assestment_ID'])];
  return {
    Pre_Assestment_ID: pre.id,
    PreAssess_Availibility: pre.availability,
    ...(pre.id && { PreAssessmentName: pre.name, PreAssessmentstatus: pre.status }),
    Post_Assestment_ID: post.id,
    PostAssess_Availibility: post.availability,
    ...(post.id && { PostAssessmentName: post.name, PostAssessmentStatus: post.status }),
  };
}

/**
 * A learning path's step in which the assessment is taken. It stands as under the path's assignment; a pass from
 * elsewhere counts once the path `isTold` of it, and when no attempt is left.
 */
export function assessmentStep(call: Call, id: number, assignment: number, isTold: boolean) {
  const assessment = findAssessment(call.domain, id);
  if (!assessment) return undefined;
  const Availability = availabilityOf(call, assessment);
  const anywhere = standingIn(call, id);
  const takesPass = anywhere.status === 'Passed' && (isTold || Availability === 'Locked');
  const { status, percentage, date } = takesPass ? anywhere : standingIn(call, id, assignment);
  const isHandedIn = ownAttempts(call.domain, call.user, id).some(
    (one) => one.assignment === assignment && one.date,
  );
  return {
    ModuleStatus: status === 'Not Started' && isHandedIn ? 'Under Evaluation' : status,
    ModuleScore: percentage,
    CompletionDate: (status === 'Passed' && date.slice(0, 10)) || 'NA',
    Availability,
  };
}
