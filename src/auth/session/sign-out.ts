import { inject, Injectable } from '@angular/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  EncryptedStorage,
  LoggingService,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import { clearBrowser } from '@/core/session/clear-browser';
import { decoded } from '@/core/navigation/web-address';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';
import { environment } from '@/environments/environment';
import { SharedKeys } from '@/wire/storage-keys';

/** Whose look a visitor came with; both empty when no partner sent them. */
export interface PartnerLook {
  name: string;
  logo: string;
}

type SessionKey = keyof typeof enAppSession;

const outlasting: readonly SessionKey[] = [
  'defaultLanguage',
  'pendrelLanguage',
  // By which a phone knows the server, also for what is still on its way out.
  'SSLFingerprint',
];

/** Consumers come back to their partner's page: in each of their tabs, which may all end at the same moment. */
const ofPartner: readonly SessionKey[] = ['thirdPartyName', 'tpLogoUrl'];

/** What the next sign-in on this device may use, when the learner wants to be remembered. */
const remembered: readonly SessionKey[] = [
  'username',
  'PassWord',
  'remember',
  'arn',
  'euin',
  'qmyARNtype',
  'qmyEUINtype',
  'couponCodeRequired',
  'couponCode',
  'typedCoupon',
];

const organisation: readonly SessionKey[] = [
  'domainID',
  'domainUrl',
  'domainProtoCol',
  'DomainObject',
  'DomainChangeDate',
  'apiId',
  'apiSecretKey',
  'languageMaster',
];

/** Ends a session, from wherever the learner leaves. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _loggingService = inject(LoggingService);
  private readonly log = activityLog({ type: 'LOGOUT', section: 'LOGOUT', alert: 'LOGOUT' });
  private readonly _navigation = inject(NavigationService);
  private readonly session = inject(AppSessionObject);
  private readonly tenancy = inject(MultiTenancy);

  /** To the page that signs out. */
  leave(): void {
    if (this._commonService.isMobile()) this._navigation.navigate(['/logout']);
    else location.assign('/logout');
  }

  /**
   * Ends the session at the server, on its own pages and here, and tells with whose look it was. `reason`: why it ends
   * by itself, which the learner reads in all of their tabs.
   */
  async end(reason = ''): Promise<PartnerLook> {
    const session = localStorage.getItem(SharedKeys.hasLoggedIn);
    this.endServerSession();
    const partner = this.partner(this.read('thirdPartyName'));
    this.log({ action: 'LOGOUTBUTTONCLICKED', message: 'USERHASLOGOUTFROMAPP' });
    try {
      // Signed by the learner, or the server goes on sending push messages.
      await this._loggingService.setDeviceInfo('LOGOUT');
    } catch (error) {
      // Nothing keeps anybody in.
      console.error(error);
    }
    // Meanwhile somebody may have signed in in another tab.
    const isSame = localStorage.getItem(SharedKeys.hasLoggedIn) === session;
    if (isSame || !this.session.isSignedIn()) {
      // With its last text the flag tells the other tabs why.
      if (reason) this._encryptedStorage.set(enAppSession.hasLoggedIn, reason);
      this.forget();
    }
    // A page that was starting may have renewed it meanwhile.
    this.endServerSession();
    return partner;
  }

  /** Whose link led here last, unless the session names somebody. */
  partner(name = ''): PartnerLook {
    const found = name || decoded(localStorage.getItem(StoredKeys.partner) ?? '');
    return { name: found === 'null' ? '' : found, logo: this.read('tpLogoUrl') };
  }

  /** The server's own pages know a signed-in learner by this cookie. */
  endServerSession(): void {
    document.cookie = 'x-s-uuid=; path=/; max-age=60';
  }

  private forget(): void {
    const keep = [...outlasting];
    if (this.read('remember') === 'true') {
      keep.push(...remembered);
      // It may have changed since the sign-in.
      const password = this.read('PassWord') && this.read('UserPassWord');
      this._encryptedStorage.set(enAppSession.PassWord, password);
    }
    if (this.tenancy.currentDomainModel === 'b2c') keep.push(...ofPartner);
    // Without a network nobody could tell whose app it is.
    if (!this._commonService.isOnline) keep.push(...organisation);
    clearBrowser([
      ...keep.map((name) => String(enAppSession[name])),
      StoredKeys.replyKey,
      StoredKeys.organisation,
      StoredKeys.partner,
    ]);
    // Teams would vouch for the same person again.
    if (this._commonService.isMSTeams) sessionStorage.setItem(StoredKeys.staysOut, 'yes');
    localStorage.setItem(StoredKeys.permissions, 'agree');
    localStorage.setItem(StoredKeys.version, environment.version);
    if (this._commonService.isMobile()) {
      localStorage.setItem(StoredKeys.phoneVersion, this._commonService.getVersion());
    }
  }

  private read(name: SessionKey): string {
    return this.session.text(enAppSession[name]);
  }
}
