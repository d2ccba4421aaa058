import { inject, Injectable } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { Device } from '@/device/device';
import { withQuery } from '../server/query';
import { ApiService } from '../server/api-service';
import { EncryptedStorage } from '../session/encrypted-storage';
import { FileManagerService } from './file-manager-service';
import { elearn } from '../server/tables/learning-api';
import { common } from '../server/tables/start-api';

/** The last operation on each file: the next one waits for it. */
const queues = new Map<string, Promise<unknown>>();

function inTurn<T>(address: string, work: () => Promise<T>): Promise<T> {
  const done = (queues.get(address) ?? Promise.resolve()).then(work);
  const settled = done
    .catch(() => undefined)
    .finally(() => {
      if (queues.get(address) === settled) queues.delete(address);
    });
  queues.set(address, settled);
  return done;
}

/** The phone's local database: each data set is one enciphered file, named by the caller. */
@Injectable({ providedIn: 'root' })
export class LocalBackendService {
  private readonly device = inject(Device);
  private readonly _fileManagerService = inject(FileManagerService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _apiService = inject(ApiService);

  /** Gives the stored text: `decrypt` and `JSON.parse` make the value of it. Fails without a file. */
  get(fileName: string): Observable<string> {
    const address = this.addressOf(fileName);
    return defer(() => inTurn(address, () => this.device.files.readText(address)));
  }

  /**
   * Replaces the whole data set and gives the value back, also when the write failed. On the web
   * nothing is stored.
   */
  async set<T>(value: T, fileName: string): Promise<T> {
    if (!this.device.isPhone) return value;
    const address = this.addressOf(fileName);
    try {
      await inTurn(address, () => this.write(address, value));
    } catch (error) {
      console.error(`The local file ${fileName} could not be written.`, error);
    }
    return value;
  }

  /**
   * Reads a data set, edits it and writes it back as one turn, so that nobody's change gets lost. Gives
   * what stands there now, and rejects when that could not be read or written; then all is as it was.
   * Without a value (undefined) the file goes. On the web nothing is stored.
   */
  async change<T>(fileName: string, whenMissing: T, edit: (value: T) => T): Promise<T> {
    if (!this.device.isPhone) return edit(whenMissing);
    const address = this.addressOf(fileName);
    return inTurn(address, async () => {
      const exists = (await this.device.files.kindOf(address)) !== null;
      const value = edit(exists ? await this.read(address, whenMissing) : whenMissing);
      if (value !== undefined) await this.write(address, value);
      else if (exists) await this.device.files.remove(address);
      return value;
    });
  }

  /** A damaged file holds nothing any more, and must not stop what comes after it. */
  private async read<T>(address: string, whenDamaged: T): Promise<T> {
    const text = await this.device.files.readText(address);
    try {
      return JSON.parse(this._encryptedStorage.decrypt(text)) as T;
    } catch (error) {
      console.error(`The local file ${address} is damaged.`, error);
      return whenDamaged;
    }
  }

  private async write(address: string, value: unknown): Promise<void> {
    const text = this._encryptedStorage.encrypt(JSON.stringify(value));
    // A write that is cut off must not harm the data set that is there.
    await this.device.files.write(`${address}.new`, text);
    await this.device.files.move(`${address}.new`, address);
  }

  /** What changed on the server since a date, such as "03-07-2024" (month first). */
  getLatestElearnData<T = unknown>(
    domainId: string,
    courseId: string | number,
    lastSyncDate: string,
  ): Observable<T> {
    return this._apiService.get<T>(elearn.getLatestElearnData, {
      DomainID: domainId,
      CourseID: courseId,
      LastSyncDate: lastSyncDate,
    });
  }

  /** Tells the server that its latest data has been taken over. */
  postSyncedcall(domainId: string, courseId: string | number): Observable<unknown> {
    return this._apiService.post(
      withQuery(elearn.postSyncedcall, { DomainID: domainId, CourseID: courseId }),
    );
  }

  objectLastActionDetails<T = { ObjectAvailibility: string }[]>(
    domainId: string,
    objectId: string | number,
    objectType: string,
  ): Observable<T> {
    return this._apiService.get<T>(common.ObjectLastActionDetails, {
      DomianID: domainId,
      LIObjectID: objectId,
      LIObjectType: objectType,
      ObjectParameterName: 'ALL',
    });
  }

  private addressOf(fileName: string): string {
    return `${this._fileManagerService.folderDirectory}LocalDB/${fileName}`;
  }
}
