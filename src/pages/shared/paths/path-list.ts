import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';
import { isExpired } from '@/core/learning/paths/path-end';
import { standingOf, statusAt, type Told } from '@/core/learning/standing';
import {
  availabilityFilter,
  type Fact,
  type Filter,
  type LeadCard,
  levelFilter,
  type ListRules,
  type SortOrder,
  statusFilter,
} from '@/pages/shared/lists/lists.module';
import { readDay, readFlag, readText } from '@/wire/answers';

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

/** Its topic and its kind. */
export const topicFacts = ({ TopicName, objectType }: PathListRow): Fact[] =>
  [TopicName, objectType]
    .map(readText)
    .filter((text) => text && text !== '-')
    .map((text) => ({ text }));

export const isBookmarked = ({ isBookmarked: text }: PathListRow): boolean => readFlag(text);

/**
 * How the learner stands with a path, or until when it is open. Null where its percentage says it all,
 * and for somebody whose standing nobody knows.
 */
export function standingOfPath(
  { percentage, ExpiryDate }: PathListRow,
  isOwn: boolean,
): Told | null {
  const standing = standingOf(statusAt(percentage));
  if (standing.isDone) return standing;
  if (isExpired(ExpiryDate)) return standingOf('Expired');
  const day = readDay(ExpiryDate);
  if (day) return { text: 'UNTIL_DAY', look: isOwn ? 'wait' : '', day };
  return standing.isBegun || !isOwn ? null : standing;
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

const mine: Filter<PathListRow> = {
  name: 'mine',
  text: 'MY_LIST',
  valueOf: (row) => (isBookmarked(row) ? 'Yes' : 'No'),
  options: [{ value: 'Yes', text: 'BOOKMARKED' }],
};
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
    status: isCatalogue
      ? undefined
      : statusFilter('path', ({ percentage }) => statusAt(percentage)),
    countsShown: true,
    filters: [
      ...(isCatalogue ? [] : [mine]),
      availabilityFilter(({ ExpiryDate }) => isExpired(ExpiryDate)),
      levelFilter(({ LevelName }) => LevelName),
      {
        name: 'topic',
        text: 'TOPIC',
        valueOf: ({ TopicName }) => TopicName ?? '',
        options: named(rows.map(({ TopicName }) => TopicName)),
        isComplete: true,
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

const week = 7 * 24 * 60 * 60 * 1000;

/** Where most learners want to go on; what they have yet to begin comes in only when it ends within a week. */
const isUnderWay = (row: PathListRow): boolean =>
  statusAt(row.percentage) === 'inprogress' ||
  (statusAt(row.percentage) === 'notstarted' && endOf(row) < Date.now() + week);

/** Of the paths that still can be done, the one that ends first. */
export const pathToDoNext = (rows: readonly PathListRow[]): PathListRow | undefined =>
  rows
    .filter((row) => isUnderWay(row) && !isExpired(row.ExpiryDate))
    .sort((one, other) => byEnd(one, other) || other.percentage - one.percentage)[0];

/** Above the list, or the home, that the link is on. */
export function leadCardOf(
  path: Pick<PathListRow, 'ExpiryDate' | 'LearningPath_Name' | 'percentage' | 'topicThumbnail'>,
  link: string[],
  why = 'NEXT_FOR_YOU',
  action = path.percentage < 0 ? 'START' : 'CONTINUE',
): LeadCard {
  const { LearningPath_Name: name, percentage: percent, topicThumbnail: picture } = path;
  const day = readDay(path.ExpiryDate);
  const facts = [
    ...(percent >= 0 ? [{ text: 'PERCENT_DONE', count: percent }] : []),
    ...(day ? [{ text: 'UNTIL_DAY', day }] : []),
  ];
  return { picture, of: 'learningpath', why: { text: why }, name, percent, facts, action, link };
}
