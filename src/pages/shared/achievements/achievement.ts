import type { Certificate } from '@/core/learning/certificates';
import { readText } from '@/wire/answers';

/** Something that a learner has finished, as the server lists it. */
export interface CertificateRow {
  /** Of a class with its batch behind "~". */
  ObjectName: string;
  CertificateDate: string;
  /** "LMS", "AMS" or "LP"; anything else is a class. */
  ModuleType: string;
  ModuleID?: string | number;
  Score?: string | number | null;
  /** The file, where one lies ready. */
  CertificateUrl?: string | null;
}

const kinds = new Map<string, Certificate['ModuleType']>([
  ['LMS', 'LMS'],
  ['AMS', 'AMS'],
  ['LP', 'LearningPath'],
]);

export function certificateOf(row: CertificateRow): Certificate {
  const ModuleType = kinds.get(row.ModuleType) ?? 'TMS';
  const name = readText(row.ObjectName);
  return {
    ModuleType,
    ModuleName: ModuleType === 'TMS' ? name.split('~')[0]! : name,
    ModuleDate: row.CertificateDate,
    ModuleScore: row.Score ?? null,
    ModuleID: row.ModuleID ?? 0,
  };
}
