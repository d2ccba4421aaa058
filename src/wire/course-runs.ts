interface NumberedRow {
  cmiID?: unknown;
  communicationID?: unknown;
}

/** The number after the highest one that is taken. */
export const nextNumber = (taken: readonly unknown[]): number =>
  taken.reduce<number>((highest, number) => Math.max(highest, Number(number) || 0), 0) + 1;

/**
 * Gives the rows of a run that the server has no numbers for the next free ones of the whole table. With
 * nothing to do it gives back the table itself.
 */
export function numberRun<Row extends NumberedRow>(
  table: Row[],
  isOwn: (row: Row) => boolean,
): Row[] {
  const first = table.find(isOwn);
  if (!first || (Number(first.cmiID) && Number(first.communicationID))) return table;
  const numbers = {
    cmiID: nextNumber(table.map(({ cmiID }) => cmiID)),
    communicationID: nextNumber(table.map(({ communicationID }) => communicationID)),
  };
  return table.map((row) => (isOwn(row) ? { ...row, ...numbers, IsSyn: '0' } : row));
}

/** Every version of the app that reads a phone's rows counts these three spellings, and no others. */
const isWord = (word: string) => (status: unknown) =>
  [word, word.toLowerCase(), word.toUpperCase()].includes(String(status));

export const isPassed = isWord('Passed');
export const isFailed = isWord('Failed');
const isCompleted = isWord('Completed');

export const isCompletedOrPassed = (status: unknown): boolean =>
  isCompleted(status) || isPassed(status);
