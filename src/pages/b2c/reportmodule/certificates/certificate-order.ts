/*
 * Sorts certificates by name or by day, into a new array, so that the caller's rows keep their
 * order.
 */
import { readDay } from '@/wire/answers';
import type { CertificateRow } from '@/pages/shared/achievements/achievements.exports';

/**
 * Without a readable day the time is 0, the start of 1970, which puts the row behind later ones.
 */
const timeOf = ({ CertificateDate }: CertificateRow) => readDay(CertificateDate)?.getTime() ?? 0;

/** "1": A to Z, "2": Z to A, anything else: the newest first. */
export function ordered(rows: readonly CertificateRow[], order: string): CertificateRow[] {
  const byName = (one: CertificateRow, other: CertificateRow) =>
    one.ObjectName.localeCompare(other.ObjectName);
  if (order === '1') return [...rows].sort(byName);
  if (order === '2') return [...rows].sort((one, other) => byName(other, one));
  return [...rows].sort((one, other) => timeOf(other) - timeOf(one));
}
