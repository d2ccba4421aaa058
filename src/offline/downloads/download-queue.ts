import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { CommonService, ModalService } from '@/appservices';
import { encodeAddress, FileManagerService } from '@/core/files/file-manager-service';
import type { Id } from '@/core/learning/courses/course-record';
import { Device, type TransferProgress } from '@/device/device';
import { activityLog } from '@/logging/activity-log';
import { isInteractive } from '@/wire/launch-data';
import { isSame } from '@/wire/answers';
import { LocalStore } from '../store/local-store';
import { TrackingStore } from '../store/tracking-store';
import { pointsRow } from '../store/points-row';
import { Sender } from '../sync/sender';
import type { Downloadable, DownloadManagerEntry, LocalCourse } from '../store/records';
import {
  courseDownload,
  documentDownload,
  isPackage,
  isSameContent,
  isSameDownload,
  placeOf,
  stepDownload,
  type Download,
  type DownloadKind,
  type DownloadPlace,
} from './download';
import {
  folderOf,
  listDownload,
  markRows,
  outdateRows,
  releaseRows,
  type DownloadState,
} from './download-rows';

interface Transfer {
  /** What the file is for: a course and a step may share one. Empty once the learner has deleted it. */
  wanted: Download[];
  /** -1 while nobody knows the size. */
  percent: number;
  done: Promise<boolean>;
}

const percentOf = ({ loaded, total, lengthComputable }: TransferProgress) =>
  lengthComputable && total > 0 ? Math.floor((loaded / total) * 100) : -1;

/**
 * Brings courses, steps of learning paths and documents to the phone, for the time without a network. The
 * rows of the local files say what is there; what is on its way stands here alone, since it ends with the
 * app.
 */
@Injectable({ providedIn: 'root' })
export class DownloadQueue {
  private readonly _commonService = inject(CommonService);
  private readonly _modalService = inject(ModalService);
  private readonly fileManager = inject(FileManagerService);
  private readonly files = inject(Device).files;
  private readonly log = activityLog({});
  private readonly sender = inject(Sender);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  /** By the folder that each fills. */
  private readonly transfers = signal<ReadonlyMap<string, Transfer>>(new Map());
  private readonly ends = new Subject<{ download: Download; done: boolean }>();
  /** The local files are up to date by then. */
  readonly ended = this.ends.asObservable();
  /** What a closed app had left half done is out of the local files by then. */
  readonly tidied: Promise<void> = this.tidyUp().catch(console.warn);
  /** What plays right now, until it is closed: nobody takes its files away. */
  private readonly open = new Map<string, Subject<void>>();
  /** No transfer begins before a folder is gone that it may fill. */
  private clearing: Promise<unknown> = this.tidied;

  /** How far a download is, undefined when none runs, and -1 while nobody knows its size. */
  percent(id: Id, kind: DownloadKind): number | undefined {
    for (const { wanted, percent } of this.transfers().values()) {
      if (wanted.some((one) => one.kind === kind && isSame(one.id, id))) return percent;
    }
    return undefined;
  }

  /** The same for the folder that it fills. */
  percentIn(localPath: string): number | undefined {
    return this.transfers().get(localPath)?.percent;
  }

  /** Resolves with true once the learner can open it without a network, with false when that failed. */
  async downloadFileQueue(download: Download): Promise<boolean> {
    if (!this._commonService.isOnLine()) {
      this._modalService.error('Please check Internet');
      return false;
    }
    // The organisation may keep its content off phones.
    if (!this._commonService.DataDownloadOnMobile) return false;
    const address = this.addressOf(download);
    const place = placeOf(address, download.version);
    const running = this.transfers().get(place.localPath);
    if (!running) {
      const done = this.run(address, place, download);
      this.change(place, { wanted: [download], percent: 0, done });
      return done;
    }
    if (!running.wanted.some((one) => isSameDownload(one, download))) {
      this.change(place, { ...running, wanted: [...running.wanted, download] });
      await this.announce(download, place, address).catch(console.warn);
    }
    return running.done;
  }

  /**
   * Deletes a download, for everybody who has it; progress stays. One that is still on its way is deleted
   * when it arrives.
   */
  async discard(localPath: string): Promise<void> {
    if (!localPath) return;
    for (const [folder, closed] of this.open)
      if (`${folder}/`.includes(`/${localPath}/`)) await firstValueFrom(closed);
    const release = () => this.store.changeAll(releaseRows({ localPath }, 'pending'));
    const running = this.transfers().get(localPath);
    if (running) {
      this.change({ localPath }, { ...running, wanted: [] });
      return release();
    }
    const gone = this.clearing.then(async () => {
      // A full phone can't note it, and gets room all the same.
      await release().catch(console.warn);
      await this.fileManager.removeDir(localPath);
      await this.store.changeAll(releaseRows({ localPath }));
    });
    this.clearing = gone.catch(console.warn);
    return gone;
  }

