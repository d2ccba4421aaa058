import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { filter, map } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { LibraryTopicService } from '@/core/learning/library/library-topic-service';
import { environment } from '@/environments/environment';
import { cipherKey, clientServerDecrypt } from '@/wire/client-server-cipher';
import { utcDateTime } from '@/wire/times';
import { documentDownload, isPackage } from './downloads/download';
import { DownloadQueue } from './downloads/download-queue';
import { notStored } from './in-time';
import { type LibraryNews, mergeLibrary } from './store/library-merge';
import { LocalStore } from './store/local-store';
import { pointsRow } from './store/points-row';
import type { LibraryDocumentRow, LibraryList } from './store/records';
import { Sender } from './sync/sender';

/**
 * The library's documents on a phone, and the points that learners earn with them, for other parts of the system,
 * which may call it by these names.
 */
@Injectable()
export class OfflineLibrarySharedDataService extends BaseService {
  private readonly downloads = inject(DownloadQueue);
  private readonly library = inject(LibraryTopicService);
  private readonly sender = inject(Sender);
  private readonly store = inject(LocalStore);
  private readonly translate = inject(TranslateService);

  /** Says "zipdownload" when the content of an archive is there. */
  readonly downloadAnnounced$ = this.downloads.ended.pipe(
    filter(
      ({ download, done }) => done && download.kind === 'document' && isPackage(download.type),
    ),
    map(() => 'zipdownload'),
  );

  /** Takes over the server's library. Without an answer it is the phone's; rejects when that has none. */
  async setOfflineLibraryData(domainId: Id): Promise<LibraryList> {
    const { userId } = this._baseServiceHelper._appSessionObject;
    const owner = { userId, domainId: String(domainId) };
    const text = (key: string) => this.translate.instant(key) as string;
    let list: LibraryList | undefined;
    let outdated: LibraryDocumentRow[] = [];
    try {
      list = await this.sender.fetch(
        () => this.library.getLibrary(domainId),
        (answer) => {
          const news = readLibrary(answer);
          return this.store.change('libraryList.json', (stored) => {
            const merged = mergeLibrary(stored, news, owner, text);
            outdated = merged.outdated;
            return merged.list;
          });
        },
      );
      for (const { localPath } of outdated) {
        if (localPath) this.downloads.discard(localPath).catch(console.warn);
      }
    } catch (error) {
      console.warn(error);
      list = await this.store.find('libraryList.json');
    }
    if (!list) throw notStored();
    this.library.livelibrarydetailsdata = list;
    return list;
  }

  /** True once the document can be read without a network; it has earned its points then. */
  async downloadFileQueue(document: LibraryDocumentRow): Promise<boolean> {
    const done = await this.downloads.downloadFileQueue(documentDownload(document));
    this.library.livelibrarydetailsdata = await this.store.read('libraryList.json');
    return done;
  }

  /** Keeps points until the server has them. */
  async PointsTablejson(
    userId: Id,
    objectId: Id,
    domainId: Id,
    moduleType: string,
    moduleStatus: string,
  ): Promise<void> {
    const row = pointsRow(userId, objectId, domainId, moduleType, moduleStatus);
    await this.store.change('PointsTableList.json', (rows) => [...rows, row]);
  }

  async synDataWithDatabseForPoint(): Promise<string> {
    const { points } = await this.sender.send(['points']);
    if (points === 'failed') throw new Error('all points post to server');
    return points === 'none' ? 'no data found' : 'all points post to server';
  }

  getCurrentDateTime(): string {
    return utcDateTime();
  }
}

/** The server enciphers the library; a refusal is a plain text. */
function readLibrary(answer: unknown): LibraryNews {
  let library = answer;
  if (typeof answer === 'string') {
    library = JSON.parse(clientServerDecrypt(answer, cipherKey(environment.libraryKey)));
  }
  if (!Array.isArray((library as LibraryNews | null)?.documentList))
    throw new Error(String(answer));
  return library as LibraryNews;
}
