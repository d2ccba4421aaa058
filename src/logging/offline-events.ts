import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { FileManagerService } from '@/core/files/file-manager-service';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { Device } from '@/device/device';
import type { IsOwn } from './own-rows';
import type { EventLogRecord } from './records';

/** An event as the local file keeps it: "0" until the server has it. */
type StoredRecord = EventLogRecord & { IsSyn?: '0' | '1' };

const fileName = 'localLogData.json';
const allSent = 'all offline logs post to server';

/** The local file that stands in for the server's log while a phone is offline. */
@Injectable({ providedIn: 'root' })
export class OfflineEvents {
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _fileManagerService = inject(FileManagerService);
  private readonly _localBackendService = inject(LocalBackendService);
  private readonly device = inject(Device);

  /** The file's list as last read or written. */
  private savedLogData: StoredRecord[] = [];
  /** Events that the file still lacks. */
  private unwritten: StoredRecord[] = [];
  private lastTurn: Promise<unknown> = Promise.resolve();

  async add(record: EventLogRecord): Promise<void> {
    this.unwritten.push({ ...record, IsSyn: '0' });
    // A file that is out of reach for a moment is not written over: the next event tries again.
    await this.inTurn(() => this.write()).catch(() => undefined);
  }

  /**
   * Posts what the file holds of one learner, and leaves the rest to the others. Rejects, and leaves the
   * file, when a part of it didn't arrive.
   */
  replay(isOwn: IsOwn, post: (record: EventLogRecord) => Observable<unknown>): Promise<string> {
    return this.inTurn(async () => {
      if (this.unwritten.length > 0) await this.write().catch(() => undefined);
      const stored = await this.read().catch(() => null);
      if (!stored) return 'no file find';
      this.savedLogData = stored;
      const unsent = stored.filter(({ IsSyn }) => IsSyn === '0');
      const waiting = unsent.filter(isOwn);
      if (waiting.length === 0) return allSent;
      await Promise.all(
        waiting.map((record) => {
          const event = { ...record };
          delete event.IsSyn;
          return firstValueFrom(post(event));
        }),
      );
      this.savedLogData = unsent.filter((record) => !waiting.includes(record));
      await this._localBackendService.set(this.savedLogData, fileName);
      return allSent;
    });
  }

  private async write(): Promise<void> {
    const stored = await this.read();
    this.savedLogData = [...(stored ?? this.savedLogData), ...this.unwritten.splice(0)];
    await this._localBackendService.set(this.savedLogData, fileName);
  }

  /** Null when there is no file, or none that makes sense; fails when it is there but out of reach. */
  private async read(): Promise<StoredRecord[] | null> {
    let text: string;
    try {
      text = await firstValueFrom(this._localBackendService.get(fileName));
    } catch (error) {
      const address = `${this._fileManagerService.folderDirectory}LocalDB/${fileName}`;
      if (await this.device.files.kindOf(address)) throw error;
      return null;
    }
    try {
      const list = JSON.parse(this._encryptedStorage.decrypt(text)) as unknown;
      return Array.isArray(list) ? (list as StoredRecord[]) : null;
    } catch {
      return null;
    }
  }

  /** Each change of the file reads it first, so the changes must not overlap. */
  private inTurn<T>(change: () => Promise<T>): Promise<T> {
    const turn = this.lastTurn.then(change);
    this.lastTurn = turn.catch(() => undefined);
    return turn;
  }
}
