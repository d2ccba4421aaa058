// 1,000 learning paths: what each touch of a filter or an order costs.
import { fiveStars } from '@/core/learning/feedback/ratings';
import { type PathListRow, pathListRules } from '@/pages/shared/paths/path-list';
import { ListView } from '@/pages/shared/lists/list-view';
import { compare, heading } from './compare';

const pick = <T>(values: readonly T[], at: number): T => values[(at * 7919) % values.length]!;

/**
 * The percentages go -1, 100, 40, 0 and start over, and the years of expiry run from 2020 to 2039,
 * so filters and orders have something to tell apart.
 */
const rows = Array.from({ length: 1000 }, (_, at): PathListRow => ({
  REF_LP_ID: at,
  LearningPath_Name: `${pick(['Safety', 'sales', 'Énergie', 'data'], at)} ${(at * 7919) % 1000}`,
  TopicName: `Topic ${at % 30}`,
  percentage: pick([-1, 0, 40, 100], at),
  ExpiryDate: `20${20 + (at % 20)}-05-01T00:00:00`,
  isBookmarked: at % 9 ? 'No' : 'Yes',
  LevelName: pick(['Beginner', 'Intermediate', 'Advanced'], at),
  objectType: 'Skill',
  viewCount: (at * 31) % 500,
  RatingOption: at % 2 ? fiveStars : [],
  avgRating: at % 5,
  usersRated: at % 70,
}));

/** The list page as it comes, with its rules worked out anew. */
function show(values: Record<string, string[]>, order: string) {
  // The choice comes in through read, as if it had been kept from an earlier visit, and write
  // keeps nothing, so a call leaves no trace for the next.
  const list = new ListView(
    () => rows,
    () => pathListRules(rows, ['Skill']),
    { read: () => ({ values, order }), write: () => undefined },
  );
  list.restore();
  return [list.shown().length, list.counts().size];
}
/**
 * With numeric order "data 9" comes before "data 10". The copy leaves the shared rows in their
 * order.
 */
const byName = (paths: PathListRow[]) =>
  [...paths].sort((one, other) =>
    one.LearningPath_Name.localeCompare(other.LearningPath_Name, undefined, { numeric: true }),
  );

heading('1,000 learning paths', 'step by step');
compare(
  'sort them by name',
  () => show({}, 'ALHABETIC'),
  () => byName(rows),
);
// The other way drops -1 and 100 and keeps 0 and 40, which is half of the rows.
compare(
  'begun ones that are still open, what ends first',
  () => show({ status: ['inProgress'], availability: ['available'] }, 'LATESTADDEDCOURSE'),
  () => byName(rows.filter(({ percentage }) => percentage >= 0 && percentage < 100)),
);
