import { _ } from '@ngx-translate/core';
import type { PerformanceReports } from './performance/performance-reports';
import {
  attemptSheet,
  attendanceSheet,
  courseSheet,
  date,
  name,
  score,
  scoreSheet,
} from './performance/performance-sheets';
import type { QuizReports } from './quizzes/quiz-reports';
import { rankingSheet, topSheet } from './quizzes/quiz-sheets';
import type { Sheet } from './report-records';

/** Where reports come from. */
interface Sources {
  performance: PerformanceReports;
  quizzes: QuizReports;
}

/** What a report was narrowed to. */
export interface Narrowed {
  /** "0" for all. */
  course: string;
  /** '' for the first learning path of the list. */
  path: string;
  /** "0" for all. */
  quiz: string;
}

export interface Report {
  title: string;
  /** Asks for it. Without this, the report is the list of certificates. */
  sheet?: (from: Sources, to: Narrowed) => Promise<Sheet>;
  /** What the learner can narrow it to: one course, assessment or class, or one quiz of a learning path. */
  narrowedTo?: 'course' | 'quiz';
  /** Only organisations with classes, or with the full quiz ranking for this learner, have it. */
  needs?: 'classes' | 'ranking';
  /** Grids open on the page where the other one was left. */
  isGrid?: boolean;
  /** The PDF of its chart, when that is called otherwise. */
  chartName?: string;
  /** What analytics calls it. */
  viewedAs?: string;
  /** What analytics calls the files that are made of it, where they differ from all others. */
  exportedAs?: { area?: string; image?: string; 'table pdf'?: string; excel?: string };
}

/** The tables of completed paths and assessments have names of their own for it. */
const ownTable = { 'table pdf': 'exporttopdf', excel: 'exporttoexcel' };

/** The learner's own reports, by the numbers that the server gives them, in the order of the selector. */
const rows = {
  1: {
    title: _('COURSECOMPLETION'),
    sheet: async ({ performance }) =>
      courseSheet(await performance.myPerformanceData.get(), await performance.about(1)),
  },
  2: {
    title: _('COURSEATTEMPTHISTORY'),
    narrowedTo: 'course',
    sheet: async ({ performance }, { course }) =>
      attemptSheet(await performance.about(2, course), [name, date]),
  },
  3: {
    title: _('ASSESSATTEMPTHISTORY'),
    narrowedTo: 'course',
    sheet: async ({ performance }, { course }) =>
      attemptSheet(await performance.about(3, course), [name, date, score]),
  },
  4: {
    title: _('ASSESSMENTPASSING'),
    narrowedTo: 'course',
    sheet: async ({ performance }, { course }) =>
      scoreSheet(await performance.about(4, course), performance.userId),
  },
  5: {
    title: _('ATTENDANCE'),
    narrowedTo: 'course',
    needs: 'classes',
    sheet: async ({ performance }, { course }) =>
      attendanceSheet(await performance.about(5, course)),
  },
  6: {
    title: _('LEARNINGPATHCOMP'),
    viewedAs: 'Learningpath completion',
    exportedAs: ownTable,
    sheet: ({ performance }) => performance.learningPaths(),
  },
  7: {
    title: _('CERTIFICATESEARNEDS'),
    viewedAs: 'Certificates Earned',
  },
  8: {
    title: _('MASTERMINDREPORT'),
    narrowedTo: 'quiz',
    needs: 'ranking',
    sheet: async ({ quizzes }, to) => rankingSheet(await quizzes.ranking(to)),
  },
  9: {
    title: _('QUIZREPORT'),
    narrowedTo: 'quiz',
    isGrid: true,
    sheet: ({ quizzes }, to) => quizzes.results(to),
  },
  10: {
    title: _('TOP3PERFORMERS'),
    narrowedTo: 'quiz',
    sheet: async ({ quizzes }, to) => topSheet(await quizzes.ranking(to)),
  },
  11: {
    title: _('LEARNINGPATHINDIVIDUALREPORT'),
    isGrid: true,
    sheet: ({ quizzes }) => quizzes.learningPaths(),
  },
  12: {
    title: _('ASSESSMENTCOMPLETIONREPORT'),
    chartName: _('LEARNINGPATHCOMP'),
    exportedAs: { area: 'AssessmentCompletion', image: 'printreport', ...ownTable },
    sheet: ({ performance }) => performance.assessments(),
  },
} satisfies Record<number, Report>;

export type ReportType = keyof typeof rows;
export const reports: Readonly<Record<ReportType, Report>> = rows;
export const reportTypes = Object.keys(rows).map(Number) as ReportType[];
