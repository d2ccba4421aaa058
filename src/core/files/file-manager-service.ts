import { inject, Injectable, Injector } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Device, type DeviceFiles, type StoredFile, type TransferProgress } from '@/device/device';
import { ModalService } from '@/ui/modal-service';
import { CommonService } from '../common/common-service';
import { Helpers } from '../helpers';
import { writeSpreadsheet } from './spreadsheet';

type Told = (message: string) => void;
/** The first hears that something is there, the other that it isn't. */
type Looked = [found?: Told, missing?: Told];
/** They also get `tag`, by which a caller tells its downloads apart. */
type DownloadEvents<T> = [
  progress?: (event: TransferProgress, tag: T) => void,
  success?: (file: StoredFile, tag: T) => void,
  failure?: (error: unknown, tag: T) => void,
];

const plainName = (path: string) => path.replace(/^\/+|\/+$/g, '');

/**
 * The files of a phone: where they lie, and what the offline features do with them. A folder or a
 * file is named relative to `folderDirectory` unless a full address is asked for. Failures go to
 * the console and to the failure callbacks; the promises resolve.
 */
@Injectable({ providedIn: 'root' })
export class FileManagerService {
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly _commonService = inject(CommonService);
  private readonly _modalService = inject(ModalService);

  readonly fileType =
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet;charset=UTF-8';
  readonly fileExtension = '.xlsx';

  readonly _file: DeviceFiles = this.device.files;
  /** `unzip(archive, folder)` gives 0 when it went well. */
  readonly _zip: Pick<DeviceFiles, 'unzip'> = this.device.files;
  /** The app's own folder, and the storage that it shares with others; empty on the web. */
  readonly folderDirectory = this._commonService.offlinestoragepath;
  readonly externalFolderDirectory = this.device.isAndroid
    ? this._file.externalRootDirectory
    : this._file.documentsDirectory;

  constructor() {
    if (!this.device.isPhone) return;
    void this.createDir('LocalDB');
    void this.createDir('downloadedpackeged');
  }

  checkdir(folder: string, ...looked: Looked): Promise<void> {
    return this.look('folder', this.folder(folder), ...looked);
  }

  checkFile(path: string, name: string, ...looked: Looked): Promise<void> {
    return this.look('file', this.folder(path) + name, ...looked);
  }

  checkExternalFile(folder: string, name: string, ...looked: Looked): Promise<void> {
    return this.look('file', this.externalFolder(folder) + name, ...looked);
  }

  /** The folder's address goes to `done`; one that exists is left as it is. */
  createDir(folder: string, done?: (address: string) => void): Promise<void> {
    return this.makeFolder(this.folder(folder), done);
  }

  createExternalDir(folder: string, done?: (address: string) => void): Promise<void> {
    return this.makeFolder(this.externalFolder(folder), done);
  }

  readDirectory(folder: string): Promise<StoredFile[] | undefined> {
    return this.attempt(`read the folder ${folder}`, () => this._file.list(this.folder(folder)));
  }

  async createFile(path: string, name: string): Promise<void> {
    await this.attempt(`create the file ${name}`, async () => {
      const address = this.folder(path) + name;
      if ((await this._file.kindOf(address)) === null) await this._file.write(address, '');
    });
  }

  async writeFile(
    name: string,
    data: string | Uint8Array<ArrayBuffer> | Blob,
    written?: (file: StoredFile) => void,
    failed?: Told,
  ): Promise<void> {
    const file = await this.attempt(`write the file ${name}`, () =>
      this._file.write(this.folderDirectory + name, data),
    );
    if (file) written?.(file);
    else failed?.('failed to modify');
  }

  async writeExistingFile(path: string, name: string, text: string): Promise<void> {
    await this.attempt(`write the file ${name}`, async () => {
      const address = this.folder(path) + name;
      if ((await this._file.kindOf(address)) !== 'file') throw new Error('There is no such file.');
      await this._file.write(address, text);
    });
  }

  /** `folder` is a full address. */
  async removeFile(
    folder: string,
    name: string,
    deleted?: Told,
    failed?: () => void,
  ): Promise<void> {
    const done = await this.attempt(`delete the file ${name}`, async () => {
      await this._file.remove(`${folder.replace(/\/*$/, '/')}${name}`);
      return true;
    });
    if (done) deleted?.('file deleted');
    else failed?.();
  }

  /** `folder` is a full address. Without a name there is nothing to remove: never all of the folder. */
  async removeRecursively(folder: string, name: string): Promise<void> {
    if (!plainName(name)) return;
    await this._file
      .removeTree(`${folder.replace(/\/*$/, '/')}${plainName(name)}/`)
      .catch(() => undefined);
  }

  removeDir(folder: string): Promise<void> {
    return this.removeRecursively(this.folderDirectory, folder);
  }

  /** Takes a file from the storage that the app shares with others. */
  async moveFile(
    fromPath: string,
    fromName: string,
    toPath: string,
    toName: string,
  ): Promise<void> {
    await this.attempt(`move the file ${fromName}`, () =>
      this._file.move(this.externalFolder(fromPath) + fromName, this.folder(toPath) + toName),
    );
  }

