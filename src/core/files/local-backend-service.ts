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

/** What to make of a data set; `whenMissing` stands for one that isn't there. */
export interface Change {
  fileName: string;
  whenMissing: unknown;
  edit: (value: never) => unknown;
}

/** Where news wait until all of them are written, and what then names those that take their places. */
const news = 'new/';
const ready = 'new/ready';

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
  private recovery?: Promise<void>;

  /** Gives the stored text: `decrypt` and `JSON.parse` make the value of it. Fails without a file. */
  get(fileName: string): Observable<string> {
    return defer(() =>
      this.inTurn([fileName], () => this.device.files.readText(this.addressOf(fileName))),
    );
  }

  /** The data set itself, whoever asks a copy of their own. Undefined without a file, or when nobody can read it. */
  read<T>(fileName: string): Promise<T | undefined> {
    return this.inTurn([fileName], async () => {
      const text = await this.textIn(fileName);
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
      await this.inTurn([fileName, ready], () =>
        this.write(new Map([[fileName, JSON.stringify(value)]])),
      );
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
    const [value] = await this.changeAll([{ fileName, whenMissing, edit }]);
    return value as T;
  }

  /**
   * The same for data sets that belong together, edited in the order given. Whoever reads several at once finds
   * them all as they were or all as they are now, also when the app was closed meanwhile. One that can't be
   * written doesn't hold back the others; in the end that rejects.
   */
  async changeAll(changes: readonly Change[]): Promise<unknown[]> {
    if (!this.device.isPhone) {
      return changes.map(({ whenMissing, edit }) => edit(whenMissing as never));
    }
    const names = changes.map(({ fileName }) => fileName);
    return this.inTurn([...names, ready], async () => {
      const values: unknown[] = [];
      const texts = new Map<string, string>();
      for (const { fileName, whenMissing, edit } of changes) {
        const text = await this.textIn(fileName);
        const value = edit((text === undefined ? whenMissing : JSON.parse(text)) as never);
        values.push(value);
        if (value !== undefined) {
          const edited = JSON.stringify(value);
          if (edited !== text) texts.set(fileName, edited);
        } else if ((await this.device.files.kindOf(this.addressOf(fileName))) !== null) {
          await this.device.files.remove(this.addressOf(fileName));
        }
      }
      await this.write(texts);
      return values;
    });
  }

  /** Undefined without a file. A damaged one holds nothing any more, and must not stop what comes after it. */
  private async textIn(fileName: string): Promise<string | undefined> {
    const address = this.addressOf(fileName);
    if ((await this.device.files.kindOf(address)) === null) return undefined;
    const known = this.texts.get(fileName);
    if (known !== undefined) return known;
    try {
      const text = this._encryptedStorage.decrypt(await this.device.files.readText(address));
      JSON.parse(text);
      this.texts.set(fileName, text);
      return text;
    } catch (error) {
      console.error(`The local file ${fileName} is damaged.`, error);
      return undefined;
    }
  }

  /** A write that is cut off harms nothing that is there: what is new takes its place once all of it is written. */
  private async write(texts: ReadonlyMap<string, string>): Promise<void> {
    const { files } = this.device;
    const written: string[] = [];
    const failures: unknown[] = [];
    for (const [fileName, text] of texts) {
      const address = this.addressOf(news + fileName);
      try {
        await files.write(address, this._encryptedStorage.encrypt(text));
        written.push(fileName);
      } catch (error) {
        failures.push(error);
        // On a full phone its half would take the room that the others need.
        await files.remove(address).catch(() => undefined);
      }
    }
    if (written.length > 0) {
      await files.write(this.addressOf(ready), JSON.stringify(written));
      for (const fileName of written) {
        await files.move(this.addressOf(news + fileName), this.addressOf(fileName));
        this.texts.set(fileName, texts.get(fileName)!);
      }
      await files.remove(this.addressOf(ready));
    }
    if (failures.length > 0) throw failures[0];
  }

  /** Ends what an app has left that was closed while it wrote. */
  private async recover(): Promise<void> {
    const { files, isPhone } = this.device;
    if (!isPhone || (await files.kindOf(this.addressOf(news))) === null) return;
    // Nothing has taken its place before the list was whole.
    const written = await files
      .readText(this.addressOf(ready))
      .then((list) => JSON.parse(list) as string[])
      .catch(() => []);
    for (const fileName of written) {
      const address = this.addressOf(news + fileName);
      if ((await files.kindOf(address)) !== null) {
        await files.move(address, this.addressOf(fileName));
      }
    }
    await files.removeTree(this.addressOf(news));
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

  /** Begins once it is the turn of all these files, and asks for them at once: two never wait for each other. */
  private inTurn<T>(fileNames: readonly string[], work: () => Promise<T>): Promise<T> {
    const turns = fileNames.map((fileName) => {
      const own = this.turns.get(fileName) ?? new Turns();
      this.turns.set(fileName, own);
      return new Promise<void>((begin) => {
        void own.take(() => {
          begin();
          return done;
        });
      });
    });
    const done: Promise<T> = Promise.all(turns)
      .then(() => (this.recovery ??= this.recover().catch(console.warn)))
      .then(work);
    return done;
  }
}
