import { readRefusal } from './answers';
import { type CourseStanding, type Heard, isOfVisit, stillNews } from './course-standing';
import { inTurn } from './page-locks';
import { md5Hex } from './signing';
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

/** The same as it waits in this browser. */
export type KeptResults = CourseResults & { heard?: Heard };

/** That somebody is done with a film, a document or the like. */
export interface Completion {
  userCode: string;
  /** What the server gets. */
  ended: {
    AssignmentID: number;
    DomainID: number;
    CourseID: number;
    Status: 'COMPLETED';
    AccessedTime: string;
    /** The page of a document. */
    LessonLocation?: string;
  };
}

export type Waiting = KeptResults | Completion;

export const isCompletion = (one: Waiting): one is Completion => 'ended' in one;

/** Which course it is about, of which organisation. */
export const subjectOf = (one: Waiting): { domain: string; course: string } =>
  isCompletion(one)
    ? { domain: String(one.ended.DomainID), course: String(one.ended.CourseID) }
    : { domain: String(one.domainid), course: String(one.courseID) };

/** Without its id the server can not tell whose results these are. */
export const isUsable = ({ communicationid }: { communicationid?: unknown }): boolean =>
  !!Number(communicationid);

/** All that waits in this browser for the server, the oldest first: mostly one record or nothing. */
export function waitingRecords(): Waiting[] {
  try {
    return recordsIn(localStorage.getItem(SharedKeys.UserKeyValues));
  } catch {
    // Nobody can use a damaged text any more.
    store([]);
    return [];
  }
}

function recordsIn(text: string | null): Waiting[] {
  const stored = JSON.parse(text || 'null') as Waiting | Waiting[] | null;
  return stored === null ? [] : [stored].flat();
}

export const waitingResults = (): KeptResults[] =>
  waitingRecords().filter((one): one is KeptResults => !isCompletion(one));

function store(waiting: Waiting[]): void {
  const text =
    waiting.length === 0 ? '' : JSON.stringify(waiting.length > 1 ? waiting : waiting[0]);
  localStorage.setItem(SharedKeys.UserKeyValues, text);
}

const isSame = (one: Waiting, other: Waiting): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

const isOfSameVisit = (one: CourseResults, other: CourseResults): boolean =>
  one.userCode === other.userCode &&
  one.communicationid === other.communicationid &&
  one.userCourseDetailsID === other.userCourseDetailsID;

/** What no later visit takes over: the time spent, and the answers given. */
function onlyOfVisit(results: KeptResults): KeptResults | [] {
  const own = Object.entries(results.obj ?? {}).filter(([element]) => isOfVisit(element));
  // Nothing is left that could undo anything.
  return own.length > 0 ? { ...results, heard: undefined, obj: Object.fromEntries(own) } : [];
}

/**
 * Keeps a visit's results until the server has them. Those of other visits stay beside them, whole
 * unless these results go on from them (`continued`).
 */
export function keepResults(results: KeptResults, continued: KeptResults[] = []): void {
  const waiting = waitingRecords().filter((one) => isCompletion(one) || isUsable(one));
  if (!isUsable(results) && waiting.length > 0) return;

  const others = waiting.flatMap((one) => {
    if (isCompletion(one)) return one;
    if (isOfSameVisit(one, results)) return [];
    return continued.some((earlier) => isSame(one, earlier)) ? onlyOfVisit(one) : one;
  });
  store([...others, results]);
}

/** Keeps that content is done until the server has it. Of the same content the latest word counts. */
export function keepCompletion(completion: Completion): void {
  const nameOf = ({ userCode, ended }: Completion) =>
    [userCode, ended.DomainID, ended.CourseID, ended.AssignmentID].join();
  const others = waitingRecords().filter(
    (one) => !isCompletion(one) || nameOf(one) !== nameOf(completion),
  );
  try {
    store([...others, completion]);
  } catch (error) {
    // A full store must not stop the way to the server.
    console.warn(error);
  }
}

/** Takes over what waits in another browser's store, given as it stands there. What waits here stays. */
export function keepLeft(text: string | null): void {
  try {
    for (const one of recordsIn(text)) {
      if (isCompletion(one)) keepCompletion(one);
      else if (!waitingResults().some((other) => isOfSameVisit(one, other))) keepResults(one);
    }
  } catch (error) {
    // They still wait there.
    console.warn(error);
  }
}

/** Whether this very record still waits: another window may have sent or renewed it. */
export const isWaiting = (record: Waiting): boolean =>
  waitingRecords().some((one) => isSame(one, record));

/** Forgets what the server has; newer results of the same visit stay. */
export function dropResults(record: Waiting): void {
  const waiting = waitingRecords();
  const left = waiting.filter((one) => !isSame(one, record));
  if (left.length < waiting.length) store(left);
}

/** Whether the server has taken a course's results. Fails where it says neither yes nor no: that is no answer. */
export function isAccepted(answer: unknown): boolean {
  const isTaken = String(answer).toLowerCase() === 'true';
  if (!isTaken && !readRefusal(answer)) throw new Error(`Nobody can read "${String(answer)}".`);
  return isTaken;
}

/** What the server did not take. */
export interface Undelivered<T extends Waiting = Waiting> {
  results: T;
  /** It has heard of them, but does not want them. */
  isRefused: boolean;
  /** Its answer, or what went wrong on the way. */
  reason: unknown;
}

/** The way from a page to the server. */
export interface Courier {
  results(results: CourseResults): Promise<unknown>;
  completion(ended: Completion['ended']): Promise<unknown>;
  /** What the server has of the course now. */
  standing(results: KeptResults, assignment: number): Promise<CourseStanding>;
}

async function deliver(record: Waiting, courier: Courier): Promise<unknown> {
  if (isCompletion(record)) {
    await courier.completion(record.ended);
    return true;
  }
  const { heard } = record;
  const now = heard && (await courier.standing(record, heard.AssignmentID));
  // The course may still be open, and have sent something newer meanwhile.
  if (!isWaiting(record)) return true;
  return courier.results(stillNews(record, now));
}

/**
 * Sends what waits, one after the other, and forgets what the server has taken. What another window has
 * sent or renewed meanwhile is left out: it would undo the newer results.
 */
export async function sendWaiting<T extends Waiting>(
  waiting: T[],
  courier: Courier,
): Promise<Undelivered<T>[]> {
  const left: Undelivered<T>[] = [];
  for (const results of waiting) {
    await inTurn(`result ${md5Hex(JSON.stringify(results))}`, async () => {
      if (!isWaiting(results)) return;
      try {
        const answer = await deliver(results, courier);
        if (isAccepted(answer)) dropResults(results);
        else left.push({ results, isRefused: true, reason: answer });
      } catch (error) {
        left.push({ results, isRefused: false, reason: error });
      }
    });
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
