import { inject } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { ApiService } from '@/core/api-service';
import { enAppSession } from '@/core/app-session';
import { CommonService } from '@/core/common-service';
import { EncryptedStorage } from '@/core/encrypted-storage';
import { FileManagerService } from '@/core/file-manager-service';
import { LocalBackendService } from '@/core/local-backend-service';
import { Device } from '@/device/device';
import { textToBase64 } from '@/wire/base64';
import { operatingSystem, orElse } from './device-record';
import type { EventLogRecord, LogTexts } from './records';

/** An event as the local file keeps it: "0" until the server has it. */
type StoredRecord = EventLogRecord & { IsSyn?: '0' | '1' };

const fileName = 'localLogData.json';
const allSent = 'all offline logs post to server';

/** The server's log, and the local file that stands in for it while a phone is offline. */
export class EventLog {
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _fileManagerService = inject(FileManagerService);
  private readonly _localBackendService = inject(LocalBackendService);
  private readonly device = inject(Device);

  /** The file's list as last read or written. */
  private savedLogData: StoredRecord[] = [];
  /** Events that the file still lacks. */
  private unwritten: StoredRecord[] = [];
  private lastTurn: Promise<unknown> = Promise.resolve();

  /** The event is lost when the client's address can't be looked up; those after it carry "-". */
  async record(...texts: LogTexts): Promise<void> {
    // Read at once: a sign-out empties the session while the address is looked up.
    const person = this.person();
    const address = this._commonService.ipAddress || (await this.lookUpAddress());
    if (address !== undefined) await this.keep(texts, person, address);
  }

  async add(...textsAndAddress: [...LogTexts, ipAddress: string]): Promise<void> {
    const [type, section, action, message, alert, status, ipAddress] = textsAndAddress;
    await this.keep([type, section, action, message, alert, status], this.person(), ipAddress);
  }

  /** Who uses the client, where. */
  private person() {
    const stored = (key: enAppSession) => this._encryptedStorage.read(key);
    return {
      SelectedLanguage: stored(enAppSession.defaultLanguage),
      CurrentDomainID: stored(enAppSession.domainID),
      CurrentDomainURL: stored(enAppSession.domainUrl),
      UserCode: stored(enAppSession.UserCode),
      UserName: stored(enAppSession.full_name),
      UserType: stored(enAppSession.UserType),
    };
  }

  private async keep(
    [LogType, SectionType, Action, Message, AlertMessage, ActionStatus]: LogTexts,
    person: ReturnType<EventLog['person']>,
    ipAddress: string,
  ): Promise<void> {
    // The server wants the fields in this order.
    const record: EventLogRecord = {
      LogType,
      SectionType,
      SelectedLanguage: person.SelectedLanguage,
      CurrentDomainID: person.CurrentDomainID,
      CurrentDomainURL: person.CurrentDomainURL,
      CurrentBrowser: this._commonService.platform(),
      MachineUser: operatingSystem(this._commonService.DeviceDetails()),
      UserCode: person.UserCode,
      UserName: person.UserName,
      UserType: person.UserType,
      Action,
      Message,
      AlertMessage,
      ClientIPAddress: textToBase64(textToBase64(textToBase64(ipAddress))),
      ActionStatus,
    };
    if (this._commonService.isMobile()) {
      const machine = await this.device.app.facts();
      record.CurrentBrowser = orElse(machine.model, record.CurrentBrowser);
      record.MachineUser = orElse(machine.shellVersion, record.MachineUser);
    }
    if (this._commonService.isOnLine()) {
      setTimeout(() => this.post(record).subscribe({ error: () => undefined }), 1500);
      return;
    }
    this.unwritten.push({ ...record, IsSyn: '0' });
    // A file that is out of reach for a moment is not written over: the next event tries again.
    await this.inTurn(() => this.write()).catch(() => undefined);
  }

  post(record: EventLogRecord): Observable<unknown> {
    return this._apiService.post('Admin/Logging', record);
  }

  /** Sends what the file holds; rejects, and leaves the file, when a part of it didn't arrive. */
  replay(): Promise<string> {
    return this.inTurn(async () => {
      if (this.unwritten.length > 0) await this.write().catch(() => undefined);
      const stored = await this.read().catch(() => null);
      if (!stored) return 'no file find';
      this.savedLogData = stored;
      const waiting = stored.filter(({ IsSyn }) => IsSyn === '0');
      if (waiting.length === 0) return allSent;
      await Promise.all(
        waiting.map((record) => {
          const event = { ...record };
          delete event.IsSyn;
          return firstValueFrom(this.post(event));
        }),
      );
      for (const record of waiting) record.IsSyn = '1';
      await this._localBackendService.set([], fileName);
      return allSent;
    });
  }

  private async lookUpAddress(): Promise<string | undefined> {
    try {
      const address = await firstValueFrom(this._commonService.getIpAddress());
      this._commonService.ipAddress = address;
      return address;
    } catch (error) {
      this._commonService.ipAddress = '-';
      console.error('The client address is unknown', error);
      return undefined;
    }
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
