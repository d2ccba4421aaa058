/*
 * Turns the server's quiz answers into sheets, that is, columns, rows and sometimes charts,
 * without keeping any state. Rankings have a fixed set of columns, and the top three reuse them
 * and add averages by region and cluster. The learner and quiz reports take their columns from the
 * first row instead, because the fields and groups vary. There, columns and cells are made
 * separately and meet only through the field name, so both sides must build that name in the same
 * way.
 */
import { _ } from '@ngx-translate/core';
import type { Column, Row, Sheet } from '../report-records';
import type { LPIndividualRow, QuizRankingRow, QuizReportRow } from './quiz-records';

/** What the server doesn't know shows as a dash; 0 counts as not known. */
export const checkValue = (value: unknown): unknown =>
  value === '' || value === null || value === undefined || value === 0 ? '-' : value;

/**
 * Each field must equal a key of the rows that rankingSheet makes. topSheet filters this same
 * list, so a column added here shows there too unless it is hidden.
 */
const rankingColumns: Column[] = [
  { field: 'SRNO', heading: _('SRNO') },
  { field: 'USERNAME', heading: _('NAME'), stays: true },
  { field: 'NATIONALRANKING', heading: _('NATIONALRANKING') },
  { field: 'QUIZANSWERED', heading: _('QUIZANSWERED') },
  { field: 'TOTALMARK', heading: _('TOTALMARK') },
  { field: 'PERCENTAGE', heading: _('PERCENTAGE') },
  { field: 'REGION', heading: _('REGION') },
  { field: 'CLUSTER', heading: _('CLUSTER') },
];

/** Everybody who took the quizzes, in the server's order. */
export const rankingSheet = (answer: readonly QuizRankingRow[]): Sheet => ({
  columns: rankingColumns,
  rows: answer.map((row, at) => ({
    SRNO: at + 1,
    USERNAME: checkValue(row.UserName),
    NATIONALRANKING: checkValue(row.Rank),
    QUIZANSWERED: checkValue(row.QuizAnswered),
    TOTALMARK: row.QuizMarks,
    PERCENTAGE: row.Percentage,
    REGION: checkValue(row.Region),
    CLUSTER: checkValue(row.Cluster),
  })),
});

/** The average marks of each region or cluster; names that differ in letter case alone share one. */
function averages(answer: readonly QuizRankingRow[], field: 'Region' | 'Cluster'): Sheet {
  // Turns a missing name into a dash, so that everybody without a region or cluster forms one
  // group.
  const groupOf = (row: QuizRankingRow) => String(checkValue(row[field]));
  const sums = new Map<string, { total: number; count: number }>();
  for (const row of answer) {
    const sum = sums.get(groupOf(row).toLowerCase()) ?? { total: 0, count: 0 };
    // Null marks, or marks that are no number, add 0. The person still counts below and so lowers
    // the average.
    sum.total += Number(row.QuizMarks) || 0;
    sum.count++;
    sums.set(groupOf(row).toLowerCase(), sum);
  }
  // The set keeps each spelling as a row of its own, while the sums are kept by lower case. With 9
  // marks in "North" and 0 in "north", both rows show 9 / 2 = 4.5, rounded to 5.
  const rows = [...new Set(answer.map(groupOf))].map((name) => {
    // There is a sum for every name, since both loops run over the same answer with the same key.
    const { total, count } = sums.get(name.toLowerCase())!;
    return { [field]: name, avgScore: Math.round(total / count) };
  });
  return {
    columns: [
      { field, heading: field === 'Region' ? _('REGION') : _('CLUSTER') },
      { field: 'avgScore', heading: _('AVERAGE_MARKS') },
    ],
    rows,
    chart: {
      kind: 'bars',
      points: rows.map((row) => ({ text: String(row[field]), value: Number(row.avgScore) })),
    },
  };
}

/** The first three, and how regions and clusters do. */
export function topSheet(answer: readonly QuizRankingRow[]): Sheet {
  // Only the columns go; the rows still carry these two cells.
  const hidden = ['QUIZANSWERED', 'PERCENTAGE'];
  const top = {
    columns: rankingColumns.filter(({ field }) => !hidden.includes(field)),
    rows: rankingSheet(answer.slice(0, 3)).rows.map((row) => ({
      ...row,
      TOTALMARK: checkValue(row['TOTALMARK']),
    })),
  };
  // Without rows there is nothing to average, so the empty table comes without views and charts.
  if (answer.length === 0) return top;
  return {
    ...top,
    views: [
      { text: _('RANKING'), value: top },
      { text: _('BY_REGION'), value: averages(answer, 'Region') },
      { text: _('BY_CLUSTER'), value: averages(answer, 'Cluster') },
    ],
  };
}

/** By the length of the column's name, in pixels. */
export function setColumnWidth(name = ''): number {
  // The limits belong to the narrower step: 15 letters give 150, 16 give 200, and 26 or more give
  // 300.
  if (name.length <= 15) return 150;
  if (name.length <= 20) return 200;
  return name.length <= 25 ? 250 : 300;
}

/**
 * These get no column, but their values stay in the rows, because the calls of without don't name
 * them.
 */
const neverShown = ['User_Code', 'Ref_Quiz_ID', 'Ref_User_ID', 'CumulativeRanking', 'QuizRanking'];
const personal = ['User_MiddleName', 'User_Type', 'User_Date_Of_Joining', 'User_Active'];

