import { standingOf } from '@/core/learning/standing';
import type { Look } from '@/wire/statuses';

/** What a report shows: a figure with its numbers, and the rows behind them. */
export interface Sheet {
  chart?: Chart;
  columns: readonly Column[];
  rows: readonly Row[];
  /** How many rows a page of the table has, when it isn't the usual number. */
  pageSize?: number;
  /** Several looks at the same data; the first one shows first. */
  views?: readonly { text: string; value: Sheet }[];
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
  /** What its texts stand for: spreadsheets reckon with it. */
  holds?: 'number' | 'day';
}

export interface Chart {
  /** Columns for days, bars for names, which are longer. */
  kind: 'columns' | 'bars' | 'pie';
  points: readonly Point[];
  /** Its texts stand as they are, in every language, also where one of them is a translation key. */
  isPlain?: boolean;
}

export interface Point {
  /** A translation key or a finished text. */
  text: string;
  value: number;
  /** "#" and six digits; without it, one of ours. */
  colour?: string;
  /** Which one of ours; without it, they take turns. */
  look?: Look;
}

/** A row of the lists behind the course selectors. */
export interface ReportListRow {
  TableFlag: number | string;
  Ref_Id: number | string;
  Name: string;
}

/** Rows whose field `status` says what it says on all pages; a column with `isTranslated` shows it. */
export const inWords = (rows: readonly Row[], status: string): Row[] =>
  rows.map((row) => ({ ...row, [status]: standingOf(row[status]).text }));
