import type { DownloadManagerEntry } from '@/offline/store/records';
import { readWord } from '@/wire/answers';

const units = ['Kb', 'Mb', 'Gb'];

/** "500 Bytes", "2.00 Kb"; a size that nobody knows counts as 0. */
export function FileSize(size: unknown): string {
  const bytes = Number(size) || 0;
  if (bytes < 1024) return `${bytes} Bytes`;
  const power = units.findIndex((_, at) => bytes < 1024 ** (at + 2));
  return power < 0 ? '' : `${(bytes / 1024 ** (power + 1)).toFixed(2)} ${units[power]}`;
}

const icons: Record<string, string> = {
  pdf: 'pdf',
  zip: 'zip',
  doc: 'word',
  docx: 'word',
  xls: 'xls',
  xlsx: 'xls',
  ppt: 'ppt',
  pptx: 'ppt',
  png: 'image',
  jpg: 'image',
  jpeg: 'image',
  bmp: 'image',
  mp3: 'mp3',
  mp4: 'mp4',
};

/** The classes by which style sheets of organisations draw a file and its module. */
export function fileIcon(fileType: string): string {
  const icon = icons[readWord(fileType)];
  return icon ? `${icon}_download` : '';
}

export const ModuleType = (module: DownloadManagerEntry['Module']): string =>
  ['Elearn', 'Library', 'assess'].includes(module)
    ? `course_down_icon breadCrumb_${module.toLowerCase()}`
    : '';

/** A package that two learning paths or learners share takes its space once. */
export function totalSize(entries: readonly DownloadManagerEntry[]): number {
  const sizes = new Map(entries.map(({ FolderName, size }) => [FolderName, Number(size) || 0]));
  return [...sizes.values()].reduce((sum, size) => sum + size, 0);
}