/**
 * Goes before the wording that captionOf derives from a field's name.
 */
const captions: Record<string, string> = {
  UserName: _('NAME'),
  LearningPathName: _('LEARNING_PATH'),
  Percentage: _('PROGRESS_PERCENT'),
  AssessmentQuestions: _('QUESTIONS'),
  PQuestionAnswered: _('QUESTIONS_ANSWERED'),
  PQuestionAnsweredCorrectly: _('RIGHT_ANSWERS'),
};

/** The server may send any field; "DateOfBirth" reads as "Date Of Birth". */
const captionOf = (field: string) =>
  captions[field] ?? field.replaceAll('_', ' ').replace(/([a-z])(?=[A-Z])/g, '$1 ');

/**
 * The width follows the field's name and not the heading: "PQuestionAnsweredCorrectly" has 26
 * letters and gets 300, however short its caption is.
 */
const plain = (field: string): Column => ({
  field,
  heading: captionOf(field),
  width: setColumnWidth(field),
});

/**
 * The prefix keeps a master called "UserName" from overwriting the learner's own UserName when the
 * cells are merged into one row.
 */
const masterField = (name: string) => `master ${name}`;
const masterColumns = ({ UserMasters }: LPIndividualRow): Column[] =>
  (UserMasters ?? []).map(({ MasterName }) => ({
    heading: MasterName,
    width: setColumnWidth(MasterName),
    field: masterField(MasterName),
  }));
/**
 * Keys the values with masterField, as masterColumns does. When two masters have the same name,
 * the later value wins.
 */
const masterCells = ({ UserMasters }: LPIndividualRow): Row =>
  Object.fromEntries(
    (UserMasters ?? []).map((one) => [masterField(one.MasterName), one.UserMaster]),
  );

/**
 * Gives a new object and leaves the server's row as it was.
 */
function without(row: Row, fields: readonly string[]): Row {
  return Object.fromEntries(Object.entries(row).filter(([field]) => !fields.includes(field)));
}

/** The first row tells the columns. */
const columnsOf = (first: LPIndividualRow, hidden: readonly string[]): Column[] =>
  Object.keys(first)
    .filter((field) => !neverShown.includes(field) && !hidden.includes(field))
    .flatMap((field) => (field === 'UserMasters' ? masterColumns(first) : [plain(field)]));

/** The learner's paths. */
export const individualSheet = (answer: readonly LPIndividualRow[]): Sheet => ({
  pageSize: 10,
  columns: columnsOf(answer[0] ?? {}, personal),
  rows: answer.map((row) => ({ ...without(row, personal), ...masterCells(row) })),
});

/** Questions and marks of each kind of question: a list, its name and its number, and their heading. */
const groups = [
  ['CategoryData', 'Category_Name', 'NoOfQuests', _('QUESTIONS_BY_CATEGORY')],
  ['ComplexityData', 'ComplexityName', 'NoOfQuests', _('QUESTIONS_BY_COMPLEXITY')],
  ['CategoryData', 'Category_Name', 'CategoryMarks', _('MARKS_BY_CATEGORY')],
  ['ComplexityData', 'ComplexityName', 'ComplexityMarks', _('MARKS_BY_COMPLEXITY')],
] as const;

/** What the groups hold of a row, with the columns in which it stands. */
const cellsOf = (row: QuizReportRow): (Column & { value: unknown })[] =>
  groups.flatMap(([list, name, value, group]) =>
    ((row[list] ?? []) as readonly Row[]).map((entry) => {
      const heading = String(entry[name]);
      // List, number and name together make the field unique: "Hard" may be a category and a
      // complexity, and each category has both a count and marks. The heading shows the name
      // alone.
      const field = `${list} ${value} ${heading}`;
      return { heading, field, group, width: setColumnWidth(heading), value: entry[value] };
    }),
  );

/**
 * A total of 0, null or undefined gives "0 %" and avoids a division by zero. 7 of 8 is 87.5, shown
 * as "88 %".
 */
const share = (count: unknown, all: unknown) =>
  Number(all) ? `${Math.round((Number(count) / Number(all)) * 100)} %` : '0 %';

/** A row for each learner with all that is known of their quizzes. */
export function quizReportSheet(answer: readonly QuizReportRow[]): Sheet {
  const [first] = answer;
  // The columns are read off the first row, so an empty answer has none.
  if (!first) return { pageSize: 10, columns: [], rows: [] };
  // The order of the spreads matters: the two shares come after the copied row and so replace its
  // raw counts. They are reckoned from the untouched row, whose AssessmentQuestions stays a plain
  // number.
  return {
    pageSize: 10,
    columns: [...columnsOf(first, ['CategoryData', 'ComplexityData']), ...cellsOf(first)],
    rows: answer.map((row) => ({
      ...without(row, personal),
      PQuestionAnswered: share(row.PQuestionAnswered, row.AssessmentQuestions),
      PQuestionAnsweredCorrectly: share(row.PQuestionAnsweredCorrectly, row.AssessmentQuestions),
      ...masterCells(row),
      ...Object.fromEntries(cellsOf(row).map(({ field, value }) => [field, value])),
    })),
  };
}
