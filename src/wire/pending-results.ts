import { SharedKeys } from './storage-keys';

/** What a launch page stores of one visit to a course; the server wants it back unchanged. */
export interface CourseResults {
  domainid: string;
  userCode: string;
  courseID: string;
  /** One for each learner and course. */
  communicationid?: string | number;
  /** One for each visit. */
  userCourseDetailsID?: string | number;
  score: unknown;
  assessmentAttempts: number;
  oldCourseStatus: string;
  /** SCORM element to value. */
  obj?: Record<string, unknown> | null;
  interactionid: '';
}

/** Without its id the server can not tell whose results these are. */
export const isUsable = ({ communicationid }: { communicationid?: unknown }): boolean =>
  !!Number(communicationid);

/**
 * The results that wait in this browser for the server, the oldest first: mostly one record or
 * none. Fails on a text that is no such record.
 */
export function waitingResults(): CourseResults[] {
  const stored = JSON.parse(localStorage.getItem(SharedKeys.UserKeyValues) || 'null') as
    CourseResults | CourseResults[] | null;
  return stored === null ? [] : [stored].flat();
}

function store(waiting: CourseResults[]): void {
  const text =
    waiting.length === 0 ? '' : JSON.stringify(waiting.length > 1 ? waiting : waiting[0]);
  localStorage.setItem(SharedKeys.UserKeyValues, text);
}

const sessionTime = 'cmi.core.session_time';

/**
 * Keeps a visit's results until the server has them. Those of other visits stay beside them; of an
 * earlier visit to the same course only its time still counts.
 */
export function keepResults(results: CourseResults): void {
  let waiting: CourseResults[] = [];
  try {
    waiting = waitingResults().filter(isUsable);
  } catch {
    // Nobody can use a damaged text any more.
  }
  if (!isUsable(results) && waiting.length > 0) return;

  const others = waiting.flatMap((one) => {
    if (one.userCode !== results.userCode || one.communicationid !== results.communicationid) {
      return one;
    }
    const time = one.obj?.[sessionTime];
    return time && one.userCourseDetailsID !== results.userCourseDetailsID
      ? { ...one, obj: { [sessionTime]: time } }
      : [];
  });
  store([...others, results]);
}

/** Forgets results that the server has; newer ones of the same visit stay. */
export function dropResults(results: CourseResults): void {
  const text = JSON.stringify(results);
  const waiting = waitingResults();
  const left = waiting.filter((one) => JSON.stringify(one) !== text);
  if (left.length < waiting.length) store(left);
}

export const isAccepted = (answer: unknown): boolean => String(answer).toLowerCase() === 'true';

/** Whether somebody must hear when the server refuses the record. */
export function carriesResult({ obj }: Pick<CourseResults, 'obj'>): boolean {
  const value = (element: string) => String(obj?.[`cmi.core.${element}`] ?? '');
  return (
    ['completed', 'passed'].includes(value('lesson_status')) ||
    value('score.raw') !== '' ||
    value('session_time') !== ''
  );
}
