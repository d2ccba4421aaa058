import type { IsOwn } from '@/logging/own-rows';
import { isUnsent } from './store/owner';
import type { LocalCourse, LocalPath } from './store/records';

type Row = Record<string, unknown>;

/** Rows carry `IsSyn` "0", scans `isSync` "0", until the server has them. */
const isWaiting = (row: Row): boolean => isUnsent(row) || String(row['isSync']) === '0';

/** These wait by standing in their file at all. */
const queue = 'OffileStoreLearningpathIDStatus.json';

/**
 * What the server lacks of a file, for a phone that is emptied: the downloads in it are gone. Undefined when
 * it has all of it.
 */
export function unsentPart(name: string, value: unknown): unknown {
  // A write that was cut off.
  if (name.endsWith('.new')) return undefined;
  const { courses } = (value ?? {}) as { courses?: LocalCourse[] };
  if (Array.isArray(courses)) {
    const left = courses
      .filter(isUnsent)
      .map((course) => ({ ...course, IsDownloaded: '0', newUpdatedPath: '' }));
    return left.length > 0 ? { topics: [], courses: left } : undefined;
  }
  if (!Array.isArray(value)) return undefined;
  const rows = name === queue ? (value as Row[]) : (value as Row[]).filter(isWaiting);
  if (rows.length === 0) return undefined;
  return name === 'LPWithCourseDetails.json' ? rows.map(withoutDownloads) : rows;
}

/** The same without the rows of one learner, who gives theirs up. */
export function unsentOfOthers(name: string, value: unknown, isOwn: IsOwn): unknown {
  const isOther = (row: Row) => !isOwn(row);
  const { courses } = (value ?? {}) as { courses?: unknown[] };
  const others = Array.isArray(courses)
    ? { topics: [], courses: (courses as Row[]).filter(isOther) }
    : Array.isArray(value) && (value as Row[]).filter(isOther);
  return unsentPart(name, others);
}

/** A path whose steps can be downloaded again. */
export const withoutDownloads = (path: Row): LocalPath => ({
  ...(path as LocalPath),
  StepDetails: ((path as LocalPath).StepDetails ?? []).map((step) => ({
    ...step,
    IsDownloadedOffline: '0',
    newUpdatedPath: '',
  })),
});
