import { inject, injectAsync, Injectable } from '@angular/core';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { LoggingService } from '@/logging/logging-service';
import { isOver, readActivity } from '@/wire/activity';
import { textToBase64 } from '@/wire/base64';
import { cipherKey } from '@/wire/client-server-cipher';
import { hmacBase64 } from '@/wire/signing';
import * as StoredKeys from './stored-keys';
import { AppSessionObject, enAppSession } from './app-session';
import { CommonService } from '../common/common-service';
import { Switches } from '../domain/switches';
import { EncryptedStorage } from './encrypted-storage';
import { Events } from '../events';
import { withQuery } from '../server/query';
import { IdleWatch } from './idle-watch';
import { MultiLingualService } from '../language/multilingual-service';
import { hasExpired, sessionPeriods, watchedPeriod } from './session-periods';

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
   * Begins a session in this tab: each new one, whatever the way in, and each that is found stored, whatever the
   * address. Resolves with true, with false for one that has expired, and without a value when nobody is signed in.
   */
  async initUserSession(): Promise<boolean | undefined> {
    this.isSingleDeviceMessageShown = false;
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
    const person = this.session.owner;
    this.idleWatch.begin({ at: this.lastActive(), lasts: watchedPeriod(periods), person });
    this._loggingService.initializeGoogleAnalytics();
    this.renewSessionCookie();
    return true;
  }

  /**
   * Ends a session whose learner was away for too long: `web` in milliseconds, `retention` in minutes. On a phone that
   * waits until the server answers (`OverdueSession`).
   */
  validateSessionOnStartup(web?: number, retention?: number): boolean {
    if (web === undefined || this.device.isPhone) return true;
    if (!hasExpired(Math.abs(Date.now() - this.lastActive()), { web, retention })) return true;
    this._encryptedStorage.remove(enAppSession.hasLoggedIn);
    return false;
  }

  /** Whether the learner was away for too long, whatever they do since. */
  isOverdue(): boolean {
    const active = readActivity();
    return !!active && isOver(active);
  }

  /** A sign-in is a sign of life, and so is what the learner has done since in any page of ours. */
  private lastActive(): number {
    const active = readActivity();
    const isOwn = !active?.person || active.person === this.session.owner;
    const signIn = Date.parse(this.session.text(enAppSession.LastLoginDate)) || Date.now();
    return Math.max(signIn, isOwn ? (active?.at ?? 0) : 0);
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
