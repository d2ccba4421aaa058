import { inject, Injector } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { ApiService } from '@/core/server/api-service';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { Device } from '@/device/device';
import { textToBase64 } from '@/wire/base64';
import { operatingSystem, orElse } from './device-record';
import type { OfflineEvents } from './offline-events';
import { ownRows } from './own-rows';
import type { EventLogRecord, LogTexts } from './records';

/** The server's log, and the local file that stands in for it while a phone is offline. */
export class EventLog {
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly session = inject(AppSessionObject);
  /** Events that come together wait for one answer. The next one asks anew when that takes too long. */
  private address?: Promise<string | undefined>;

  /** The event is lost when the client's address can't be looked up; those after it carry "-". */
  async record(...texts: LogTexts): Promise<void> {
    // Read at once: a sign-out empties the session while the address is looked up.
    const person = this.person();
    const address =
      this._commonService.ipAddress || (await (this.address ??= this.lookUpAddress()));
    if (address !== undefined) await this.keep(texts, person, address);
  }

  async add(...textsAndAddress: [...LogTexts, ipAddress: string]): Promise<void> {
    const [type, section, action, message, alert, status, ipAddress] = textsAndAddress;
    await this.keep([type, section, action, message, alert, status], this.person(), ipAddress);
  }

  /** Who uses the client, where, and signs for what they do. */
  private person() {
    const stored = (key: enAppSession) => this.session.text(key) || null;
    return {
      signer: this._apiService.signer(),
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
      setTimeout(
        () => this.post(record, person.signer).subscribe({ error: () => undefined }),
        1500,
      );
      return;
    }
    await (await this.offline()).add(record);
  }

  post(record: EventLogRecord, signer = this._apiService.signer()): Observable<unknown> {
    return this._apiService.postAs(signer, 'Admin/Logging', record);
  }

  /** Sends what the learner did offline; rejects, and keeps it all, when a part of it didn't arrive. */
  async replay(): Promise<string> {
    const isOwn = ownRows(this.session);
    const signer = this._apiService.signer();
    return (await this.offline()).replay(isOwn, (record) => this.post(record, signer));
  }

  private async lookUpAddress(): Promise<string | undefined> {
    setTimeout(() => (this.address = undefined), 30_000);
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

  /** Browsers never fetch this. */
  private async offline(): Promise<OfflineEvents> {
    const { OfflineEvents } = await import('./offline-events');
    return this.injector.get(OfflineEvents);
  }
}
