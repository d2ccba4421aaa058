import { md5Hex } from './signing';
import type { CourseResults } from './pending-results';
import { isDone } from './statuses';

/** Where the next visit to a course goes on, as the server tells it. */
export interface CourseStanding {
  lesson_location?: unknown;
  suspend_data?: unknown;
  raw?: unknown;
  assessmentAttempts?: unknown;
}

/**
 * What the server may have of a course, as far as a visit knows: what it told when it was last heard,
 * and what has been sent since. Kept beside the visit's results, and never sent with them.
 */
export interface Heard {
  AssignmentID: number;
  /** Fingerprints of place and suspend data. */
  places: string[];
  scores: string[];
}

/** Some calls write "null" for what there is none of. */
const text = (value: unknown): string => (value === 'null' ? '' : String(value ?? ''));
/** "80" and "80.0" are one score, and "-" is none. */
const scoreOf = ({ raw }: CourseStanding): string => {
  const score = text(raw).trim();
  return score === '-'
    ? ''
    : score && Number.isFinite(Number(score))
      ? String(Number(score))
      : score;
};
const placeOf = ({ lesson_location, suspend_data }: CourseStanding): string =>
  md5Hex(JSON.stringify([text(lesson_location), text(suspend_data)]));

/** Where the next visit would go on if the server had just these results. */
const leftBy = ({ obj }: CourseResults): CourseStanding => ({
  lesson_location: obj?.['cmi.core.lesson_location'],
  suspend_data: obj?.['cmi.suspend_data'],
  raw: obj?.['cmi.core.score.raw'],
});

export const hear = (AssignmentID: number, now: CourseStanding): Heard => ({
  AssignmentID,
  places: [placeOf(now)],
  scores: [scoreOf(now)],
});

export function alsoSent(heard: Heard, results: CourseResults): Heard {
  const sent = leftBy(results);
  const { places, scores } = hear(0, sent);
  const hasPlace = sent.lesson_location !== undefined || sent.suspend_data !== undefined;
  return {
    ...heard,
    places: [...new Set([...heard.places, ...(hasPlace ? places : [])])],
    scores: [...new Set([...heard.scores, ...(sent.raw === undefined ? [] : scores)])],
  };
}

/** Of content without a place to go on from, nobody can tell. */
const isPlaceOf = ({ places }: Heard, now: CourseStanding): boolean =>
  (now.lesson_location === undefined && now.suspend_data === undefined) ||
  places.includes(placeOf(now));

/** Whether the server has a place that this visit knows nothing of: the learner has gone on elsewhere. */
export const isElsewhere = (heard: Heard, now: CourseStanding): boolean => !isPlaceOf(heard, now);

/** One course as the learner's whole record has it. */
interface TrackedCourse {
  courseID: number | string;
  AssignmentID?: number | string;
  LessonLocation?: unknown;
  SuspendData?: unknown;
  RawScore?: unknown;
}

/**
 * Asks where a course stands, without beginning a visit to it. `get` takes a path of the API. Not every course has a
 * place there. Fails without an answer.
 */
export async function askStanding(
  get: <T>(path: string) => Promise<T>,
  domain: unknown,
  course: unknown,
  assignment: unknown,
): Promise<CourseStanding> {
  const [tracked, details] = await Promise.all([
    get<TrackedCourse[]>(`v1/Scorm/OfflineInitialize?Domain_ID=${domain}`),
    get<{ courses?: { Score?: unknown; assessmentAttempts?: unknown }[] }>(
      `v1/courses/Details?DomainID=${domain}&CourseID=${course}`,
    ),
  ]);
  const rows = tracked.filter(({ courseID }) => String(courseID) === String(course));
  const row =
    rows.find(({ AssignmentID }) => Number(AssignmentID) === Number(assignment)) ?? rows[0];
  const { Score, assessmentAttempts } = details.courses?.[0] ?? {};
  if (!row) return { raw: Score, assessmentAttempts };
  return {
    lesson_location: row.LessonLocation ?? '',
    suspend_data: row.SuspendData ?? '',
    raw: row.RawScore,
    assessmentAttempts,
  };
}

/** Belongs to one visit: no later one takes it over. */
export const isOfVisit = (element: string): boolean =>
  element === 'cmi.core.session_time' || !/^cmi\.(core|student_data|suspend_data)\b/.test(element);

/**
 * What of a closed visit's results is still news, now that the server has `now` of the course. Where the
 * learner has gone on elsewhere, older values would undo that; a course that is done stays so.
 */
export function stillNews(
  { heard, ...results }: CourseResults & { heard?: Heard },
  now: CourseStanding | undefined,
): CourseResults {
  if (!heard || !now) return results;
  const known = alsoSent(heard, results);
  const isPlaceOurs = isPlaceOf(known, now);
  const isScoreOurs = now.raw === undefined || known.scores.includes(scoreOf(now));
  const counts = ([element, value]: [string, unknown]) => {
    if (isOfVisit(element)) return true;
    if (element.startsWith('cmi.core.score.')) return isScoreOurs;
    return isPlaceOurs || (element === 'cmi.core.lesson_status' && isDone(value));
  };
  return {
    ...results,
    assessmentAttempts: Math.max(results.assessmentAttempts, Number(now.assessmentAttempts) || 0),
    obj: Object.fromEntries(Object.entries(results.obj ?? {}).filter(counts)),
  };
}
