/*
 * Pins down how differently written server answers are read: lists, texts, scores, yes and no, and
 * days. The readers get raw values of several types, and their results are compared.
 */
import { readDay, readDenial, readFlag, readScore, readText, readWord, rowsOf } from './answers';

it('takes the rows of a list alone, and no other answer for one', () => {
  expect(rowsOf([{ id: 1 }, null, undefined, 'text', { id: 2 }])).toEqual([{ id: 1 }, { id: 2 }]);
  expect(rowsOf([])).toEqual([]);
  // A text that holds JSON is not parsed, so '[]' fails just as an error object does.
  for (const other of [null, undefined, '', '[]', {}, { Message: 'An error has occurred.' }]) {
    expect(() => rowsOf(other)).toThrow();
  }
});

it('reads words and texts as they are meant', () => {
  expect(['In Progress', 'InProgress', 'INPROGRESS '].map(readWord)).toEqual(
    Array(3).fill('inprogress'),
  );
  expect([' a b ', 2027, null, undefined, {}, false].map(readText)).toEqual([
    'a b',
    '2027',
    '',
    '',
    '',
    '',
  ]);
});

// 66.6666667 times 100 rounds to 6667, which gives 66.67; "-" is no number and stays as it is.
it.each([
  ['66.6666667', '66.67'],
  [80, '80'],
  ['0', '0'],
  ['-', '-'],
  [null, ''],
])('shows the score %s as "%s"', (score, shown) => expect(readScore(score)).toBe(shown));

it.each([
  [true, [true, 'True', 'yes ', 'YES', 'Y', 1, '1']],
  [false, [false, 'False', 'no', '0', 0, '', null, undefined, 'NA', {}]],
])('takes for %s', (meaning, values) => {
  expect(values.map(readFlag)).toEqual(values.map(() => meaning));
});

// '', null and 'NA' are no yes for `readFlag` and no denial here either.
it('hears a denial only where one is said', () => {
  expect([false, 'False', 'no ', 'N', 0, '0'].map(readDenial)).toEqual(Array(6).fill(true));
  expect([true, 'yes', 1, '', null, undefined, 'NA'].map(readDenial)).toEqual(Array(7).fill(false));
});

// 09:05 PM becomes 9 % 12 + 12 = 21 hours. 31/02 rolls over into March, and the changed month
// makes it null.
it.each([
  ['2027-01-31', new Date(2027, 0, 31)],
  ['2027-01-31 09:05:00', new Date(2027, 0, 31, 9, 5)],
  ['2027-01-31T21:05:00.123', new Date(2027, 0, 31, 21, 5)],
  ['31/01/2027 09:05 PM', new Date(2027, 0, 31, 21, 5)],
  ['0001-01-01T00:00:00', null],
  ['1900-01-01 00:00:00', null],
  ['01/01/1900', null],
  ['31/02/2027', null],
  ['NA', null],
  ['', null],
  [null, null],
])('reads the day %s', (given, date) => {
  expect(readDay(given)).toEqual(date);
});
