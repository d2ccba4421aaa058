/*
 * Merges the server's answer about the library into the rows on the phone. The learner's known
 * documents are matched by id and renewed, and what is left of the answer is added as new. Rows of
 * other learners pass through unchanged. Matching uses up the `told` map, so the known rows have
 * to be handled before the added ones.
 */
import { isSame } from '@/wire/answers';
import { type Owner, ownerFields, pick } from './owner';
import type { LibraryDocumentRow, LibraryList, LibraryTopicRow } from './records';

/** The library as the server sends it. */
export interface LibraryNews {
  topicList?: Omit<LibraryTopicRow, 'Active' | 'Ref_UserId' | 'Ref_Domain_ID'>[] | null;
  documentList?: Pick<LibraryDocumentRow, 'id' | 'LastVersionDate' | 'RatingOption'>[] | null;
}

/** What the phone knows better than any answer. */
const ownFields = [
  'IsDownloadedOffline',
  'newUpdatedPath',
  'unzipContent',
  'fileName',
  'dUrl',
  'localPath',
] as const;

const labels = { '0': 'DOWNLOADOFFLINE', pending: 'DOWNLOADING', '1': 'VIEWOFFLINE' } as const;

/** The phone's library with the server's news in it. `outdated` are documents that have a newer version. */
export function mergeLibrary(
  list: LibraryList,
  news: LibraryNews,
  owner: Owner,
  translate: (key: string) => string,
): { list: LibraryList; outdated: LibraryDocumentRow[] } {
  const whose = ownerFields(owner);
  const isOwn = ({ Ref_UserId }: LibraryDocumentRow) => isSame(Ref_UserId, owner.userId);
  const told = new Map(news.documentList?.map((row) => [String(row.id), row]));
  const outdated: LibraryDocumentRow[] = [];

  const renewed = (known: LibraryDocumentRow): LibraryDocumentRow => {
    const row = told.get(String(known.id));
    // A document that the answer doesn't name is only switched off. Its row and download fields
    // stay, ready for when it is named again.
    if (!row) return { ...known, Active: '0' };
    told.delete(String(known.id));
    const own = pick(known, ownFields);
    // A row without a date is never outdated, as there is nothing to compare.
    const isOutdated = !!known.courseUpdatedDate && row.LastVersionDate > known.courseUpdatedDate;
    if (isOutdated) {
      outdated.push(known);
      // `own` is a fresh object from `pick`, so the row just pushed to `outdated` still has its
      // old path and flag.
      Object.assign(own, { IsDownloadedOffline: '0', newUpdatedPath: '' });
    }
    // The order decides: the server's fields replace the known ones, then the phone's own download
    // fields go on top.
    const merged = { ...known, ...row, ...own } as LibraryDocumentRow;
    return {
      ...merged,
      RatingOption: row.RatingOption?.length ? row.RatingOption : known.RatingOption,
      courseUpdatedDate: row.LastVersionDate,
      showingDocuemntText: translate(labels[merged.IsDownloadedOffline]),
      Active: '1',
    };
  };

  // Has to be read before `renewed` starts deleting from `told`. An empty or absent document list
  // renews nothing, or else it would switch off the learner's whole library.
  const isKnown = told.size > 0;
  const known = list.documentList.map((row) => (isKnown && isOwn(row) ? renewed(row) : row));
  const added = [...told.values()].map(
    (row) =>
      ({
        unzipContent: [],
        ...row,
        ...whose,
        newUpdatedPath: '',
        IsDownloadedOffline: '0',
        Active: '1',
        IsSyn: '1',
        showingDocuemntText: translate(labels['0']),
      }) as unknown as LibraryDocumentRow,
  );
  const topics = (news.topicList ?? []).map(
    (topic) => ({ ...topic, ...whose, Active: '1' }) as LibraryTopicRow,
  );
  return {
    list: {
      ...list,
      topicList: topics.length > 0 ? topics : list.topicList,
      documentList: [...known, ...added],
    },
    outdated,
  };
}