  /**
   * The server has a newer version of a course. The older one plays until that has come, but where both would
   * lie in one folder.
   */
  async outdate(course: LocalCourse): Promise<void> {
    const download = courseDownload(course);
    const { localPath = '' } = course;
    const next = placeOf(this.addressOf(download), download.version);
    if (next.localPath === localPath) void this.discard(localPath).catch(console.warn);
    else await this.store.changeAll(outdateRows(download, localPath));
  }

  /** Tells where entries of the list of downloads lie, below the device's file folder. */
  async finder(): Promise<(entry: DownloadManagerEntry) => string> {
    const rows = (await this.rows()).map(({ row }) => row);
    return (entry) => folderOf(entry, rows);
  }

  /** All that can be downloaded, whoever has it. */
  private async rows(): Promise<{ row: Downloadable; download: Download }[]> {
    const [{ courses }, paths, { documentList }] = await Promise.all([
      this.store.read('courseList.json'),
      this.store.read('LPWithCourseDetails.json'),
      this.store.read('libraryList.json'),
    ]);
    const steps = paths.flatMap(({ StepDetails }) => StepDetails ?? []);
    return [
      ...courses.map((row) => ({ row, download: courseDownload(row) })),
      ...steps.map((row) => ({ row, download: stepDownload(row) })),
      ...documentList.map((row) => ({ row, download: documentDownload(row) })),
    ];
  }

  /** Keeps the files in a folder while they play. Call what it gives when they are closed. */
  hold(folder: string): () => void {
    const closed = new Subject<void>();
    this.open.set(folder, closed);
    return () => {
      if (this.open.get(folder) === closed) this.open.delete(folder);
      closed.next();
    };
  }

  get isPlaying(): boolean {
    return this.open.size > 0;
  }

  /** What a row says is there has gone, perhaps with the phone's settings. */
  forget(newUpdatedPath: string): Promise<void> {
    return this.store.changeAll(releaseRows({ newUpdatedPath }));
  }

  /** What was on its way when the app was closed has failed, and what was being deleted goes. */
  private async tidyUp(): Promise<void> {
    const entries = await this.store.read('downloadManager.json');
    const left = entries.filter(({ DownloadStatus }) => DownloadStatus === 'pending');
    if (left.length === 0) return;
    for (const localPath of left.map(await this.finder())) {
      await this.fileManager.removeDir(localPath);
      await this.store.changeAll(releaseRows({ localPath }));
    }
  }

  private async run(address: string, place: DownloadPlace, first: Download): Promise<boolean> {
    await this.clearing;
    const { localPath } = place;
    const here = await this.findHere(place);
    let done = false;
    try {
      let progress = here?.downloadProgress;
      if (!here) {
        await this.announce(first, place, address);
        progress = await this.fetch(address, place, isPackage(first.type));
      }
      // Where the learner stands in it has to come, too: without that it doesn't open.
      if (isInteractive(first.type)) await this.tracking.find(first.id, first);
      // Another page may want the same file until the very end.
      const told = new Set<Download>();
      for (
        let next: Download | undefined;
        (next = this.wanted(place).find((one) => !told.has(one)));
      ) {
        const older = await this.olderFolder(next, place);
        await this.deliver(next, place, progress || undefined);
        if (older) await this.replace(older, next, place, progress || undefined);
        told.add(next);
      }
      done = this.wanted(place).length > 0;
    } catch (error) {
      console.warn(`The download of ${first.name} failed.`, error);
    }
    const wanted = this.wanted(place);
    this.transfers.update((all) => new Map([...all].filter(([path]) => path !== localPath)));
    if (!done && !(here && wanted.length)) await this.discard(localPath).catch(console.warn);
    for (const download of wanted) {
      this.record(download, done);
      this.ends.next({ download, done });
      // For whatever plays games without a network.
      if (done && download.kind === 'step' && isInteractive(download.type)) {
        this.sender.renewGame(download.id).catch(console.warn);
      }
    }
    return done;
  }

  private wanted({ localPath }: DownloadPlace): Download[] {
    return this.transfers().get(localPath)?.wanted ?? [];
  }

  private change({ localPath }: Pick<DownloadPlace, 'localPath'>, transfer: Transfer): void {
    this.transfers.update((all) => new Map(all).set(localPath, transfer));
  }

  /** The same content, downloaded before by somebody or for another place. */
  private async findHere(place: DownloadPlace): Promise<DownloadManagerEntry | undefined> {
    const entries = await this.store.read('downloadManager.json');
    const entry = entries.find(
      ({ FolderName, IsDownloaded, IsDeleted }) =>
        FolderName === place.FolderName && IsDownloaded && !IsDeleted,
    );
    const isThere = entry && (await this.files.kindOf(this.folderOf(place)).catch(() => null));
    return isThere ? entry : undefined;
  }

