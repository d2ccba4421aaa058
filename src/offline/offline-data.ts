import { Injectable, inject } from '@angular/core';
import { AppSessionObject, CommonService, LoggingService, MultiTenancy } from '@/appservices';
import { FileManagerService } from '@/core/files/file-manager-service';
import { LocalBackendService } from '@/core/files/local-backend-service';
import type { Id } from '@/core/learning/courses/course-record';
import { PendingResults } from '@/core/learning/pending-results';
import { Device } from '@/device/device';
import { ownRows } from '@/logging/own-rows';
import { isSame } from '@/wire/answers';
import { downloadsFolder } from './downloads/download';
import { DownloadQueue } from './downloads/download-queue';
import { serverAnswers } from './server-answers';
import { LocalStore } from './store/local-store';
import { Sender } from './sync/sender';
import { unsentOfOthers, unsentPart, withoutDownloads } from './unsent-part';

const log = 'localLogData.json';

/** Marks that the data is to go once it can. */
const due = 'clearWhenSent.json';

/** What goes when a learner empties their phone. Learning paths stay, and what has been scanned. */
const cache = [
  'courseList.json',
  'scormTable.json',
  'UserCourseStatusDetails.json',
  'UserCourseStatusDetailsHistory.json',
  'downloadManager.json',
  'libraryList.json',
  'learningpathList.json',
  log,
];

/** What other features keep beside the local database. */
const further = [
  'calcTopicListDetails.json',
  'calcFlatData.json',
  'storedOfflineAddtoCard.json',
  'storeOfflineWishList.json',
  'offlineWishList.json',
  'doorMaterialValue.json',
];

const ignore = () => undefined;

/** The learner's data on a phone: courses, progress and files to work with offline. */
@Injectable({ providedIn: 'root' })
export class OfflineData {
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly downloads = inject(DownloadQueue);
  private readonly fileManager = inject(FileManagerService);
  private readonly localBackend = inject(LocalBackendService);
  private readonly logging = inject(LoggingService);
  private readonly results = inject(PendingResults);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly tenancy = inject(MultiTenancy);

  /** Sends all that the server lacks, and gives how many of the learner's results have still to wait. */
  async send(isFrame = false): Promise<number> {
    await Promise.all([this.sender.send(undefined, isFrame), this.results.deliver()]);
    await this.logging.setEventLogFromLocaljsonToServer().catch(() => undefined);
    return (await this.sender.unsent()).length;
  }

  /**
   * Sends what the server lacks and empties the phone, but for results that did not get there. True when it
   * did: the learner then has to sign in again. With `keepUnsent` everything stays until the server has all of it
   * and answers: without it nobody could sign in, or download anything anew. Nor does it go while it plays.
   */
  async clear(keepUnsent = false): Promise<boolean> {
    if (!this.device.isPhone) return false;
    // However the app ends meanwhile: the next start goes on with it.
    if (keepUnsent) await this.localBackend.set(true, due);
    await this.send(this.tenancy.currentDomainModel !== 'b2c');
    if (keepUnsent && !(await this.canGo())) return false;
    if (!(await this.clearWebView())) return false;
    const root = this.fileManager.folderDirectory;
    await this.deletePackages();
    await Promise.all(
      ['commonImages', 'calcTopic'].map((name) => this.fileManager.removeRecursively(root, name)),
    );
    await Promise.all(further.map((name) => this.device.files.remove(root + name).catch(ignore)));
    await this.reduce(await this.names(), unsentPart);
    return true;
  }

  /**
   * Empties the phone as its learner asks on their profile: `send` comes before, and their word where it has
   * left something. What others on this phone have still to send stays. False when the phone didn't let go of it; then all is as it was.
   */
  async clearCache(): Promise<boolean> {
    const isOwn = ownRows(this.session);
    if (!(await this.clearWebView())) return false;
    await this.deletePackages();
    await this.reduce(cache, (name, value) => unsentOfOthers(name, value, isOwn));
    await this.store
      .change('LPWithCourseDetails.json', (paths) => paths.map(withoutDownloads))
      .catch(console.warn);
    return true;
  }

  /** Takes away what one learner has downloaded. Their progress stays. */
  async eraseDownloads(domainId: Id, userId: Id): Promise<void> {
    const entries = await this.store.read('downloadManager.json');
    const own = entries.filter(
      (entry) => isSame(entry.Ref_Domain_ID, domainId) && isSame(entry.Ref_UserId, userId),
    );
    for (const folder of own.map(await this.downloads.finder())) {
      await this.downloads.discard(folder);
    }
  }

  /** Finishes what `keepUnsent` has put off. */
  async clearIfDue(): Promise<boolean> {
    return this.device.isPhone && !!(await this.valueOf(due)) && this.clear(true);
  }

  /** Leaves a part of each file; one without any goes. */
  private async reduce(
    names: readonly string[],
    part: (name: string, value: unknown) => unknown,
  ): Promise<void> {
    for (const name of names) {
      await this.localBackend
        .change<unknown>(name, undefined, (value) => part(name, value))
        .catch(console.warn);
    }
  }

  private async clearWebView(): Promise<boolean> {
    try {
      await this.device.webView.clearCache();
      return true;
    } catch {
      return false;
    }
  }

  private async deletePackages(): Promise<void> {
    const folderOf = await this.downloads.finder();
    for (const entry of await this.store.read('downloadManager.json')) {
      const folder = folderOf(entry);
      // What is still on its way must not come back, and what lies elsewhere doesn't go with the others.
      if (entry.DownloadStatus === 'pending' || !folder.startsWith(downloadsFolder)) {
        await this.downloads.discard(folder).catch(console.warn);
      }
    }
    // All of them go, at the next start if the app is closed meanwhile.
    await this.store
      .change('downloadManager.json', (entries) =>
        entries.map((entry) => ({ ...entry, DownloadStatus: 'pending' })),
      )
      .catch(console.warn);
    await this.fileManager.removeDir(downloadsFolder);
    await this.fileManager.createDir(downloadsFolder);
  }

  private async canGo(): Promise<boolean> {
    const answers = await serverAnswers(this.common);
    return answers && !(await this.hasUnsent()) && !this.downloads.isPlaying;
  }

  /** The log holds nothing up: what waits in it stays until whoever did it is here again. */
  private async hasUnsent(): Promise<boolean> {
    for (const name of await this.names()) {
      if (name !== log && unsentPart(name, await this.valueOf(name))) return true;
    }
    return false;
  }

  private async names(): Promise<string[]> {
    const folder = `${this.fileManager.folderDirectory}LocalDB/`;
    return (await this.device.files.list(folder).catch(() => [])).map(({ name }) => name);
  }

  private valueOf(name: string): Promise<unknown> {
    return this.localBackend.read(name).catch(() => undefined);
  }
}
