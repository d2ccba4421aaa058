const partsOf = (day: string) => day.split('-').map(Number) as [number, number, number];

const dayOf = (date: Date): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');

/** Investors count as grown up in the year in which they come of age, distributors from the day on. */
export const latestBirth = (who: 'investor' | 'distributor', now = new Date()): string =>
  who === 'investor'
    ? `${now.getFullYear() - 18}-12-31`
    : dayOf(new Date(now.getFullYear() - 18, now.getMonth(), now.getDate()));

// The server takes a day of birth ("2001-02-03") in three forms. Each names the day that was picked,
// wherever that was.

/** "Sat Feb 03 2001 00:00:00 GMT+0100 (...)" */
export function localText(day: string): string {
  const [year, month, date] = partsOf(day);
  return new Date(year, month - 1, date).toString();
}

/** "03/02/2001" */
export const slashed = (day: string): string => day.split('-').reverse().join('/');

/** "2001-02-03T00:00:00.000Z" */
export const utcText = (day: string): string => `${day}T00:00:00.000Z`;
