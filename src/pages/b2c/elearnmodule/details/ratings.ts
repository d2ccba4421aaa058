import type { AllRatings } from '@/core/learning/courses/course-record';

export interface RatingBreakdownEntry {
  /** How many stars, and how many learners gave them. */
  Rating: number;
  Counts: number;
  /** The course's average. */
  AVGRating: number;
}

/** The server names the course first, then the counts from the best rating down. */
export function ratingPopover(
  allRatings: AllRatings | null | undefined,
  average: number | string | null | undefined,
): RatingBreakdownEntry[] {
  const [, ...counts] = Object.values(allRatings ?? {});
  return counts.map((count, at) => ({
    Rating: counts.length - at,
    Counts: Number(count) || 0,
    AVGRating: Number(average) || 0,
  }));
}
