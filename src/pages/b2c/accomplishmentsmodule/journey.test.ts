/*
 * Checks how journeyOf groups and orders rows by year, and what it makes of incomplete answers.
 */
import { journeyOf } from './journey';

const row = (Name: string, year?: string | number | null) => ({
  Name,
  year,
  RawScore: 80,
  courseCompletionDate: '2021-05-03',
  moduleType: 'LMS',
});
const OverallData = [{ Title: 'Courses', Value: 2 }];

// The number 2021 and the text "2021" share one group. In the second case "Before" and the blank
// year follow 2020 in order of arrival, and d, without a year, is dropped.
it.each([
  [
    [row('a', 2021), row('b', '2019'), row('c', '2021')],
    ['2019: b', '2021: a c'],
  ],
  [
    [row('a', 'Before'), row('b', 2020), row('c', ' '), row('d')],
    ['2020: b', 'Before: a', ' : c'],
  ],
])('the journey goes through the years (%#)', (JourneyData, expected) => {
  const { years } = journeyOf([{ JourneyData, OverallData }]);
  const shown = years.map(
    ({ year, entries }) => `${year}: ${entries.map(({ ModuleName }) => ModuleName).join(' ')}`,
  );
  expect(shown).toEqual(expected);
});

it.each([null, [], [{ JourneyData: [row('a', 2021)] }], [{ OverallData }]])(
  'half an answer is an empty journey (%#)',
  (answer) => {
    expect(journeyOf(answer)).toEqual({ years: [], OverallData: [] });
  },
);
