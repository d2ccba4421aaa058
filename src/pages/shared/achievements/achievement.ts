import type { Certificate } from '@/core/learning/certificates';
import { readText } from '@/wire/answers';

/** Something that a learner has finished. */
export interface Achievement {
  /** "LMS", "AMS" or "LP"; anything else is a class. */
  type: string;
  /** Of a class with its batch behind "~". */
  name: string;
  date: string;
  score?: string | number | null;
  id?: string | number;
}

/** The same as the server's lists of certificates have it. */
export interface CertificateRow {
  ObjectName: string;
  CertificateDate: string;
  ModuleType: string;
  ModuleID?: string | number;
  Score?: string | number | null;
  /** The file, where one lies ready. */
  CertificateUrl?: string | null;
}

export const achievementOf = (row: CertificateRow): Achievement => ({
  type: row.ModuleType,
  name: readText(row.ObjectName),
  date: row.CertificateDate,
  score: row.Score ?? null,
  id: row.ModuleID ?? 0,
});

const kinds = new Map<string, Certificate['ModuleType']>([
  ['LMS', 'LMS'],
  ['AMS', 'AMS'],
  ['LP', 'LearningPath'],
]);

/** What its certificate says. */
export function certificateOf({ type, name, date, score, id }: Achievement): Certificate {
  const kind = kinds.get(type) ?? 'TMS';
  return {
    ModuleType: kind,
    ModuleName: kind === 'TMS' ? name.split('~')[0]! : name,
    ModuleDate: date,
    ModuleScore: score ?? null,
    ModuleID: id ?? 0,
  };
}
