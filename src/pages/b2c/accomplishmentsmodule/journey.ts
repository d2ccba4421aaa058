import { readText, rowsOf } from '@/wire/answers';
import type { Achievement } from '@/pages/shared/achievements/achievements.module';

/** Something that the learner has finished. */
export interface JourneyRow {
  Name: string;
  RawScore: string | number | null;
  courseCompletionDate: string;
  moduleType: string;
  year?: string | number | null;
}

/** What the server has counted, such as "Courses: 12". */
export interface SummaryRow {
  Title: string;
  Value: string | number;
}

export type MyJourneyRecord = { JourneyData?: JourneyRow[]; OverallData?: SummaryRow[] }[];

export interface Journey {
  OverallData: SummaryRow[];
  years: { year: string; entries: Achievement[] }[];
}

const isNumber = (year: string) => /^-?\d+$/.test(year);

/** The years in their order; such as are no numbers come last. Half an answer counts as none. */
export function journeyOf(answer: MyJourneyRecord | null): Journey {
  const [{ JourneyData, OverallData } = {}] = rowsOf<MyJourneyRecord[number]>(answer ?? []);
  if (!JourneyData || !OverallData) return { OverallData: [], years: [] };
  const years = new Map<string, Achievement[]>();
  for (const row of rowsOf<JourneyRow>(JourneyData)) {
    const year = String(row.year ?? '');
    if (!year) continue;
    const entries = years.get(year) ?? [];
    years.set(year, entries);
    entries.push({
      type: row.moduleType,
      name: readText(row.Name),
      date: row.courseCompletionDate,
      score: row.RawScore,
    });
  }
  const names = [...years.keys()];
  const ordered = [
    ...names.filter(isNumber).sort((one, other) => Number(one) - Number(other)),
    ...names.filter((year) => !isNumber(year)),
  ];
  return {
    OverallData: rowsOf(OverallData),
    years: ordered.map((year) => ({ year, entries: years.get(year)! })),
  };
}
