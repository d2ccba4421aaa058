/*
 * Checks the figures behind the charts, from raw rows to points. The first and the last test call
 * the sheet functions directly; the middle one goes through the services and the `reports` table
 * with a faked server answer, so it also covers the choice of rows by report and course.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { QuizReports } from '../quizzes/quiz-reports';
import { reports, type ReportType } from '../reports';
import { MyPerformanceService } from './my-performance-service';
import type { PerformanceReportRow } from './performance-records';
import { PerformanceReports } from './performance-reports';
import { comparison, learningPathSheet } from './performance-sheets';

const attempt = (
  Ref_Id: number,
  Ref_UserId: number,
  Score: string | null,
): PerformanceReportRow => ({
  TableFlag: '4',
  Ref_Id,
  Ref_UserId,
  Score,
  Date: '5/3/2027',
});

/**
 * Gives the learner's average, the best score and the average of all, in that order.
 */
const values = (rows: PerformanceReportRow[], user = '7') =>
  comparison(rows, user).map(({ value }) => value);

test('compares the learner with everybody who took the same assessments', () => {
  // Without a score an attempt counts as taken, and what was taken twice counts twice.
  const rows = [
    attempt(1, 7, '60'),
    attempt(1, 7, ''),
    attempt(1, 8, '91.4'),
    attempt(2, 8, '100'),
    attempt(1, 9, 'NaN'),
  ];
  // Learner 7 took assessment 1 twice: (60 + 0) / 2 = 30. Its scores 60 and 91.4 each count twice,
  // so the best is 91 and the average 302.8 / 4 = 75.7, rounded to 76. The 100 belongs to an
  // assessment that this learner did not take.
  expect(values(rows)).toEqual([30, 91, 76]);
  // Without attempts of one's own, or without any score to compare with, all three figures are 0
  // and not NaN.
  expect(values(rows, '10')).toEqual([0, 0, 0]);
  expect(values([attempt(1, 7, null)])).toEqual([0, 0, 0]);
});

test('makes a figure of the rows that belong to a report', async () => {
  // Flags and ids come as numbers and as text on purpose, since the server's types allow both.
  const rows: PerformanceReportRow[] = [
    { TableFlag: 2, Ref_Id: 1, Date: '2/1/2027' },
    { TableFlag: 2, Ref_Id: '1', Date: '1/1/2027' },
    { TableFlag: 2, Ref_Id: 2, Date: '2/1/2027' },
    { TableFlag: 5, Ref_Id: 3, Attended: 'Absent' },
    { TableFlag: 1, Ref_Id: 1 },
    { TableFlag: 6, ELEARN: '[{"name":"Completed","value":"4"}]' },
  ];
  const answers = { 'Report/MyPerformance': rows };
  signIn({ answers, providers: [MyPerformanceService, PerformanceReports, QuizReports] });
  const sources = {
    performance: TestBed.inject(PerformanceReports),
    quizzes: TestBed.inject(QuizReports),
  };
  const sheetOf = (type: ReportType, course = '0') =>
    reports[type].sheet!(sources, { course, path: '', quiz: '0' });
  const points = async (type: ReportType, course?: string) =>
    (await sheetOf(type, course)).chart?.points.map(({ text, value }) => [text, value]);
  // Days stand in the order in which they first appear, not sorted by date.
  expect(await points(2)).toEqual([
    ['2/1/2027', 2],
    ['1/1/2027', 1],
  ]);
  expect(await points(2, '2')).toEqual([['2/1/2027', 1]]);
  expect(await points(5)).toEqual([
    ['Present', 0],
    ['Absent', 1],
    ['No Response', 0],
  ]);
  // These points come from the JSON in the row with flag 6, not from counting the rows with flag
  // 1.
  expect(await points(1)).toEqual([['Completed', 4]]);
  // Changes the array in place, because the faked answer refers to this very array.
  rows.splice(0, Infinity, { TableFlag: 6, ELEARN: 'no JSON' });
  // The earlier instance has already asked for its rows, so a new one is needed to see the change.
  sources.performance = TestBed.runInInjectionContext(() => new PerformanceReports());
  expect(await sheetOf(1)).toMatchObject({ rows: [], chart: { points: [] } });
});

test('counts learning paths in the colours of the organisation', () => {
  const rows = [
    { LearningPathStatus: 'In Progress' },
    { LearningPathStatus: 'Completed' },
  ] as const;
  // The order is that of the statuses, not of the rows, and a status without rows still appears
  // with 0. The missing second colour does not move the third one up.
  expect(learningPathSheet(rows, ['#111111', undefined, '#333333']).chart?.points).toEqual([
    { text: 'COMPLETED', look: 'good', value: 1, colour: '#111111' },
    { text: 'INPROGRESS', look: 'now', value: 1, colour: undefined },
    { text: 'NOTSTARTED', look: '', value: 0, colour: '#333333' },
  ]);
});
