import { _ } from '@ngx-translate/core';
import { standingOf, statusesOf, withLooks } from '@/core/learning/standing';
import { isSame } from '@/wire/answers';
import { inWords, type Column, type Point, type Sheet } from '../report-records';
import type {
  AssessmentCompletionRow,
  LearningPathReportRow,
  PerformanceReportRow,
} from './performance-records';

export const name: Column = { field: 'Name', heading: _('NAME') };
export const date: Column = { field: 'Date', heading: _('DATE'), holds: 'day' };
export const score: Column = { field: 'Score', heading: _('SCORE'), holds: 'number' };

/** How often each value occurs, in the order of their first appearance. */
function countsOf(values: readonly string[]): Point[] {
  const counts = new Map<string, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  return [...counts].map(([text, value]) => ({ text, value }));
}

/** The statuses that have the organisation's first colour, its second and its third. */
const coloured = [['completed', 'passed'], ['inprogress', 'failed'], ['notstarted']];

/** How many rows have each status, the furthest first. */
function shares(
  known: ReturnType<typeof statusesOf>,
  statuses: readonly unknown[],
  colours: readonly (string | undefined)[],
): Point[] {
  const points = new Map<string, Point>(
    known.toReversed().map(({ value, text, look }) => {
      const colour = colours[coloured.findIndex((words) => words.includes(value))];
      return [text, { text, look, value: 0, colour }];
    }),
  );
  for (const status of statuses) {
    const { text, look } = standingOf(status);
    const point = points.get(text) ?? { text, look, value: 0 };
    points.set(text, { ...point, value: point.value + 1 });
  }
  return [...points.values()];
}

/** A score that counts; '', null and "NaN" are none. */
function scoreOf({ Score }: PerformanceReportRow): number | null {
  const number = parseFloat(String(Score));
  return Number.isNaN(number) ? null : number;
}

const sum = (numbers: readonly number[]) => numbers.reduce((total, one) => total + one, 0);

/**
 * The learner's average beside the best and the average score of everybody who took the same
 * assessments. One that the learner took twice counts twice. A row without a score counts as taken.
 */
export function comparison(rows: readonly PerformanceReportRow[], userId: string): Point[] {
  const own = rows.filter((row) => isSame(row.Ref_UserId, userId));
  const others = own.flatMap(({ Ref_Id }) =>
    rows
      .filter((row) => isSame(row.Ref_Id, Ref_Id))
      .map(scoreOf)
      .filter((one) => one !== null),
  );
  const total = sum(own.map((row) => scoreOf(row) ?? 0));
  const [yours, high, average] =
    own.length && others.length
      ? [total / own.length, others.reduce((a, b) => Math.max(a, b)), sum(others) / others.length]
      : [0, 0, 0];
  return [
    { text: 'Yours', value: Math.round(yours!) },
    { text: 'High', value: Math.round(high!) },
    { text: 'Avg', value: Math.round(average!) },
  ];
}

/** The numbers of the first report; the server sends them as JSON text. */
function courseSeries(rows: readonly PerformanceReportRow[]): Point[] {
  try {
    const text = rows.find(({ TableFlag }) => isSame(TableFlag, 6))?.ELEARN ?? '[]';
    const series = JSON.parse(text) as { name?: unknown; value?: unknown }[];
    return series.map((one) => ({ text: String(one.name ?? ''), value: Number(one.value) || 0 }));
  } catch {
    return [];
  }
}

/** What the learner has completed. */
export const courseSheet = (
  all: readonly PerformanceReportRow[],
  rows: readonly PerformanceReportRow[],
): Sheet => ({
  columns: [name, date, score],
  rows,
  chart: { kind: 'pie', points: withLooks(courseSeries(all)) },
});

/** How often the learner tried, day by day. */
export const attemptSheet = (
  rows: readonly PerformanceReportRow[],
  columns: readonly Column[],
): Sheet => ({
  columns,
  rows,
  chart: { kind: 'columns', points: countsOf(rows.map(({ Date }) => Date ?? '')) },
});

export const scoreSheet = (rows: readonly PerformanceReportRow[], userId: string): Sheet => ({
  columns: [name, { field: 'who', heading: _('LEARNER'), isTranslated: true }, date, score],
  rows: rows.map((row) => ({
    ...row,
    who: isSame(row.Ref_UserId, userId) ? _('YOU') : _('SOMEBODY_ELSE'),
  })),
  chart: { kind: 'bars', points: comparison(rows, userId) },
});

export const attendanceSheet = (rows: readonly PerformanceReportRow[]): Sheet => ({
  columns: [name, date, { field: 'Attended', heading: _('ATTENDANCE') }],
  rows,
  chart: {
    kind: 'pie',
    isPlain: true,
    points: ['Present', 'Absent', 'No Response'].map((text) => ({
      text,
      value: rows.filter(({ Attended }) => Attended === text).length,
    })),
  },
});

export const learningPathSheet = (
  rows: readonly LearningPathReportRow[],
  colours: readonly (string | undefined)[],
): Sheet => ({
  columns: [
    { field: 'LearningPathName', heading: _('NAME') },
    { field: 'LearningPathStatus', heading: _('STATUS'), isTranslated: true },
    { field: 'Percentage', heading: _('PROGRESS_PERCENT'), holds: 'number' },
    { field: 'CompletionDate', heading: _('COMPLETED'), holds: 'day' },
    { field: 'ExpiryDate', heading: _('EXPIRES'), holds: 'day' },
  ],
  rows: inWords(rows, 'LearningPathStatus'),
  chart: {
    kind: 'pie',
    points: shares(
      statusesOf('path'),
      rows.map((row) => row.LearningPathStatus),
      colours,
    ),
  },
});

export const assessmentSheet = (
  rows: readonly AssessmentCompletionRow[],
  colours: readonly (string | undefined)[],
): Sheet => ({
  columns: [
    { field: 'AssessmentName', heading: _('NAME') },
    { field: 'AssessmentStatus', heading: _('STATUS'), isTranslated: true },
    score,
    date,
  ],
  rows: inWords(rows, 'AssessmentStatus'),
  chart: {
    kind: 'pie',
    points: shares(
      // Its rows are about those who have taken it.
      statusesOf('test').filter(({ isBegun }) => isBegun),
      rows.map((row) => row.AssessmentStatus),
      colours,
    ),
  },
});
