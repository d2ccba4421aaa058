import { _ } from '@ngx-translate/core';

/** What a report shows: a figure with its numbers, and the rows behind them. */
export interface Sheet {
  chart?: Chart;
  columns: readonly Column[];
  rows: readonly Row[];
  /** How many rows a page of the table has, when it isn't the usual number. */
  pageSize?: number;
  /** Several looks at the same data; the first one shows first. */
  views?: readonly { heading: string; sheet: Sheet }[];
}

export type Row = Readonly<Record<string, unknown>>;

export interface Column {
  field: string;
  /** A translation key or a finished text. */
  heading: string;
  /** Stands above several columns that belong together. */
  group?: string;
  /** In pixels; without it, as wide as its content. */
  width?: number;
  /** Stays in sight when the table scrolls sideways; without one, the first column does. */
  stays?: boolean;
  /** Its texts are translation keys. */
  isTranslated?: boolean;
}

export interface Chart {
  /** Columns for days, bars for names, which are longer. */
  kind: 'columns' | 'bars' | 'pie';
  points: readonly Point[];
}

export interface Point {
  /** A translation key or a finished text. */
  text: string;
  value: number;
  /** "#" and six digits; without it, one of ours. */
  colour?: string;
}

export type ReportType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12;

/** The learner's own reports, in the order of the selector. */
export const reportTitles: Record<ReportType, string> = {
  1: _('COURSECOMPLETION'),
  2: _('COURSEATTEMPTHISTORY'),
  3: _('ASSESSATTEMPTHISTORY'),
  4: _('ASSESSMENTPASSING'),
  5: _('ATTENDANCE'),
  6: _('LEARNINGPATHCOMP'),
  7: _('CERTIFICATESEARNEDS'),
  8: _('MASTERMINDREPORT'),
  9: _('QUIZREPORT'),
  10: _('TOP3PERFORMERS'),
  11: _('LEARNINGPATHINDIVIDUALREPORT'),
  12: _('ASSESSMENTCOMPLETIONREPORT'),
};

/** Reports that can be narrowed to one course, assessment or class. */
export const hasCourses = (type: ReportType): boolean => type >= 2 && type <= 5;
/** Reports about the quizzes of one learning path. */
export const hasQuizzes = (type: ReportType): boolean => type >= 8 && type <= 10;

/** A row of the lists behind the course selectors. */
export interface ReportListRow {
  TableFlag: number | string;
  Ref_Id: number | string;
  Name: string;
}

/** Ids arrive as numbers or as texts. */
export const isSame = (one: unknown, other: unknown): boolean => String(one) === String(other);
