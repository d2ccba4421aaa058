import type { Id } from '../courses/course-record';
import { percentages } from './percentages';

/** One of the ratings that can be given, as the rows of learning paths and pending ratings have it. */
export interface GivenOption {
  OptionID: Id;
  OptionValue: Id;
  RatingShape?: string | null;
  /** Markup of the option's own icon. */
  RatingIconCode?: string | null;
}

/**
 * How many have chosen one of the ratings. The server names it in two ways: averages have
 * `OptionValue` and `UserCount`, the answer to a rating and a course's own rows `Rating` and `Counts`.
 */
export interface RatingRow {
  OptionValue?: Id;
  UserCount?: Id;
  OptionShape?: string | null;
  OptionIconCode?: string | null;
  OptionSequence?: Id;
  Rating?: Id;
  Counts?: Id;
  AVGRating?: Id;
  RatingShape?: string | null;
  RatingIconCode?: string | null;
  /** Only in the answer to a rating. */
  Response?: string | null;
}

export interface AverageRating {
  AvgRating: Id;
  RatingOption?: RatingRow[] | null;
}

/** What can be given where nothing else is said: one star to five. */
export const fiveStars: GivenOption[] = [1, 2, 3, 4, 5].map((value) => ({
  OptionID: value,
  OptionValue: value,
  RatingShape: 'Star',
}));

/** The rating is on record, from now on or from before. */
export const isOnRecord = (answer: readonly RatingRow[] | null | undefined): boolean =>
  /SUCCESS|DOCUMENT ALREADY RATED\./i.test(answer?.[0]?.Response ?? '');

/** The learner has given another one before, which stays. */
export const wasRated = ([first]: readonly RatingRow[]): boolean =>
  /ALREADY RATED/i.test(first?.Response ?? '');

const placeOf = ({ OptionSequence, Rating }: RatingRow) => Number(OptionSequence ?? Rating ?? 0);

/**
 * What learners think of something: the average, and for each rating how many gave it. The lines stand
 * in the order that the server wants, or from the lowest up; rows for "not rated" are none.
 */
export function ratingSummary(rows: readonly RatingRow[], average: Id | null | undefined) {
  const given = rows
    .map((row) => ({
      place: placeOf(row),
      value: Number(row.OptionValue ?? row.Rating) || 0,
      count: Number(row.UserCount ?? row.Counts) || 0,
      shape: row.OptionShape || row.RatingShape || '',
      icon: row.OptionIconCode || row.RatingIconCode || '',
    }))
    .filter(({ value }) => value !== 0);
  // Of equal shares the last one that the server names takes the rest, wherever it stands here.
  const shares = percentages(given.map(({ count }) => count));
  return {
    average: Number(average) || 0,
    total: given.reduce((sum, { count }) => sum + count, 0),
    counts: given
      .map((line, at) => ({ ...line, share: shares[at] ?? 0 }))
      .sort((one, other) => one.place - other.place),
  };
}
