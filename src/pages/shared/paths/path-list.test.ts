/*
 * Runs the rules for path lists through a real ListView over five fixed rows, and compares the
 * names that come out, in their order. The same rows then serve the choice of the path to do next,
 * with one more row whose end is counted from today. Each expectation depends on the whole set, so
 * a changed row can touch many cases.
 */
import { fiveStars } from '@/core/learning/feedback/ratings';
import { ListView } from '@/pages/shared/lists/lists.module';
import { type PathListRow, pathListRules, pathToDoNext } from './path-list';

type Values = Record<string, string[]>;

/**
 * A path with nothing special: not started, without topic, end, views or rating. The name doubles
 * as the id, so names have to differ.
 */
const path = (LearningPath_Name: string, more: Partial<PathListRow> = {}): PathListRow => ({
  REF_LP_ID: LearningPath_Name,
  LearningPath_Name,
  TopicName: '-',
  percentage: -1,
  ExpiryDate: '1900-01-01T00:00:00',
  isBookmarked: 'No',
  LevelName: 'Beginner',
  objectType: 'Skill',
  viewCount: 0,
  RatingOption: [],
  avgRating: 0,
  usersRated: 0,
  ...more,
});
const rated = (usersRated: number, avgRating: number) => ({
  RatingOption: fiveStars,
  usersRated,
  avgRating,
});

/**
 * The ends in 2999 keep those paths open, while the one in 2020 has passed. The rows are not in
 * the order of their names, so sorting has something to do.
 */
const rows = [
  path('Unit 10', { percentage: 100, ExpiryDate: '2999-02-01T00:00:00', ...rated(3, 4) }),
  path('unit 2', { percentage: 40, ExpiryDate: '2999-01-01T00:00:00', viewCount: 9 }),
  path('Old', { percentage: 0, ExpiryDate: '2020-01-01T00:00:00', LevelName: 'ADVANCED' }),
  path('Odd', { percentage: 150, TopicName: 'Art', isBookmarked: 'yes', ...rated(3, 5) }),
  path('NA', { ExpiryDate: 'NA', TopicName: 'Law', objectType: 'Role', ...rated(8, 1) }),
];

const shown = (values: Values, order = '') => {
  const list = new ListView(
    () => rows,
    () => pathListRules(rows, ['Skill', 'Role', '-', '']),
    { read: () => ({ values, order }), write: () => undefined },
  );
  list.restore();
  return list;
};
const names = (list: ListView<PathListRow>) =>
  list
    .shown()
    .map(({ LearningPath_Name }) => LearningPath_Name)
    .join(', ');

// By rating, NA leads with 8 raters although its average is 1; Odd and Unit 10 have 3 each, so 5
// goes before 4, and the unrated two follow by name. Rows that tie on views or have no end keep
// the order they have above.
it.each<[string, Values, string, string]>([
  ['by name, as people count', {}, '', 'NA, Odd, Old, unit 2, Unit 10'],
  ['what ends first', {}, 'LATESTADDEDCOURSE', 'Old, unit 2, Unit 10, Odd, NA'],
  ['what most have seen', {}, 'MOSTVIEWED', 'unit 2, Unit 10, Old, Odd, NA'],
  ['what most have rated, then by name', {}, 'HIGHESTRATRD', 'NA, Odd, Unit 10, Old, unit 2'],
  ['begun ones', { status: ['inprogress'] }, '', 'Old, unit 2'],
  [
    'of any status, also more than done',
    { status: ['notstarted', 'inprogress', 'completed'] },
    '',
    'NA, Odd, Old, unit 2, Unit 10',
  ],
  ['expired ones', { availability: ['expired'] }, '', 'Old'],
  ['all dates', { availability: ['expired', 'available'] }, '', 'NA, Odd, Old, unit 2, Unit 10'],
  ['one topic', { topic: ['Art'] }, '', 'Odd'],
  ['all topics, and what has none', { topic: ['Art', 'Law'] }, '', 'NA, Odd, Old, unit 2, Unit 10'],
  ['a level in any letters', { level: ['advanced'] }, '', 'Old'],
  ['a kind', { type: ['Role'] }, '', 'NA'],
  ['bookmarked ones', { mine: ['Yes'] }, '', 'Odd'],
])('the list shows %s', (_, values, order, expected) => {
  expect(names(shown(values, order))).toBe(expected);
});

it('counts only what shows', () => {
  // Unit 10 at 100 and Odd at 150 both count as completed; the other two statuses have nothing to
  // show.
  expect([
    ...shown({ status: ['completed'] })
      .counts()
      .values(),
  ]).toEqual([0, 0, 2]);
});

it('offers to go on with the begun path that ends first and still can be, or to begin one that ends soon', () => {
  const until = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
  const next = (days: number) =>
    pathToDoNext([...rows, path('New', { ExpiryDate: until(days) })])?.LearningPath_Name;
  // Unit 2 is begun and ends in 2999. New isn't begun: 30 days are more than a week, so it stays
  // out; with 2 days it comes in and ends first; with -2 it has expired.
  expect([next(30), next(2), next(-2)]).toEqual(['unit 2', 'New', 'unit 2']);
});
