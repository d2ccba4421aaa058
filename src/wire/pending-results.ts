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

/** The results that wait in this browser for the server, the oldest first: mostly one record or none. */
export function waitingResults(): CourseResults[] {
  try {
    const stored = JSON.parse(localStorage.getItem(SharedKeys.UserKeyValues) || 'null') as
      CourseResults | CourseResults[] | null;
    return stored === null ? [] : [stored].flat();
  } catch {
    // Nobody can use a damaged text any more.
    store([]);
    return [];
  }
}

function store(waiting: CourseResults[]): void {
  const text =
    waiting.length === 0 ? '' : JSON.stringify(waiting.length > 1 ? waiting : waiting[0]);
  localStorage.setItem(SharedKeys.UserKeyValues, text);
}

const isSame = (one: CourseResults, other: CourseResults): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

const isOfSameVisit = (one: CourseResults, other: CourseResults): boolean =>
  one.userCode === other.userCode &&
  one.communicationid === other.communicationid &&
  one.userCourseDetailsID === other.userCourseDetailsID;

/** What no later visit takes over: the time spent, and the answers given. */
function onlyOfVisit(results: CourseResults): CourseResults | [] {
  const own = Object.entries(results.obj ?? {}).filter(
    ([element]) =>
      element === 'cmi.core.session_time' ||
      !/^cmi\.(core|student_data|suspend_data)\b/.test(element),
  );
  return own.length > 0 ? { ...results, obj: Object.fromEntries(own) } : [];
}

/**
 * Keeps a visit's results until the server has them. Those of other visits stay beside them, whole
 * unless these results go on from them (`continued`).
 */
export function keepResults(results: CourseResults, continued: CourseResults[] = []): void {
  const waiting = waitingResults().filter(isUsable);
  if (!isUsable(results) && waiting.length > 0) return;

  const others = waiting.flatMap((one) => {
    if (isOfSameVisit(one, results)) return [];
    return continued.some((earlier) => isSame(one, earlier)) ? onlyOfVisit(one) : one;
  });
  store([...others, results]);
}

/** Whether these very results still wait: another window may have sent or renewed them. */
export const isWaiting = (results: CourseResults): boolean =>
  waitingResults().some((one) => isSame(one, results));

/** Forgets results that the server has; newer ones of the same visit stay. */
export function dropResults(results: CourseResults): void {
  const waiting = waitingResults();
  const left = waiting.filter((one) => !isSame(one, results));
  if (left.length < waiting.length) store(left);
}

export const isAccepted = (answer: unknown): boolean => String(answer).toLowerCase() === 'true';

/** Results that the server did not take. */
export interface Undelivered {
  results: CourseResults;
  /** It has heard of them, but does not want them. */
  isRefused: boolean;
  /** Its answer, or what went wrong on the way. */
  reason: unknown;
}

/**
 * Sends results that wait, one after the other, and forgets what the server has taken. What another
 * window has sent or renewed meanwhile is left out: it would undo the newer results.
 */
export async function sendWaiting(
  waiting: CourseResults[],
  post: (results: CourseResults) => Promise<unknown>,
): Promise<Undelivered[]> {
  const left: Undelivered[] = [];
  for (const results of waiting) {
    if (!isWaiting(results)) continue;
    try {
      const answer = await post(results);
      if (isAccepted(answer)) dropResults(results);
      else left.push({ results, isRefused: true, reason: answer });
    } catch (error) {
      left.push({ results, isRefused: false, reason: error });
    }
  }
  return left;
}

/** Whether somebody must hear when the server refuses the record. */
export function carriesResult({ obj }: Pick<CourseResults, 'obj'>): boolean {
  const value = (element: string) => String(obj?.[`cmi.core.${element}`] ?? '');
  return (
    ['completed', 'passed'].includes(value('lesson_status')) ||
    value('score.raw') !== '' ||
    value('session_time') !== ''
  );
}
