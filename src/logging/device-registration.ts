import { inject, injectAsync } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService, type Signer } from '@/core/server/api-service';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import * as ApiConstant from '@/core/server/tables/start-api';
import * as StoredKeys from '@/core/session/stored-keys';
import { Switches } from '@/core/domain/switches';
import { Device } from '@/device/device';
import { readWord } from '@/wire/answers';
import { cipherKey } from '@/wire/client-server-cipher';
import { deviceRecord } from './device-record';
import type { DeviceDetailsRecord, DeviceFlag } from './records';

/** Tells the server which device a sign-in uses, and where push messages reach it. */
export class DeviceRegistration {
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly device = inject(Device);
  private readonly switches = inject(Switches);
  readonly engagement = injectAsync(() =>
    import('./engagement-report').then((loaded) => loaded.EngagementReport),
  );

  /** Counts for the whole run, whatever is registered. */
  private cntRetryForDeviceInfo = 0;

  /** Resolves once the record has left, signed by whoever is signed in. */
  setDeviceInfo(flag: DeviceFlag): Promise<void> {
    const left = this.register(flag);
    this.reportConsumer();
    return left;
  }

  /** Only phones of consumer organisations are reported. */
  reportConsumer(): void {
    const isPortal = readWord(this.switches.value('rbtBusinessModel')) === 'b2c';
    if (!this._commonService.isMobile() || !isPortal) return;
    void this.engagement().then((report) => report.awaitVisitorId());
  }

  private async register(flag: DeviceFlag): Promise<void> {
    const stored = (key: enAppSession) => this.session.text(key) || null;
    if (flag === 'LOGIN') {
      if (stored(enAppSession.isDeviceInfoSet) === 'yes') return;
      this._encryptedStorage.set(enAppSession.isDeviceInfoSet, 'yes');
    }
    // Read at once: a sign-out empties the session while the machine still answers.
    const user = {
      id: stored(enAppSession.id),
      domainID: stored(enAppSession.domainID),
      CountryName: stored(enAppSession.CountryName),
      MobileNumber: stored(enAppSession.MobileNumber),
      playerId: stored(enAppSession.playerId),
    };
    const ucmmCode = stored(enAppSession.UCMMCode);
    const signer = this._apiService.signer();
    const record = deviceRecord(
      flag,
      user,
      this._commonService.getVersion(),
      await this.device.app.facts(),
      this._commonService.DeviceDetails(),
    );
    localStorage.setItem(StoredKeys.device, JSON.stringify(record));
    this.send(record, ucmmCode, signer);
  }

  save(
    record: DeviceDetailsRecord,
    ucmmCode: string | null,
    signer = this._apiService.signer(),
  ): Observable<unknown> {
    const key = localStorage.getItem(StoredKeys.replyKey) || cipherKey(this._apiService.guid());
    localStorage.setItem(StoredKeys.replyKey, key);
    const query = `${encodeURIComponent(record.Ref_Domain_Id ?? '')}&UCMM_Code=${encodeURIComponent(ucmmCode ?? '')}`;
    return this._apiService.postAs(signer, `${ApiConstant.logging.setDeviceInfo_v2}${query}`, {
      devicedetails: this._encryptedStorage.clientServerEncrypt(JSON.stringify(record), key),
    });
  }

  private send(record: DeviceDetailsRecord, ucmmCode: string | null, signer: Signer): void {
    const isSignOut = record.Flag === 'LOGOUT';
    const forget = () => this._encryptedStorage.set(enAppSession.isDeviceInfoSet, 'no');
    this.save(record, ucmmCode, signer).subscribe({
      next: () => {
        if (isSignOut) forget();
      },
      error: (error: unknown) => {
        forget();
        const retries = this.cntRetryForDeviceInfo;
        console.error(`error while saving the device info details, Retrying.. ${retries}`, error);
        if (retries > 2) return;
        this.cntRetryForDeviceInfo++;
        // The session of a sign-out is gone by now, so its record is sent as it was.
        if (isSignOut) this.send(record, ucmmCode, signer);
        else if (this.session.isSignedIn()) void this.register(record.Flag);
      },
    });
  }
}
