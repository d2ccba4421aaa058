/*
 * Reads the organisation's JSON setting and looks for an entry that names a master of the
 * learner's together with its value.
 */
import type { UserMasterRow } from './sign-in-result';

type ExemptMasters = Record<string, { data: string }[]>;

/** Whether the organisation spares people with one of these masters the second factor. */
export function isExempt(setting: string, masters: UserMasterRow[] | undefined): boolean {
  if (['', '-', 'NA'].includes(setting)) return false;
  const same = (one: string | undefined, other: string | undefined) =>
    one?.toLowerCase() === other?.toLowerCase();
  try {
    return (JSON.parse(setting) as ExemptMasters[]).some((exempt) => {
      // Only the first key of an entry is read, so two masters need two entries.
      const [name, values] = Object.entries(exempt)[0] ?? [];
      const own = masters?.find((row) => same(row.UserMaster_Name, name));
      return !!own && !!values?.some(({ data }) => same(data, own.UserMasterData_Name));
    });
  } catch {
    return false;
  }
}
