/** A row of one of the tables; fields that are not named here are left as they are. */
export type Row = Record<string, unknown>;

/** What the hosting page puts into local storage before a run, and takes back after it. */
interface Tables {
  scormTable: Row[];
  coursedata: Row & { courses: Row[] };
  UserCourseStatusDetails: Row[];
  UserCourseStatusDetailsHistory: Row[];
}

/** Fails when the page has not put the table there. */
export const read = <Name extends keyof Tables>(name: Name): Tables[Name] =>
  JSON.parse(localStorage.getItem(name) ?? '') as Tables[Name];

/** Gives the table as it stands now. */
export function change<Name extends keyof Tables>(
  name: Name,
  edit: (table: Tables[Name]) => Tables[Name],
): Tables[Name] {
  const table = edit(read(name));
  localStorage.setItem(name, JSON.stringify(table));
  return table;
}

export const fill = (rows: Row[], isOwn: (row: Row) => boolean, values: Row): Row[] =>
  rows.map((row) => (isOwn(row) ? { ...row, ...values } : row));

/** Does each row name these ids, as numbers or as text? */
export const has =
  (ids: Row) =>
  (row: Row): boolean =>
    Object.entries(ids).every(([name, id]) => String(row[name]) === String(id));
