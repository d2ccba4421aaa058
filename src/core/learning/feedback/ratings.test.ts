/*
 * Checks that `ratingSummary` makes the same lines of rows under either pair of names, with
 * numbers or strings in them, and that `isOnRecord` takes a rating from before for a success,
 * whatever the case of its letters.
 */
import { isOnRecord, ratingSummary } from './ratings';

it('reads averages, the answer to a rating and the rows of a course alike', () => {
  const averages = [
    { OptionValue: 2, UserCount: '3', OptionShape: 'Star', OptionSequence: 2 },
    { OptionValue: '1', UserCount: 1, OptionShape: 'Star', OptionSequence: 1 },
  ];
  // The row for 0 means "not rated": with its 9 the total would be 13 instead of 4.
  const given = [
    { Rating: '2', Counts: 3 },
    { Rating: 1, Counts: 1 },
    { Rating: 0, Counts: 9 },
  ];
  const [fromAverages, fromRows] = [ratingSummary(averages, '1.8'), ratingSummary(given, 1.8)];
  for (const summary of [fromAverages, fromRows]) {
    expect(summary).toMatchObject({ average: 1.8, total: 4 });
    expect(summary.counts.map(({ value, count, share }) => [value, count, share])).toEqual([
      [1, 1, 25],
      [2, 3, 75],
    ]);
  }
});

it('gives what rounding leaves over to the last of equal shares, as the server names them', () => {
  // Each share rounds to 33. The server names 2 last, so it takes 34, though sorting puts it in
  // the middle.
  const rows = [3, 1, 2].map((value) => ({
    OptionValue: value,
    UserCount: 1,
    OptionSequence: value,
  }));
  expect(ratingSummary(rows, 2).counts.map(({ value, share }) => [value, share])).toEqual([
    [1, 33],
    [2, 34],
    [3, 33],
  ]);
});

it.each([
  ['Success', true],
  ['document already rated.', true],
  ['Failed', false],
  [undefined, false],
])('the answer %s: on record is %s', (Response, expected) => {
  expect(isOnRecord([{ Response }])).toBe(expected);
});
