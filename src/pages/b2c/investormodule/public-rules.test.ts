/*
 * Pins down three pure rules of the public pages with small tables: how paths are grouped into
 * topics, which texts describe a topic, and how star counts become percentages. No server or
 * component is needed, since each function gets plain rows and returns plain values.
 */
import type { PublicPath } from '@/pages/b2c/consumerservices/public-calls.exports';
import { topicsOf } from './home/topics';
import { starSummary } from './listing/star-summary';
import { topicTexts } from './listing/topic-texts';

it('makes one topic of the learning paths that name it', () => {
  const path = (TopicName: string, topicThumbnail = '') =>
    ({ TopicName, topicThumbnail }) as PublicPath;
  // The names '-' and '' make no topic. Risk occurs twice, so it counts 2 paths and keeps the
  // picture of its first row, a.svg.
  const paths = [path('Risk', 'a.svg'), path('-'), path('Funds'), path('Risk', 'b.svg'), path('')];
  expect(topicsOf(paths)).toEqual([
    { topicName: 'Funds', topicThumbnail: '', paths: 1 },
    { topicName: 'Risk', topicThumbnail: 'a.svg', paths: 2 },
  ]);
});

// The title decides: without METATITLE even a given METAHONE is passed over and the topic's name
// stands everywhere. With a title, missing keywords and description stay empty. The tags come in
// the order title, keywords, description.
it.each<[string, Record<string, string>, string, string[]]>([
  ['nothing', {}, 'Funds', ['Funds', 'Funds', 'Funds']],
  ['no title', { METAHONE: 'All about funds' }, 'Funds', ['Funds', 'Funds', 'Funds']],
  ['no heading', { METATITLE: 'Learn' }, 'Funds', ['Learn', '', '']],
  [
    'all',
    { METATITLE: 'Learn', METAHONE: 'Funds!', METADESCRIPTION: 'How', METAKEYWORD: 'etf' },
    'Funds!',
    ['Learn', 'etf', 'How'],
  ],
])('says of a topic for which the server has %s', (_, texts, heading, tags) => {
  const rows = Object.entries(texts).map(([ParameterIdentifier, FieldValue]) => ({
    ParameterIdentifier,
    FieldValue,
  }));
  expect(topicTexts(rows as never, 'Funds')).toEqual({ heading, tags });
});

// Shares are rounded one by one and need not add up to 100: three times 1 of 3 gives 33 each, 99
// together. A total of 0 gives 0, not NaN.
it.each([
  [
    [3, 1, 0],
    [75, 25, 0],
  ],
  [
    [1, 1, 1],
    [33, 33, 33],
  ],
  [
    [0, 0, 0],
    [0, 0, 0],
  ],
])('of %j ratings each star has %j percent, and "not rated" is none', (counts, shares) => {
  const rows = counts.map((Counts, at) => ({ Rating: 5 - at, Counts, AVGRating: 4.5 }));
  // The unrated row stands first on purpose: taking it in would make the average 1 and add 9 to
  // the total.
  const summary = starSummary([{ Rating: 0, Counts: 9, AVGRating: 1 }, ...rows]);
  expect(summary.lines.map(({ share }) => share)).toEqual(shares);
  expect(summary).toMatchObject({ avgRating: 4.5, totalCount: counts.reduce((a, b) => a + b) });
});
