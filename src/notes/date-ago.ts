import { readTime } from './panel-entries';

const units = [
  ['year', 31_536_000],
  ['month', 2_592_000],
  ['week', 604_800],
  ['day', 86_400],
  ['hour', 3_600],
  ['minute', 60],
  ['second', 1],
] as const;

/** How old something is: "2 minutes ago". A time that nobody can read stays as it is. */
export function dateAgo(stamp: string, justNow: string, language: string): string {
  const age = Math.trunc((Date.now() - readTime(stamp)) / 1000);
  // Also when the server's clock is ahead.
  if (age < 29) return justNow;
  const [unit, length] = units.find(([, seconds]) => age >= seconds) ?? [];
  if (!unit) return stamp;
  return new Intl.RelativeTimeFormat(language).format(-Math.floor(age / length), unit);
}