  /** Says in the local files that it is on its way. The list of downloads comes first: `tidyUp` reads it. */
  private announce(download: Download, place: DownloadPlace, dUrl: string): Promise<void> {
    const { fileName, localPath } = place;
    const state = { DownloadStatus: 'pending', IsDownloaded: 0 } as const;
    return this.store.changeAll({
      'downloadManager.json': (entries) => listDownload(entries, download, place, state),
      ...markRows(download, 'pending', { fileName, localPath, dUrl }),
    });
  }

  private async fetch(
    address: string,
    place: DownloadPlace,
    isPacked: boolean,
  ): Promise<TransferProgress | undefined> {
    const folder = this.folderOf(place);
    let last: TransferProgress | undefined;
    const { nativeURL } = await this.files.download(
      encodeAddress(address),
      `${folder}/${place.fileName}`,
      (progress) => {
        last = progress;
        const transfer = this.transfers().get(place.localPath);
        const percent = percentOf(progress);
        if (transfer && transfer.percent !== percent) this.change(place, { ...transfer, percent });
      },
    );
    if (isPacked) {
      if ((await this.files.unzip(nativeURL, folder)) !== 0)
        throw new Error('The package is damaged.');
      await this.files.remove(nativeURL);
    }
    return last;
  }

  /** From now on it can be opened without a network. */
  private async deliver(
    download: Download,
    place: DownloadPlace,
    progress?: TransferProgress,
  ): Promise<void> {
    const folder = this.folderOf(place);
    const isUnpacked = isPackage(download.type);
    const isDocument = download.kind === 'document';
    const { fileName, localPath } = place;
    const state: DownloadState = {
      fileName,
      localPath,
      newUpdatedPath: isUnpacked && !isDocument ? folder : `${folder}/${fileName}`,
      ...(isUnpacked && isDocument && { unzipContent: await this.files.list(folder) }),
    };
    await this.store.changeAll({
      ...markRows(download, '1', state),
      'downloadManager.json': (entries) =>
        listDownload(entries, download, place, {
          DownloadStatus: 'Done',
          IsDownloaded: 1,
          downloadProgress: progress ?? '',
          size: progress ? Math.max(progress.total, progress.loaded) : '',
        }),
      ...(isDocument && { 'PointsTableList.json': (rows) => [...rows, pointsOf(download)] }),
    });
  }

  /** Where an older version of it lies that still plays. */
  private async olderFolder(download: Download, place: DownloadPlace): Promise<string | undefined> {
    const found = (await this.rows()).find(
      ({ row, download: one }) =>
        isSameContent(one, download) && row.newUpdatedPath && row.localPath !== place.localPath,
    );
    return found?.row.localPath;
  }

  /** Whoever has the older version gets the new one. That one goes, unless another course shares its file. */
  private async replace(
    localPath: string,
    { id }: Download,
    place: DownloadPlace,
    progress?: TransferProgress,
  ): Promise<void> {
    const older = (await this.rows()).filter(
      ({ row }) => row.newUpdatedPath && row.localPath === localPath,
    );
    const same = older.filter(({ download }) => isSame(download.id, id));
    for (const { download } of same) await this.deliver(download, place, progress);
    if (same.length < older.length) return;
    // It may still play; should the app be closed with it, the next start deletes it.
    await this.store.changeAll(releaseRows({ localPath }, 'pending'));
    void this.discard(localPath).catch(console.warn);
  }

  private folderOf({ localPath }: DownloadPlace): string {
    return this.fileManager.folderDirectory + localPath;
  }

  /** Courses and steps come with their host, which may be another one than the organisation's. */
  private addressOf({ kind, url }: Download): string {
    const { domainProtoCol, domainUrl } = this._commonService;
    const path = url.replaceAll('\\', '/');
    const hasHost = kind === 'course' || (kind === 'step' && /^[^/.]+[.:][^/]*\//.test(path));
    if (!hasHost) return this._commonService.getProcessedUrl(domainUrl, path);
    return /^http/i.test(path) ? path : domainProtoCol + path;
  }

  private record({ kind, name }: Download, done: boolean): void {
    const [section, action] =
      kind === 'document'
        ? ['DOWNLOADDOCUMENTFOROFFLINE', 'USERDOWNLOADEDDOCUMENT']
        : ['DOWNLOADCOURSEFOROFFLINE', 'DOWNLOADOFFLINECOURSE'];
    this.log({
      type: { course: 'ELEARN', step: 'LEARNINGPATH', document: 'LIBRARY' }[kind],
      section: section!,
      action: action!,
      object: name,
      alert: done ? 'DOWNLOADSUCCESSFUL' : 'DOWNLOADFAILED',
      status: done ? 'SUCCESS' : 'FAILED',
    });
  }
}

const pointsOf = ({ id, Ref_UserId, Ref_Domain_ID }: Download) =>
  pointsRow(Ref_UserId, id, Ref_Domain_ID, 'DOCUMENT DOWNLOAD', 'completed');
