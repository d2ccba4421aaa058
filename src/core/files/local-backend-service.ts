import { inject, Injectable } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { Device } from '@/device/device';
import { withQuery } from '../server/query';
import { ApiService } from '../server/api-service';
import { EncryptedStorage } from '../session/encrypted-storage';
import { FileManagerService } from './file-manager-service';
import { elearn } from '../server/tables/learning-api';
import { common } from '../server/tables/start-api';
import { Turns } from './turns';

/** The phone's local database: each data set is one enciphered file, named by the caller. */
@Injectable({ providedIn: 'root' })
export class LocalBackendService {
  private readonly device = inject(Device);
  private readonly _fileManagerService = inject(FileManagerService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _apiService = inject(ApiService);
  /** Of each file. */
  private readonly turns = new Map<string, Turns>();
  /** What stands in the files, as plain text: a slow phone deciphers a long list for half a second. */
  private readonly texts = new Map<string, string>();

  /** Gives the stored text: `decrypt` and `JSON.parse` make the value of it. Fails without a file. */
  get(fileName: string): Observable<string> {
    return defer(() => this.inTurn(fileName, (address) => this.device.files.readText(address)));
  }

  /** The data set itself, whoever asks a copy of their own. Undefined without a file, or when nobody can read it. */
  read<T>(fileName: string): Promise<T | undefined> {
    return this.inTurn(fileName, async (address) => {
      const text = await this.textIn(address);
      return text === undefined ? undefined : (JSON.parse(text) as T);
    });
  }

  /**
   * Replaces the whole data set and gives the value back, also when the write failed. On the web
   * nothing is stored.
   */
  async set<T>(value: T, fileName: string): Promise<T> {
    if (!this.device.isPhone) return value;
    try {
      await this.inTurn(fileName, (address) => this.write(address, JSON.stringify(value)));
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
    return this.inTurn(fileName, async (address) => {
      const text = await this.textIn(address);
      const value = edit(text === undefined ? whenMissing : (JSON.parse(text) as T));
      if (value !== undefined) {
        const news = JSON.stringify(value);
        if (news !== text) await this.write(address, news);
      } else if ((await this.device.files.kindOf(address)) !== null) {
        await this.device.files.remove(address);
      }
      return value;
    });
  }

  /** Undefined without a file. A damaged one holds nothing any more, and must not stop what comes after it. */
  private async textIn(address: string): Promise<string | undefined> {
    if ((await this.device.files.kindOf(address)) === null) return undefined;
    const known = this.texts.get(address);
    if (known !== undefined) return known;
    try {
      const text = this._encryptedStorage.decrypt(await this.device.files.readText(address));
      JSON.parse(text);
      this.texts.set(address, text);
      return text;
    } catch (error) {
      console.error(`The local file ${address} is damaged.`, error);
      return undefined;
    }
  }

  private async write(address: string, text: string): Promise<void> {
    // A write that is cut off must not harm the data set that is there.
    await this.device.files.write(`${address}.new`, this._encryptedStorage.encrypt(text));
    await this.device.files.move(`${address}.new`, address);
    this.texts.set(address, text);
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

  private inTurn<T>(fileName: string, work: (address: string) => Promise<T>): Promise<T> {
    const address = `${this._fileManagerService.folderDirectory}LocalDB/${fileName}`;
    const turns = this.turns.get(address) ?? new Turns();
    this.turns.set(address, turns);
    return turns.take(() => work(address));
  }
}