  download<T>(address: string, path: string, tag: T, ...events: DownloadEvents<T>): Promise<void> {
    return this.transfer(address, this.folderDirectory + path, tag, ...events);
  }

  externalDownload<T>(
    address: string,
    path: string,
    tag: T,
    ...events: DownloadEvents<T>
  ): Promise<void> {
    return this.transfer(address, this.externalFolderDirectory + path, tag, ...events);
  }

  downloadInApp(
    address: string,
    path: string,
    ...events: DownloadEvents<undefined>
  ): Promise<void> {
    return this.transfer(address, this._file.applicationDirectory + path, undefined, ...events);
  }

  /** Keeps a copy of an image or a document, to be had without network. */
  async offlineImagesStore(address: string, folder: string): Promise<string> {
    const target = this.folder(folder) + this.localNameOf(address);
    if ((await this.kindOf(target)) === 'file') return 'file exists';
    await this.createDir(folder);
    if (!this._commonService.isOnLine()) return 'no internet';
    const file = await this.attempt('keep a copy', () =>
      this._file.download(encodeAddress(address), target),
    );
    return file?.nativeURL ?? 'Download Failed, please try again.';
  }

  async downloadExcleFileInExrenal(
    address: string,
    folder: string,
  ): Promise<StoredFile | 'Failed'> {
    await this.createExternalDir(folder);
    const target = this.externalFolder(folder) + this.localNameOf(address);
    const file = await this.attempt('download the file', () =>
      this._file.download(encodeAddress(address), target),
    );
    return file ?? 'Failed';
  }

  async downloadCertificate(address: string): Promise<void> {
    const translate = this.injector.get(TranslateService);
    if (!this._commonService.isOnLine()) {
      this._modalService.error('Please check Internet');
    } else if (this.device.isAndroid) {
      const file = await this.downloadExcleFileInExrenal(address, 'Download');
      if (file !== 'Failed') {
        this._modalService.success(translate.instant('FILE_STORED_IN', { path: file.fullPath }));
      }
    } else {
      this.device.windows.openOutside(address);
    }
    Helpers.setLoading(false);
  }

  /** Writes the records as a spreadsheet and opens it with the phone's app for such files. */
  async exporttoexcelonMobile(
    records: object[],
    sheetName: string,
    widths?: number[],
    headerColours?: string[],
  ): Promise<void> {
    Helpers.setLoading(true);
    const sheet = await this.attempt('make the spreadsheet', () =>
      writeSpreadsheet(records, sheetName, widths, headerColours),
    );
    if (sheet) {
      const name = sheetName.replace(/[\\/]/g, '-');
      await this.exportExcelonMobile(sheet, `${name}_export_${Date.now()}${this.fileExtension}`);
    }
    Helpers.setLoading(false);
  }

  async exportExcelonMobile(data: Blob | Uint8Array<ArrayBuffer>, fileName: string): Promise<void> {
    Helpers.setLoading(true);
    await this.attempt(`open the file ${fileName}`, async () => {
      const { nativeURL } = await this._file.write(this.folderDirectory + fileName, data);
      const extension = fileName.slice(fileName.lastIndexOf('.') + 1);
      const type = this._commonService.getMIMEtype(extension) ?? this.fileType;
      await this._file.openWith(nativeURL, type);
    });
    Helpers.setLoading(false);
  }

  private folder(path: string): string {
    return this.folderDirectory + (plainName(path) && `${plainName(path)}/`);
  }

  private externalFolder(path: string): string {
    return this.externalFolderDirectory + (plainName(path) && `${plainName(path)}/`);
  }

  private kindOf(address: string): Promise<'file' | 'folder' | null | undefined> {
    return this.attempt('look for the file', () => this._file.kindOf(address));
  }

  private async look(
    kind: 'file' | 'folder',
    address: string,
    ...[found, missing]: Looked
  ): Promise<void> {
    const name = kind === 'folder' ? 'Directory' : 'file';
    if ((await this.kindOf(address)) === kind) found?.(`${name} found`);
    else missing?.(`${name} not found`);
  }

  private async makeFolder(address: string, done?: (address: string) => void): Promise<void> {
    const made = await this.attempt('create the folder', async () => {
      await this._file.makeFolder(address);
      return true;
    });
    if (made) done?.(address);
  }

  /** The name under which a copy lies, and under which the page looks for it while offline. */
  private localNameOf(address: string): string {
    const prepared = this._commonService.downloadUrlPrepare(address);
    return this._commonService.getFileNameFromPath(prepared).replace(/\s/g, '');
  }

  private async transfer<T>(
    address: string,
    target: string,
    tag: T,
    ...[progress, success, failure]: DownloadEvents<T>
  ): Promise<void> {
    await this._file
      .download(address, target, (event) => progress?.(event, tag))
      .then(
        (file) => success?.(file, tag),
        (error: unknown) => failure?.(error, tag),
      );
  }

  private async attempt<T>(what: string, work: () => Promise<T>): Promise<T | undefined> {
    try {
      return await work();
    } catch (error) {
      console.warn(`Could not ${what}.`, error);
      return undefined;
    }
  }
}

/** Encodes what an address can't hold, and leaves what is encoded already. */
export const encodeAddress = (address: string) =>
  encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, '%');
