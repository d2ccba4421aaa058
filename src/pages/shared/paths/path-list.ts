import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';
import type { Filter, ListRules, SortOrder } from '@/pages/shared/lists/lists.module';
import { isExpired } from '@/core/learning/paths/path-end';
import { readDay, readFlag, readText, readWord } from '@/wire/answers';

/** A learning path in the learner's list, or in the catalogue. */
export interface PathListRow {
  REF_LP_ID: Id;
  /** The learner's assignment of the path. */
  assignmentId?: Id | null;
  LearningPath_Name: string;
  Description?: string | null;
  topicThumbnail?: string | null;
  /** "" or "-" for none. */
  TopicName: string | null;
  /** Below 0: not started. */
  percentage: number;
  /** "2027-02-28T00:00:00"; "1900-01-01", "NA" or "" for none. */
  ExpiryDate: string | null;
  isBookmarked?: string | null;
  LevelName: string | null;
  objectType: string | null;
  viewCount: number | null;
  /** Empty when the path can't be rated. */
  RatingOption: GivenOption[] | null;
  avgRating: number | null;
  usersRated: number | null;
  /** A phone holds content of it. */
  isOnPhone?: boolean;
}

export const isBookmarked = ({ isBookmarked: text }: PathListRow): boolean => readFlag(text);

export type Progress = 'notStarted' | 'inProgress' | 'completed';

/** -1 for a path that isn't begun. */
export const percentOf = ({ percentage }: Pick<PathListRow, 'percentage'>): number =>
  Number(readText(percentage) || -1);

/** More than all of it is all of it. */
export function progressOf(path: PathListRow): Progress {
  const percent = percentOf(path);
  if (percent < 0) return 'notStarted';
  return percent < 100 ? 'inProgress' : 'completed';
}

/** "Unit 2" stands before "Unit 10", and neither case nor accents count. */
const { compare: natural } = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });
const byName = (one: PathListRow, other: PathListRow): number =>
  natural(one.LearningPath_Name, other.LearningPath_Name);

const endOf = ({ ExpiryDate }: PathListRow): number =>
  readDay(ExpiryDate)?.getTime() ?? Number.MAX_VALUE;
const byEnd = (one: PathListRow, other: PathListRow): number => endOf(one) - endOf(other);

const isRated = ({ RatingOption, avgRating }: PathListRow): boolean =>
  !!RatingOption?.length && Number(avgRating) >= 0;
const byRating = (one: PathListRow, other: PathListRow): number => {
  const rated = Number(isRated(other)) - Number(isRated(one));
  if (rated || !isRated(one)) return rated || byName(one, other);
  return (
    Number(other.usersRated) - Number(one.usersRated) ||
    Number(other.avgRating) - Number(one.avgRating)
  );
};

const orders: SortOrder<PathListRow>[] = [
  { name: 'ALHABETIC', text: 'ALPHABETIC', sort: (rows) => rows.sort(byName) },
  { name: 'LATESTADDEDCOURSE', text: 'ENDS_FIRST', sort: (rows) => rows.sort(byEnd) },
  {
    name: 'MOSTVIEWED',
    text: 'MOSTVIEWED',
    sort: (rows) => rows.sort((one, other) => Number(other.viewCount) - Number(one.viewCount)),
  },
  { name: 'HIGHESTRATRD', text: 'HIGHESTRATED', sort: (rows) => rows.sort(byRating) },
];

const status: Filter<PathListRow> = {
  name: 'status',
  text: 'STATUS',
  valueOf: progressOf,
  options: [
    { value: 'notStarted', text: 'NOTSTARTED' },
    { value: 'inProgress', text: 'INPROGRESS' },
    { value: 'completed', text: 'COMPLETED' },
  ],
};

const levels = ['Beginner', 'Intermediate', 'Advanced'];
const mine: Filter<PathListRow> = {
  name: 'mine',
  text: 'MY_LIST',
  valueOf: (row) => (isBookmarked(row) ? 'Yes' : 'No'),
  options: [{ value: 'Yes', text: 'BOOKMARKED' }],
};
const fixed: Filter<PathListRow>[] = [
  {
    name: 'availability',
    text: 'AVAILABILITY',
    valueOf: ({ ExpiryDate }) => (isExpired(ExpiryDate) ? 'expired' : 'available'),
    options: [
      { value: 'available', text: 'AVAILABLE' },
      { value: 'expired', text: 'EXPIRED' },
    ],
  },
  {
    name: 'level',
    text: 'LEVEL',
    valueOf: ({ LevelName }) => readWord(LevelName),
    options: levels.map((level) => ({ value: level.toLowerCase(), text: level.toUpperCase() })),
  },
];

const named = (names: (string | null)[]) =>
  [...new Set(names)]
    .filter((name): name is string => !!name && name !== '-')
    .sort(natural)
    .map((name) => ({ value: name, text: name }));

/** How the list can be narrowed and sorted. Topics and kinds are those that there are. */
export function pathListRules(
  rows: readonly PathListRow[],
  contentTypes: readonly (string | null)[],
  /** The catalogue knows nobody's progress and bookmarks. */
  isCatalogue = false,
): ListRules<PathListRow> {
  return {
    status: isCatalogue ? undefined : status,
    countsShown: true,
    filters: [
      ...(isCatalogue ? [] : [mine]),
      ...fixed,
      {
        name: 'topic',
        text: 'TOPIC',
        valueOf: ({ TopicName }) => TopicName ?? '',
        options: named(rows.map(({ TopicName }) => TopicName)),
      },
      {
        name: 'type',
        text: 'CONTENTTYPE',
        valueOf: ({ objectType }) => objectType ?? '',
        options: named([...contentTypes]),
      },
    ],
    orders,
  };
}

/** The begun path that ends first: where most learners want to go on. */
export const pathToCarryOn = (rows: readonly PathListRow[]): PathListRow | undefined =>
  rows
    .filter((row) => progressOf(row) === 'inProgress' && !isExpired(row.ExpiryDate))
    .sort((one, other) => byEnd(one, other) || other.percentage - one.percentage)[0];
