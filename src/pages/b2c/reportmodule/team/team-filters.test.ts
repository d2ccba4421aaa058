/*
 * Pins down how choices narrow one another, and how dates are compared and written.
 */
import { dateText, isRange, masterIds, mastersOf } from './team-filters';

/**
 * Numbers and strings are mixed on purpose, since ids may come as either; Floor has no list at
 * all.
 */
const fields = [
  { KeyName: 'Country', HasParent: 0, FilterCol: [1, 2].map((ID) => ({ ID, Name: `${ID}` })) },
  {
    KeyName: 'City',
    HasParent: '1',
    FilterCol: [
      { ID: 11, Name: 'Lisbon', ParentID: 1 },
      { ID: 21, Name: 'Pune', ParentID: '2' },
    ],
  },
  { KeyName: 'Floor', HasParent: 0, FilterCol: null },
];

// In the second row, Country "2" leaves Pune as the one city, and 21 survives because Pune is
// still offered.
test.each([
  ['nothing is chosen', {}, '0,0,0,', 2],
  ['one choice narrows the next field', { Country: '2', City: '21' }, '2,21,0,', 1],
  ['a choice that its field lacks by now', { Country: '1', City: '21' }, '1,0,0,', 1],
])('masters when %s', (_, chosen, ids, cities) => {
  const filters = mastersOf(fields, chosen);
  expect(masterIds(filters)).toBe(ids);
  expect(filters[1]!.options).toHaveLength(cities);
});

// Days written year first compare correctly as text.
test.each([
  ['', '', true],
  ['', '2021-03-05', true],
  ['2021-03-05', '2021-03-05', true],
  ['2021-03-05', '2021-03-04', false],
  ['2021-03-05', '', false],
])('from "%s" to "%s"', (from, to, expected) => {
  expect(isRange(from, to)).toBe(expected);
});

test('days go out without leading zeros', () => {
  expect([dateText('2021-03-05'), dateText('')]).toEqual(['5/3/2021', '']);
});
