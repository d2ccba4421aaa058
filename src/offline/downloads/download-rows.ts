import { isSame } from '@/wire/answers';
import { eachCourse, eachStep, type Edits } from '../store/local-store';
import type {
  Downloadable,
  Downloaded,
  DownloadManagerEntry,
  LibraryDocumentRow,
  LocalCourse,
  LocalStep,
} from '../store/records';
import {
  courseDownload,
  documentDownload,
  downloadsFolder,
  isOwnedBy,
  isSameDownload,
  stepDownload,
  type Download,
  type DownloadKind,
  type DownloadPlace,
} from './download';

type Row = LocalCourse | LocalStep | LibraryDocumentRow;
/** Gets a row, and the download that it is about. */
type Edit = <R extends Row>(row: R, download: Download) => R;

const editsOf: Record<DownloadKind, (edit: Edit) => Edits> = {
  course: (edit) => ({
    'courseList.json': eachCourse((row) => edit(row, courseDownload(row))),
  }),
  step: (edit) => ({
    'LPWithCourseDetails.json': eachStep((row) => edit(row, stepDownload(row))),
  }),
  document: (edit) => ({
    'libraryList.json': (library) => ({
      ...library,
      documentList: library.documentList.map((row) => edit(row, documentDownload(row))),
    }),
  }),
};

/** What a row says of its download. */
export interface DownloadState {
  fileName: string;
  localPath: string;
  dUrl?: string;
  newUpdatedPath?: string;
  unzipContent?: unknown[] | '';
}

const flagOf = ({ kind }: Download) => (kind === 'course' ? 'IsDownloaded' : 'IsDownloadedOffline');

/** Says in the rows of a download how it stands. What plays stays there until the new one has come. */
export function markRows(download: Download, downloaded: Downloaded, state: DownloadState): Edits {
  const flag = flagOf(download);
  return editsOf[download.kind]((row, its) =>
    isSameDownload(its, download) && !(downloaded === 'pending' && row.newUpdatedPath)
      ? { ...row, ...state, [flag]: downloaded }
      : row,
  );
}

/** Says in a learner's rows of a course, also those in paths, that what lies in the folder is an older version. */
export function outdateRows({ id, ...owner }: Download, localPath: string): Edits {
  const outdate: Edit = (row, its) =>
    row.localPath === localPath && isSame(its.id, id) && isOwnedBy(its, owner)
      ? { ...row, [flagOf(its)]: '0' }
      : row;
  return { ...editsOf.course(outdate), ...editsOf.step(outdate) };
}

/**
 * Takes a folder away from everything that stood on it, whoever had downloaded that. It is known by its place
 * below the device's file folder, or by the whole path of what was opened in it. "pending": it has still to go,
 * at the next start if need be.
 */
export function releaseRows(
  folder: { localPath: string } | { newUpdatedPath: string },
  DownloadStatus: DownloadManagerEntry['DownloadStatus'] = '',
): Edits {
  const [[name, path]] = Object.entries(folder) as [['localPath' | 'newUpdatedPath', string]];
  // The folder, or a file in it.
  const names = path.split('/').slice(-2);
  const release =
    (state: object): Edit =>
    (row) =>
      row[name] === path ? { ...row, newUpdatedPath: '', ...state } : row;
  return {
    ...editsOf.course(release({ IsDownloaded: '0' })),
    ...editsOf.step(release({ IsDownloadedOffline: '0' })),
    ...editsOf.document(release({ IsDownloadedOffline: '0', unzipContent: '' })),
    'downloadManager.json': (entries) =>
      entries.map((entry) =>
        entry.FolderName && names.includes(folderName(entry))
          ? { ...entry, DownloadStatus, IsDownloaded: 0, IsDeleted: 1 }
          : entry,
      ),
  };
}

/** Earlier versions of the app left blanks in the list alone. */
const folderName = ({ FolderName }: DownloadManagerEntry) => FolderName.replace(/\s/g, '');

/**
 * Where an entry of the list lies, below the device's file folder. On iPhones earlier versions put it beside the
 * folder of all downloads; then its row says so.
 */
export function folderOf(entry: DownloadManagerEntry, rows: readonly Downloadable[] = []): string {
  const name = entry.FolderName && folderName(entry);
  const isBeside = rows.some(({ localPath }) => localPath === name);
  return name && (isBeside ? name : `${downloadsFolder}/${name}`);
}

const moduleOf = ({ kind }: Download) => (kind === 'document' ? 'Library' : 'Elearn');

/** Brings a download's entry in the list of downloads up to date, or adds it. */
export function listDownload(
  entries: DownloadManagerEntry[],
  download: Download,
  { FolderName, fileName }: DownloadPlace,
  state: Pick<DownloadManagerEntry, 'DownloadStatus' | 'IsDownloaded'> &
    Partial<DownloadManagerEntry>,
): DownloadManagerEntry[] {
  const Module = moduleOf(download);
  const isEntry = (entry: DownloadManagerEntry) =>
    entry.FolderName === FolderName && entry.Module === Module && isOwnedBy(entry, download);
  const entry: DownloadManagerEntry = {
    FilePath: '',
    FolderName,
    downloadProgress: '',
    size: '',
    Ref_UserId: download.Ref_UserId,
    Ref_Domain_ID: download.Ref_Domain_ID,
    Module,
    fileType: fileName.slice(fileName.lastIndexOf('.') + 1),
    ...entries.find(isEntry),
    FileName: download.name,
    courseid: download.id,
    IsDeleted: 0,
    ...state,
  };
  const at = entries.findIndex(isEntry);
  return at < 0 ? [...entries, entry] : entries.with(at, entry);
}
