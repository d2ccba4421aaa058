import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { deviceId } from '@/logging/device-record';
import { LoggingService } from '@/logging/logging-service';
import { ModalService } from '@/ui/modal-service';
import { readDenial, readFlag } from '@/wire/answers';
import { textToBase64 } from '@/wire/base64';
import { cipherKey } from '@/wire/client-server-cipher';
import { hmacBase64 } from '@/wire/signing';
import * as StoredKeys from './stored-keys';
import { SharedKeys } from '@/wire/storage-keys';
import { AppSessionObject, enAppSession } from './app-session';
import { ChangeDates } from './change-dates';
import type { DeviceValidityReply } from '../common/replies';
import { CommonService } from '../common/common-service';
import { Switches } from '../domain/switches';
import { EncryptedStorage } from './encrypted-storage';
import { Events } from '../events';
import { LateAnswer } from '../server/late-answer';
import { withQuery } from '../server/query';
import { IdleWatch } from './idle-watch';
import { MultiLingualService } from '../language/multilingual-service';
import { hasExpired, idleTime, isSingleSignOn, sessionPeriods } from './session-periods';

/** Looks after a signed-in session: its length, its device, its way to the server's own pages. */
@Injectable({ providedIn: 'root' })
export class UserSessionService {
  private readonly session = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _loggingService = inject(LoggingService);
  private readonly _modalService = inject(ModalService);
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly dates = inject(ChangeDates);
  private readonly device = inject(Device);
  private readonly events = inject(Events);
  private readonly idleWatch = inject(IdleWatch);
  private readonly switches = inject(Switches);

  /** A check was asked for, or the learner is being told its outcome. The page frames set it too. */
  isSingleDeviceMessageShown = false;
  /** Requests since the last check that went to the server. */
  deviceValidityCount = 0;

  /**
   * Takes up the stored session, at start and after each sign-in. Resolves with true, with false
   * for a session that has expired, and without a value when nobody is signed in.
   */
  async initUserSession(): Promise<boolean | undefined> {
    this.isSingleDeviceMessageShown = false;
    if (isSingleSignOn(location.pathname)) {
      this._encryptedStorage.set(enAppSession.hasLoggedIn, true);
      this._encryptedStorage.set(enAppSession.LastLoginDate, new Date());
      return true;
    }
    if (!this.session.isSignedIn()) return undefined;
    const timeout = this.switches.value('txtSessionTimeout');
    const retention = this.switches.value('txtRetentionPeriodForOfflineApp');
    const isApp = this.device.isPhone || this.device.isDesktopShell;
    const periods = sessionPeriods(timeout, retention, isApp);
    if (!(await this.validateSessionOnStartup(periods.web, periods.retention))) return false;

    setTimeout(() => this.events.publish('signIn'), 1000);
    localStorage.setItem(StoredKeys.version, environment.version);
    void this._multiLingual.initLanguage();
    this.idleWatch.configure(idleTime(periods));
    this.resetIdleWatcher();
    this._loggingService.initializeGoogleAnalytics();
    this.renewSessionCookie();
    return true;
  }

  /**
   * Ends a session whose learner was away for too long: `web` in milliseconds, `retention` in minutes.
   * Without a network nobody could sign in again, so everybody stays.
   */
  async validateSessionOnStartup(web?: number, retention?: number): Promise<boolean> {
    if (web === undefined) return true;
    const signedIn = Date.parse(this.session.text(enAppSession.LastLoginDate)) || Date.now();
    const wasActive = Number(localStorage.getItem(SharedKeys.lastActivity)) || 0;
    const elapsed = Math.abs(Date.now() - Math.max(signedIn, wasActive));
    const isOver = hasExpired(elapsed, { web: this.device.isPhone ? 0 : web, retention });
    if (!isOver || (await this.device.network.connectionType()) === 'none') return true;
    this._encryptedStorage.remove(enAppSession.hasLoggedIn);
    return false;
  }

  resetIdleWatcher(): void {
    this.idleWatch.watch();
  }

  /** Tells the server's own pages for another hour that somebody is signed in. */
  renewSessionCookie(): void {
    this._commonService.setCookie('x-s-uuid', environment.sessionCookie, 60);
  }

