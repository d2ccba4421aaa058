import { md5Hex } from './signing';
import type { CourseResults } from './pending-results';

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

const text = (value: unknown): string => String(value ?? '');
const placeOf = ({ lesson_location, suspend_data }: CourseStanding): string =>
  md5Hex(JSON.stringify([text(lesson_location), text(suspend_data)]));

/** Where the next visit would go on if the server had just these results. */
export const standingOf = ({ obj }: CourseResults): CourseStanding => ({
  lesson_location: obj?.['cmi.core.lesson_location'],
  suspend_data: obj?.['cmi.suspend_data'],
  raw: obj?.['cmi.core.score.raw'],
});

export const hear = (AssignmentID: number, now: CourseStanding): Heard => ({
  AssignmentID,
  places: [placeOf(now)],
  scores: [text(now.raw)],
});

export function alsoSent(heard: Heard, results: CourseResults): Heard {
  const { places, scores } = hear(0, standingOf(results));
  return {
    ...heard,
    places: [...new Set([...heard.places, ...places])],
    scores: [...new Set([...heard.scores, ...scores])],
  };
}

const isDone = (status: unknown): boolean => /^(completed|passed)$/i.test(text(status));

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
  const { places, scores } = alsoSent(heard, results);
  const isPlaceOurs = places.includes(placeOf(now));
  const isScoreOurs = scores.includes(text(now.raw));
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
