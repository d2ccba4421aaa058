import { isSame } from '@/wire/answers';
import type { MasterOption, ReportMasterField } from './team-records';

/** One field with the options that fit the choices before it, and what is chosen: "0" for nothing. */
export interface MasterFilter {
  name: string;
  value: string;
  options: readonly MasterOption[];
}

/** A choice that its field no longer offers counts for nothing. */
export function mastersOf(
  fields: readonly ReportMasterField[],
  chosen: Readonly<Record<string, string>>,
): MasterFilter[] {
  const filters: MasterFilter[] = [];
  for (const { KeyName, HasParent, FilterCol } of fields) {
    const parent = filters.at(-1)?.value ?? '0';
    const isNarrowed = isSame(HasParent, 1) && parent !== '0';
    const options = (FilterCol ?? []).filter((one) => !isNarrowed || isSame(one.ParentID, parent));
    const value = chosen[KeyName] ?? '0';
    const isOffered = options.some(({ ID }) => isSame(ID, value));
    filters.push({ name: KeyName, value: isOffered ? value : '0', options });
  }
  return filters;
}

/** As the server reads them: each value with a comma behind it. */
export const masterIds = (filters: readonly MasterFilter[]): string =>
  filters.map(({ value }) => `${value},`).join('');

/** "2021-03-05", as a date field has it, as "5/3/2021". */
export function dateText(day: string): string {
  const [year, month, date] = day.split('-').map(Number);
  return year ? `${date}/${month}/${year}` : '';
}

/** A range that begins must end, too, and not before. */
export const isRange = (from: string, to: string): boolean => !from || (!!to && from <= to);
