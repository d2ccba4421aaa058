/**
 * How the server's answers are read. Servers of several ages write the same thing in several ways, so what
 * a field means is decided here, and nowhere by comparing its text.
 */

/** The rows of a list. An answer that is no list is a failure; rows that hold nothing are left out. */
export function rowsOf<Row>(answer: unknown): Row[] {
  if (!Array.isArray(answer)) throw new Error('The server sent no list.');
  return answer.filter((row) => typeof row === 'object' && row !== null) as Row[];
}

/** What a field says, to show it: numbers count as texts, all else that is no text as empty. */
export function readText(value: unknown): string {
  if (typeof value === 'number') return String(value);
  return typeof value === 'string' ? value.trim() : '';
}

/** A score, to show it: servers tell "66.6666667". */
export function readScore(value: unknown): string {
  const text = readText(value);
  return String(Math.round(Number(text || NaN) * 100) / 100 || text);
}

/** A word of the server's, to compare it: "In Progress", "InProgress" and "INPROGRESS " are one. */
export const readWord = (value: unknown): string =>
  readText(value).replace(/\s/g, '').toLowerCase();

/** Whether two ids are one: they arrive as numbers or as texts. */
export const isSame = (one: unknown, other: unknown): boolean => String(one) === String(other);

/** "Yes", "True", "Y" and 1 in any letters; "False", "0", "No" and whatever is missing say no. */
export const readFlag = (value: unknown): boolean =>
  value === true || ['yes', 'y', 'true', '1'].includes(readWord(value));

/** "No", "False", "N" and 0: only a word takes something away, what is missing doesn't. */
export const readDenial = (value: unknown): boolean =>
  value === false || ['no', 'n', 'false', '0'].includes(readWord(value));

/** Servers refuse what they are sent in words, too; any others say that they have it. */
export const readRefusal = (answer: unknown): boolean =>
  answer === false || ['false', 'failed'].includes(readWord(answer));

/**
 * "2027-01-31", perhaps with a time, and "31/01/2027", as local time. Null for other texts, and for the
 * years before 1901, by which servers say that there is no date.
 */
export function readDay(value: unknown): Date | null {
  const given = readText(value);
  const [, isoYear, isoMonth, isoDay] = /^(\d{4})-(\d\d)-(\d\d)/.exec(given) ?? [];
  const [, date = isoDay, month = isoMonth, year = isoYear] =
    /^(\d{1,2})\/(\d{1,2})\/(\d{4})/.exec(given) ?? [];
  if (!date || Number(year) < 1901) return null;
  const [, hours = '0', minutes = '0', half = ''] =
    /[T\s](\d{1,2}):(\d\d)(?::\d\d)?(?:\.\d+)?\s*([AP]M)?/i.exec(given) ?? [];
  const hour = half ? (Number(hours) % 12) + (/p/i.test(half) ? 12 : 0) : Number(hours);
  const read = new Date(Number(year), Number(month) - 1, Number(date), hour, Number(minutes));
  // 31/02 and the like are no days.
  return read.getMonth() === Number(month) - 1 ? read : null;
}
