import { inject, injectAsync, Injectable } from '@angular/core';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { LoggingService } from '@/logging/logging-service';
import { textToBase64 } from '@/wire/base64';
import { cipherKey } from '@/wire/client-server-cipher';
import { hmacBase64 } from '@/wire/signing';
import * as StoredKeys from './stored-keys';
import { SharedKeys } from '@/wire/storage-keys';
import { AppSessionObject, enAppSession } from './app-session';
import { CommonService } from '../common/common-service';
import { Switches } from '../domain/switches';
import { EncryptedStorage } from './encrypted-storage';
import { Events } from '../events';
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
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly device = inject(Device);
  private readonly deviceCheck = injectAsync(() =>
    import('./device-check').then((loaded) => loaded.DeviceCheck),
  );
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
    // A server may have it without a value, and that is a period of its own.
    const timeout = this.session.domainSwitches().get('txtsessiontimeout')?.[0].SwitchValue;
    const retention = this.switches.value('txtRetentionPeriodForOfflineApp');
    const isApp = this.device.isPhone || this.device.isDesktopShell;
    const periods = sessionPeriods(timeout, retention, isApp);
    if (!this.validateSessionOnStartup(periods.web, periods.retention)) return false;

    setTimeout(() => this.events.publish('signIn'), 1000);
    localStorage.setItem(StoredKeys.version, environment.version);
    void this._multiLingual.initLanguage();
    this.idleWatch.configure(idleTime(periods));
    this.resetIdleWatcher();
    this._loggingService.initializeGoogleAnalytics();
    this.renewSessionCookie();
    return true;
  }

  /** Ends a session whose learner was away for too long: `web` in milliseconds, `retention` in minutes. */
  validateSessionOnStartup(web?: number, retention?: number): boolean {
    if (web === undefined) return true;
    const signedIn = Date.parse(this.session.text(enAppSession.LastLoginDate)) || Date.now();
    const wasActive = Number(localStorage.getItem(SharedKeys.lastActivity)) || 0;
    const elapsed = Math.abs(Date.now() - Math.max(signedIn, wasActive));
    const isOver = hasExpired(elapsed, { web: this.device.isPhone ? 0 : web, retention });
    if (!(isOver || this.isOverdue()) || !this.noteAbsence()) return true;
    this._encryptedStorage.remove(enAppSession.hasLoggedIn);
    return false;
  }

  /**
   * The learner was away for too long. True when the session must end now: on a phone that waits until the server
   * answers, whatever they do until then (`OverdueSession`).
   */
  noteAbsence(): boolean {
    localStorage.setItem(StoredKeys.overdueSignIn, this.session.text(enAppSession.LastLoginDate));
    return !this.device.isPhone;
  }

  isOverdue(): boolean {
    const signIn = localStorage.getItem(StoredKeys.overdueSignIn);
    return signIn === this.session.text(enAppSession.LastLoginDate);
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
      return;
    }
    this.deviceValidityCount = 0;
    setTimeout(() => void this.checkDevice(), 1000);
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

  private async checkDevice(): Promise<void> {
    const check = await this.deviceCheck().catch(console.error);
    await check?.run((isShown) => (this.isSingleDeviceMessageShown = isShown));
  }
}
