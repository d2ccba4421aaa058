/*
 * Checks how a month is laid out in weeks, when today is marked, and which dots a day gets from
 * its classes.
 */
import { filterDate, monthGrid } from './month-grid';

// Each row gives the date, the heading, the first and last day shown of the month before, the
// month's length, the first and last day shown of the next month, the number of cells and the
// range. March 2024 starts on a Friday: 5 days before, 31 of its own and 6 after make 42. February
// 2026 fills four weeks exactly and gets one more, which makes 35.
it.each([
  [new Date(2024, 2, 31), 'MARCH 2024', [25, 29], 31, [1, 6], 42, '3/1/2024 3/31/2024'],
  [new Date(2026, 1, 1), 'FEBRAUARY 2026', [], 28, [1, 7], 35, '2/1/2026 2/28/2026'],
  [new Date(2026, 11, 1), 'DECEMBER 2026', [29, 30], 31, [1, 9], 42, '12/1/2026 12/31/2026'],
] as const)('lays out %s', (date, name, before, length, after, cells, range) => {
  const grid = monthGrid(date);
  const { daysInLastMonth: last, daysInThisMonth: own, daysInNextMonth: next } = grid;
  expect(`${grid.currentMonth} ${grid.currentYear}`).toBe(name);
  // An empty list has no first or last day; the filter drops both undefined values, so that
  // February compares with nothing.
  expect([last[0], last.at(-1)].filter(Boolean)).toEqual([...before]);
  expect([own.length, next[0], next.at(-1)]).toEqual([length, ...after]);
  expect(last.length + own.length + next.length).toBe(cells);
  expect(`${grid.fromDate} ${grid.toDate}`).toBe(range);
});

it('marks today in its own month and year alone', () => {
  const today = new Date(2027, 0, 31);
  // The same month of another year and another month of the same year must both give null.
  const marked = (year: number, month: number) =>
    monthGrid(new Date(year, month, 1), today).currentDate;
  expect([marked(2027, 0), marked(2028, 0), marked(2027, 1)]).toEqual([31, null, null]);
});

describe('the dots of a day', () => {
  // A star at the end of a status stands for an equivalent attendance.
  const day = (DateOfTraining: string, ...statuses: string[]) => ({
    DateOfTraining,
    Training: statuses.map((status) => ({
      TrainingName: 'Class',
      TrainingStatus: status.replace('*', ''),
      EquivalentStatus: status.endsWith('*') ? 'EquivalentAttended' : '',
    })),
  });
  // Repeated statuses share one dot, and the colours follow the legend, not the rows. Only the
  // exact "No Response" has a dot: "no response" becomes "NO RESPONSE", which matches none.
  it.each([
    ['one for each status', ['Cancelled', 'accepted', 'Accepted'], 'green black'],
    ['an equivalent attendance is that alone', ['ACCEPTED*'], 'yellow'],
    ['no response is written in one way', ['No Response', 'REJECTED'], 'red orange'],
    ['anything else has none, but is a class', ['no response'], ''],
  ])('%s', (_, statuses, colours) => {
    // The row of the 17th must stay out when day 7 is asked for.
    const found = filterDate([day('07/03/2027', ...statuses), day('17/03/2027', 'Accepted')], 7);
    expect(found.trainings).toHaveLength(statuses.length);
    expect(found.dots.map(({ colour }) => colour).join(' ')).toBe(colours);
  });

  it('come from all rows of the day, with or without a zero in front', () => {
    const data = [day('7/3/2027', 'Accepted'), day('07/03/2027', 'Rejected')];
    expect(filterDate(data, 7).dots).toHaveLength(2);
  });
});
