import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { EncryptedStorage } from '@/appservices';
import { FileManagerService } from '@/core/files/file-manager-service';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { Device } from '@/device/device';
import { LoggingService } from '@/logging/logging-service';
import { QrCodeScannerService } from './qr-attendance';

const files = [
  'courseList.json',
  'scormTable.json',
  'UserCourseStatusDetails.json',
  'UserCourseStatusDetailsHistory.json',
  'downloadManager.json',
  'libraryList.json',
  'LPWithCourseDetails.json',
  'learningpathList.json',
  'localLogData.json',
  'qrcodeData.json',
  'calcTopicListDetails.json',
  'calcFlatData.json',
  'storedOfflineAddtoCard.json',
  'storeOfflineWishList.json',
  'offlineWishList.json',
  'doorMaterialValue.json',
];

/** Marks that the data is to go as soon as the server has all of it. */
const due = 'clearWhenSent.json';

/** The learner's data on a phone: courses, progress and files to work with offline. */
@Injectable({ providedIn: 'root' })
export class OfflineData {
  private readonly device = inject(Device);
  private readonly fileManager = inject(FileManagerService);
  private readonly localBackend = inject(LocalBackendService);
  private readonly logging = inject(LoggingService);
  private readonly scans = inject(QrCodeScannerService);
  private readonly storage = inject(EncryptedStorage);

  /**
   * Sends what the server lacks and deletes everything. True when it did: the learner then has to
   * sign in again. With `keepUnsent`, data that did not reach the server stays until it has.
   */
  async clear(keepUnsent = false): Promise<boolean> {
    await this.logging.setEventLogFromLocaljsonToServer().catch(() => undefined);
    await this.scans.sysncqrcodedatawithserver();
    if (keepUnsent && (await this.hasUnsent())) {
      await this.localBackend.set(true, due);
      return false;
    }
    try {
      await this.device.webView.clearCache();
    } catch {
      return false;
    }
    this.deleteAll();
    return true;
  }

  /** Finishes at start what `keepUnsent` has put off. */
  async clearIfDue(): Promise<boolean> {
    if (!this.device.isPhone || !(await this.textOf(due))) return false;
    return (await this.hasUnsent()) ? false : this.clear(true);
  }

  private deleteAll(): void {
    const folder = this.fileManager.folderDirectory;
    for (const name of files) this.device.files.remove(folder + name).catch(() => undefined);
    for (const name of ['LocalDB', 'commonImages', 'downloadedpackeged', 'calcTopic']) {
      void this.fileManager.removeRecursively(folder, name);
    }
    setTimeout(() => {
      void this.fileManager.createDir('LocalDB');
      void this.fileManager.createDir('downloadedpackeged');
    }, 2000);
  }

  /** Rows of every data set carry `IsSyn` "0", scans `isSync` "0", until the server has them. */
  private async hasUnsent(): Promise<boolean> {
    const stored = await this.device.files
      .list(`${this.fileManager.folderDirectory}LocalDB/`)
      .catch(() => []);
    const texts = await Promise.all(stored.map(({ name }) => this.textOf(name)));
    return texts.some((text) => /"(IsSyn|isSync)":"?0\b/.test(text));
  }

  private async textOf(name: string): Promise<string> {
    try {
      return this.storage.decrypt(await firstValueFrom(this.localBackend.get(name)));
    } catch {
      return '';
    }
  }
}
