import { rowsOf } from '@/wire/answers';
import type { Certificate } from '@/core/learning/certificates';
import { certificateOf } from '@/pages/shared/achievements/achievements.exports';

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
  years: { year: string; entries: Certificate[] }[];
}

/** The years in their order; such as are no numbers come last. Half an answer counts as none. */
export function journeyOf(answer: MyJourneyRecord | null): Journey {
  const [{ JourneyData, OverallData } = {}] = rowsOf<MyJourneyRecord[number]>(answer ?? []);
  if (!JourneyData || !OverallData) return { OverallData: [], years: [] };
  // What has numbers for names gives them in their order, and all other names behind them.
  const years: Record<string, Certificate[]> = {};
  for (const row of rowsOf<JourneyRow>(JourneyData)) {
    if (!row.year) continue;
    const certificate = certificateOf({
      ModuleType: row.moduleType,
      ObjectName: row.Name,
      CertificateDate: row.courseCompletionDate,
      Score: row.RawScore,
    });
    (years[row.year] ??= []).push(certificate);
  }
  return {
    OverallData: rowsOf(OverallData),
    years: Object.entries(years).map(([year, entries]) => ({ year, entries })),
  };
}