  /** Every sixth request asks the server whether this device and account may go on. */
  validateDeviceAndaccountStatus(): void {
    if (this.deviceValidityCount < 5) {
      this.deviceValidityCount++;
      this.isSingleDeviceMessageShown = false;
      return;
    }
    this.deviceValidityCount = 0;
    setTimeout(() => void this.checkDeviceAndAccount(), 1000);
  }

  /** The address that opens the server's own pages as the learner; callers add `returnUrl`. */
  async getAutoLoginUrl(): Promise<string | undefined> {
    const domainId = this.session.domainId;
    if (!domainId) return undefined;
    const secret = this.session.text(enAppSession.apiSecretKey);
    const proof = [
      this.session.text(enAppSession.UserCode),
      this.session.text(enAppSession.UserPassWord),
      domainId,
      this.session.text(enAppSession.apiId),
    ].join(':');
    return withQuery(`${this.session.text(enAppSession.domainUrl)}/autologin.aspx`, {
      RequestedID: textToBase64(this.session.userId),
      p: hmacBase64(secret, proof),
      q: this._encryptedStorage.clientServerEncrypt(
        this._commonService.guid(),
        cipherKey(secret + environment.autoLoginSuffix),
      ),
    });
  }

  /** Who is signed in, enciphered, for a page of ours that signs in by it. */
  async getAutoSession(): Promise<string | undefined> {
    const domainId = this.session.domainId;
    if (!domainId) return undefined;
    const session = [
      this.session.text(enAppSession.UserCode),
      this.session.text(enAppSession.UserPassWord),
      domainId,
      this.session.userId,
    ].join(':');
    return encodeURIComponent(this._encryptedStorage.encrypt(session));
  }

  private async checkDeviceAndAccount(): Promise<void> {
    const reply = this.session.isSignedIn() ? await this.askServer() : null;
    this.isSingleDeviceMessageShown = false;
    if (reply) await this.obey(reply);
  }

  private async askServer(): Promise<DeviceValidityReply | null> {
    try {
      const { owner } = this.session;
      const [domainId, user] = [this.session.domainId, this.session.text(enAppSession.UserCode)];
      const device = await this.deviceId();
      if (owner !== this.session.owner) return null;
      return await firstValueFrom(this._commonService.checkDeviceValidity(domainId, device, user));
    } catch (error) {
      if (!(error instanceof LateAnswer)) console.error(error);
      return null;
    }
  }

  private async deviceId(): Promise<string> {
    const owner = {
      id: this.session.text(enAppSession.id),
      domainID: this.session.domainId,
    };
    return deviceId(await this.device.app.facts(), owner, this._commonService.DeviceDetails());
  }

  private async obey(reply: DeviceValidityReply): Promise<void> {
    const isLocked = readFlag(reply.IsUserLock);
    if (this.device.isPhone && (isLocked || readDenial(reply.IsUserActive))) {
      this.tell(isLocked ? 'ACCOUNT_LOCKED' : 'ACCOUNT_DEACTIVATED');
      this.events.publish('clearUserData', this.account());
      return;
    }
    if (readDenial(reply.IsDeviceActive)) {
      await this.signOut('SIGNINOTHERDEVICE');
      return;
    }
    const { owner } = this.session;
    for (const [date, reason] of [
      ['PasswordChangeDate', 'PASSWORD_CHANGED_ELSEWHERE'],
      ['DomainChangeDate', 'SETTINGS_CHANGED'],
    ] as const) {
      if (owner !== this.session.owner || !this.dates.hasChanged(date, reply[date])) continue;
      this.dates.follow(date, reply[date]);
      await this.signOut(reason);
    }
  }

  private tell(key: string): void {
    this.isSingleDeviceMessageShown = true;
    this._modalService.error(key, true);
  }

  /** Once the learner has read why, unless they have left by then. */
  private async signOut(reason: string): Promise<void> {
    const { owner } = this.session;
    this.tell(reason);
    await firstValueFrom(this._modalService.closed);
    if (owner !== this.session.owner) return;
    this.events.publish('logoutDevice', this.account());
  }

  private account() {
    return {
      domainID: this.session.domainId,
      userAccountID: this.session.userId,
    };
  }
}
