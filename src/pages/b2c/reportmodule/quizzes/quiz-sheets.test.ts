/*
 * Feeds the sheet builders small hand-made answers and compares the cells they give back. Wide
 * sheets are read through their own columns, so a column whose field matches no cell turns up as
 * undefined instead of passing unseen.
 */
import type { QuizRankingRow, QuizReportRow } from './quiz-records';
import { individualSheet, quizReportSheet, rankingSheet, topSheet } from './quiz-sheets';

const ranked = (UserName: string, QuizMarks: number | null, Region: string): QuizRankingRow => ({
  UserName,
  QuizMarks,
  Region,
  Cluster: null,
  Rank: 1,
  QuizAnswered: 0,
  Percentage: 50,
});

test('shows the first three, and the averages of all', () => {
  const rows = [
    ranked('Ana', 9, 'North'),
    ranked('Ben', 4, 'SOUTH'),
    ranked('Chloe', 0, 'north'),
    ranked('Dmitri', null, ''),
  ];
  const { rows: top, views = [] } = topSheet(rows);
  // Only the first three rows count here, so Dmitri is left out. Chloe's 0 becomes a dash in this
  // sheet, while the full ranking below keeps both her 0 and his null.
  expect(top.map((row) => row['TOTALMARK'])).toEqual([9, 4, '-']);
  expect(rankingSheet(rows).rows.map((row) => row['TOTALMARK'])).toEqual([9, 4, 0, null]);
  // 4.5 goes up; names that differ in letter case alone are the same region.
  expect(views[1]!.value.rows).toEqual([
    { Region: 'North', avgScore: 5 },
    { Region: 'SOUTH', avgScore: 4 },
    { Region: 'north', avgScore: 5 },
    { Region: '-', avgScore: 0 },
  ]);
  // All four lack a cluster and share the dash: 13 marks over 4 people is 3.25, so 3. The null
  // mark adds nothing, but its owner still counts.
  expect(views[2]!.value.rows).toEqual([{ Cluster: '-', avgScore: 3 }]);
});

test('makes columns of whatever the server knows of a learner', () => {
  const row: QuizReportRow = {
    User_Code: 'ana',
    UserName: 'Ana',
    AssessmentQuestions: 8,
    PQuestionAnswered: 7,
    PQuestionAnsweredCorrectly: 1,
    UserMasters: [{ MasterName: 'UserName', UserMaster: 'A field of the organisation' }],
    CategoryData: [{ Category_Name: 'Hard', NoOfQuests: 5, CategoryMarks: 3 }],
    ComplexityData: [{ ComplexityName: 'Hard', NoOfQuests: 2, ComplexityMarks: 1 }],
  };
  const { columns, rows } = quizReportSheet([
    row,
    { ...row, AssessmentQuestions: 0, CategoryData: null },
  ]);
  // 7 of 8 is 87.5 and 1 of 8 is 12.5, and both round up. The second row has no categories, so the
  // columns that the first row made for them stay undefined.
  const texts = rows.map((one) => columns.map(({ field }) => one[field]));
  // A category, a complexity and a master of the same name keep a column each.
  expect(texts).toEqual([
    ['Ana', 8, '88 %', '13 %', 'A field of the organisation', 5, 2, 3, 1],
    ['Ana', 0, '0 %', '0 %', 'A field of the organisation', undefined, 2, undefined, 1],
  ]);
  expect(quizReportSheet([]).columns).toEqual([]);

  const paths = individualSheet([
    { User_Code: 'ana', Percentage: 5, UserMasters: row.UserMasters! },
  ]);
  expect(paths.columns.map(({ field }) => paths.rows[0]![field])).toEqual([
    5,
    'A field of the organisation',
  ]);
});
