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

/** The years in their order; such as are no numbers come last. Half an answer counts as none. */
export function journeyOf(answer: MyJourneyRecord | null): Journey {
  const [{ JourneyData, OverallData } = {}] = rowsOf<MyJourneyRecord[number]>(answer ?? []);
  if (!JourneyData || !OverallData) return { OverallData: [], years: [] };
  // What has numbers for names gives them in their order, and all other names behind them.
  const years: Record<string, Achievement[]> = {};
  for (const row of rowsOf<JourneyRow>(JourneyData)) {
    if (!row.year) continue;
    (years[row.year] ??= []).push({
      type: row.moduleType,
      name: readText(row.Name),
      date: row.courseCompletionDate,
      score: row.RawScore,
    });
  }
  return {
    OverallData: rowsOf(OverallData),
    years: Object.entries(years).map(([year, entries]) => ({ year, entries })),
  };
}
