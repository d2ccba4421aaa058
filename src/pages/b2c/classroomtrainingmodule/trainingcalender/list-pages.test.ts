/*
 * Checks the arithmetic of the list's pages and the way an answer becomes days. Arrows are
 * followed from page to page and compared as the direction and start index sent to the server.
 * Answers are then grouped by day for a role, with a fixed today, and odd answers are told apart
 * from empty ones.
 */
import {
  firstPage,
  listOf,
  monthsFrom,
  pageBeside,
  positionOf,
  type ListPage,
  type ListQuestion,
} from './list-pages';
import type { TrainingBatchRow, UserElearnRow } from '../training-records';

/** Follows arrows and notes each request as direction and start. */
function follow(steps: (-1 | 1)[], from: ListPage = firstPage) {
  let page = from;
  return steps.map((step) => {
    page = pageBeside(page, step);
    const { forwardBackward, startIndex } = positionOf(page.page);
    // Without a chosen day nothing is added: "1 10" as against "1 10 2027-04-01".
    return `${forwardBackward} ${startIndex}${page.day && ` ${page.day}`}`;
  });
}

// Each direction counts from 0, so "1 0" and "-1 0" are neighbours: one step back from today's
// page opens the nearest past, not index 10.
it('turns pages ahead of today and back into the past', () => {
  expect(follow([1, 1, -1, -1, -1, -1, 1, 1])).toEqual([
    '1 10',
    '1 20',
    '1 10',
    '1 0',
    '-1 0',
    '-1 10',
    '-1 0',
    '1 0',
  ]);
});

// Going back from the chosen day's first page drops the day and lands on today's page; only the
// next step enters the past.
it('goes on from a chosen day, and back from it to today', () => {
  const chosen = { page: 0, day: '2027-04-01' };
  expect(follow([1, -1, -1, -1], chosen)).toEqual([
    '1 10 2027-04-01',
    '1 0 2027-04-01',
    '1 0',
    '-1 0',
  ]);
});

describe('a page of the list', () => {
  const session = (id: number, day: string) =>
    ({ Timing_ID: id, start: `${day}T09:00:00` }) as TrainingBatchRow;
  // The days are out of order and session 2 lies before the today used below, 2027-03-10, so
  // sorting, grouping and the cut at today all show in the results.
  const answer = {
    UserTraining: [session(1, '2027-03-11'), session(2, '2027-03-09'), session(3, '2027-03-11')],
    UserElearn: [{ Course_ID: 4, start: '2027-03-11T00:00:00' } as UserElearnRow],
    ManagerTraining: [session(5, '2027-03-12')],
  };
  const shown = (question: Partial<ListQuestion>) => {
    const whole = { ...firstPage, role: 'USER', agendaType: 'ALL', ...question } as ListQuestion;
    // Turns a day into one string, sessions before courses: "2027-03-11 1 3 4" is sessions 1 and
    // 3, then course 4.
    return listOf(answer, whole, '2027-03-10').days.map(({ day, sessions, courses }) =>
      [day, ...sessions.map((row) => row.Timing_ID), ...courses.map((row) => row.Course_ID)].join(
        ' ',
      ),
    );
  };

  it.each([
    ['begins today', {}, ['2027-03-11 1 3 4']],
    [
      'shows the past to who turns back',
      { byArrow: 'Previous' },
      ['2027-03-09 2', '2027-03-11 1 3 4'],
    ],
    ['shows a manager no courses', { role: 'MANAGER' }, ['2027-03-12 5']],
    ['is empty without rows for the role', { role: 'TRAINER' }, []],
  ] as const)('%s', (_, question, days) => {
    expect(shown(question)).toEqual(days);
  });

  it.each([null, ''] as const)('is the last one when the answer is %o', (empty) => {
    const question = { ...firstPage, role: 'USER', agendaType: 'ALL' } as const;
    expect(listOf(empty, question, '2027-03-10')).toEqual({ days: [], isLast: true });
  });
});

describe('what the server sends', () => {
  const question = { ...firstPage, role: 'USER', agendaType: 'ALL' } as const;

  it('tells the days of a whole class at each of its sessions', () => {
    const session = (TrainingBatch_ID: number | string, day: string) =>
      ({ TrainingBatch_ID, start: `${day}T09:00:00` }) as TrainingBatchRow;
    // Class 7 comes once as a number and once as a string and must still count as one class. Class
    // 8 shares a day with it but must not take over its other day.
    const UserTraining = [
      session(7, '2027-03-13'),
      session('7', '2027-03-14'),
      session(8, '2027-03-14'),
    ];
    const { days } = listOf({ UserTraining }, question, '2027-03-10');
    expect(days.flatMap(({ sessions }) => sessions.map((row) => row.days))).toEqual([
      ['2027-03-13', '2027-03-14'],
      ['2027-03-13', '2027-03-14'],
      ['2027-03-14'],
    ]);
  });

  // An error that passed for an empty list would look like the last page, so `listOf` has to
  // throw.
  it.each([{ Message: 'An error has occurred.' }, 'An error has occurred.'])(
    'is no empty list when it says %o',
    (answer) => expect(() => listOf(answer as never, question, '2027-03-10')).toThrow(),
  );
});

// Months count from 0 here. A day that the target month lacks becomes its last one: 30 April less
// two months is 28 February, not a day in March.
it.each([
  [new Date(2027, 3, 30), -2, new Date(2027, 1, 28)],
  [new Date(2027, 11, 31), 2, new Date(2028, 1, 29)],
  [new Date(2027, 0, 15), -2, new Date(2026, 10, 15)],
])('finds the day %s and %i months away', (date, months, found) => {
  expect(monthsFrom(date, months)).toEqual(found);
});
