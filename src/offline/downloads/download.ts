import type { Id } from '@/core/learning/courses/course-record';
import { isFile } from '@/core/learning/launch/launch-rules';
import { courseType } from '@/wire/launch-data';
import { md5Hex } from '@/wire/signing';
import { isSame } from '@/wire/answers';
import type { LibraryDocumentRow, LocalCourse, LocalStep, Owned } from '../store/records';

export type DownloadKind = 'course' | 'step' | 'document';

/** What a learner takes along. */
export interface Download extends Owned {
  kind: DownloadKind;
  id: Id;
  name: string;
  /** "SCORM Course" and so on; of a document its kind, such as "zip". */
  type: string;
  /** As the server gives it. */
  url: string;
  /** The date of the content. */
  version: string;
  /** The learning path that holds a step. */
  learningPathId?: Id;
}

const ownerOf = ({ Ref_UserId, Ref_Domain_ID }: Owned): Owned => ({ Ref_UserId, Ref_Domain_ID });

export const courseDownload = (course: LocalCourse): Download => ({
  kind: 'course',
  id: course.id,
  name: course.name,
  type: course.type,
  url: course.downloadURL ?? '',
  version: course.courseUpdatedDate ?? '',
  ...ownerOf(course),
});

export const stepDownload = (step: LocalStep): Download => ({
  kind: 'step',
  id: step.ModuleID,
  name: step.ModuleName,
  type: step.ModuleType ?? '',
  url: String(step['ModuleDownloadUrl'] ?? ''),
  version: String(step['ModuleUpdatedDate'] ?? ''),
  learningPathId: step.Ref_LearningPath_ID,
  ...ownerOf(step),
});

export const documentDownload = (document: LibraryDocumentRow): Download => ({
  kind: 'document',
  id: document.id,
  name: document.name,
  type: document.type,
  url: document.downloadurl ?? '',
  version: document.LastVersionDate,
  ...ownerOf(document),
});

export const isOwnedBy = (row: Owned, { Ref_UserId, Ref_Domain_ID }: Owned): boolean =>
  isSame(row.Ref_UserId, Ref_UserId) && isSame(row.Ref_Domain_ID, Ref_Domain_ID);

export const isSameDownload = (one: Download, other: Download): boolean =>
  one.kind === other.kind &&
  isSame(one.id, other.id) &&
  isSame(one.learningPathId, other.learningPathId) &&
  isOwnedBy(one, other);

/** A course is one, wherever it is downloaded: in the learner's list or in a path. */
export const isSameContent = (one: Download, other: Download): boolean =>
  (one.kind === 'document') === (other.kind === 'document') &&
  isSame(one.id, other.id) &&
  isOwnedBy(one, other);

export const isPackage = (type: string): boolean =>
  ['SCORMCOURSE', 'MICROLEARNINGCOURSE', 'ZIP'].includes(courseType(type));

/** Only what can open without a network is worth a download: no videos of other sites, no links. */
export function canTakeAlong(type: string | null, url: string | null | undefined): boolean {
  if (!url || /(youtube\.com|youtu\.be|vimeo\.com)\//i.test(url)) return false;
  return isFile(type) || isPackage(type ?? '');
}

/** The folder of all downloads, below the device's file folder. */
export const downloadsFolder = 'downloadedpackeged';

export interface DownloadPlace {
  FolderName: string;
  /** The folder with those above it, from the device's file folder on. */
  localPath: string;
  fileName: string;
}

/** A name that addresses and file systems take as it stands. */
const plainName = (text: string) =>
  text
    .replace(/\s/g, '')
    .replace(/[^\p{L}\p{N}._-]/gu, '_')
    .slice(-60);

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * Every version of every file has a folder of its own: courses and documents may have one name, and what
 * somebody can open is never written over.
 */
export function placeOf(address: string, version: string): DownloadPlace {
  const path = address.replace(/[?#].*$/s, '');
  const [folder = '', file = ''] = path.split('/').slice(-2).map(decoded);
  const FolderName = `${plainName(folder)}-${md5Hex(`${path} ${version}`).slice(0, 12)}`;
  return {
    FolderName,
    localPath: `${downloadsFolder}/${FolderName}`,
    fileName: plainName(file) || 'file',
  };
}
