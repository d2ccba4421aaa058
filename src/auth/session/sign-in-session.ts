import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import {
  AlertService,
  ApiService,
  AppSessionObject,
  CommonService,
  enAppSession,
  EncryptedStorage,
  LoggingService,
  UserSessionService,
} from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import * as StoredKeys from '@/core/session/stored-keys';
import { expectOwner, takeTab } from '@/core/session/tab-owner';
import { UserModules } from '@/core/session/user-modules';
import { activityLog } from '@/logging/activity-log';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { readSignInReply, type SignInReply } from './sign-in-reply';
import type { SignInResult } from './sign-in-result';
import { SignOut } from './sign-out';

type Value = Parameters<EncryptedStorage['set']>[1];

/** The server may have to ask the organisation's own directory first. */
const patience = 60_000;

export interface SessionOptions {
  /** Signs every later request; "SSO" stands for the key that the server sent with the answer. */
  password: string;
  /** Fills the sign-in form the next time, once the learner has signed out. */
  remember?: boolean;
  /** As it was typed; without it the user code. */
  userName?: string;
  /** "md5": the server's key comes in clear. */
  hashType?: string;
  /** The kind of sign-in in the event log, as a translation key; without it the usual one. */
  kind?: string;
  /** What only some people's sessions keep. */
  more?: Partial<Record<keyof typeof enAppSession, Value>>;
}

/** Fields that the session keeps under their own names. */
const profile = [
  'id',
  'UserCode',
  'Salutation',
  'full_name',
  'FirstName',
  'MiddleName',
  'LastName',
  'ScreenName',
  'Email',
  'Address',
  'CountyID',
  'StateID',
  'CityID',
  'CountryName',
  'StateName',
  'CityName',
  'MobileNumber',
  'PhoneNumber',
  'TimeZoneID',
  'UserPhoto',
  'Gender',
  'UserType',
  'InternetAccess',
  'ActiveDays',
  'UCMMCode',
  'userAccessLevel',
  'DateFormat',
  'PasswordChangeDate',
] as const;

/** From the question who somebody is to a session that is open. */
@Injectable({ providedIn: 'root' })
export class SignInSession {
  private readonly _alertService = inject(AlertService);
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _loggingService = inject(LoggingService);
  private readonly _session = inject(AppSessionObject);
  private readonly _userSession = inject(UserSessionService);
  private readonly modules = inject(UserModules);
  private readonly record = activityLog({
    action: 'SIGNINBUTTONCLICKED',
    message: 'USERHASSIGNINGTOTHEAPP',
  });
  private readonly signOut = inject(SignOut);

  /**
   * Sends a sign-in call and opens its answer, which is enciphered with a key made for this call.
   * Rejects with `ForeignReplyError` when the answer belongs to another one; `hashed`: also when it
   * lacks its `userhash`. Registrations are answered in the same way, with a record of their own.
   */
  async ask<Answer extends SignInResult = SignInResult>(
    call: () => Observable<SignInReply<Answer>>,
    { hashed = false } = {},
  ): Promise<Answer | null> {
    const replyKey = this._apiService.guid().slice(0, 16);
    // The request reads it as it leaves, and another tab may store its own right after.
    localStorage.setItem(StoredKeys.replyKey, replyKey);
    expectOwner();
    return readSignInReply(await answerOf(call(), patience), replyKey, hashed);
  }

  /**
   * Opens the session of an accepted sign-in, with push messages and the watch that ends it when
   * the learner is idle. False when it could not start: the learner is signed out again.
   */
  async open(result: SignInResult, options: SessionOptions): Promise<boolean> {
    await this.setUserSession(result, options);
    this._alertService.success('login_success', true);
    void this._loggingService.saveSession();
    this._loggingService.initOneSignal();
    this.log(result.Message ?? '', 'SUCCESS', options.kind);
    const starts = (await this._userSession.initUserSession()) !== false;
    if (!starts) this.signOut.leave();
    return starts;
  }

  /** Writes the session. Resolves once the learner's modules are stored. */
  async setUserSession(
    result: SignInResult,
    { password, remember = false, userName, hashType = '', more = {} }: SessionOptions,
  ): Promise<true> {
    const record = { ...result, hideProfile: result.hideProfile || false };
    const byServersKey = password === 'SSO';
    if (record.userdomainId) localStorage.setItem(StoredKeys.replyKey, record.userdomainId);
    this.store('UserAccountID', record.id);
    for (const field of profile) this.store(field, record[field]);
    this.store('hideProfile', record.hideProfile);
    this.store('isManager', [1, '1', true].includes(record.isManager!));
    this.store('remember', remember);
    this.store('username', remember ? (userName ?? record.UserCode) : '');
    // The server's key signs requests, but nobody signs in with it.
    this.store('PassWord', remember && !byServersKey ? password : '');
    this.store('UserMasters', JSON.stringify(record.UserMasters));
    this.store(
      'UserPassWord',
      byServersKey ? this.signOnKey(record.userSSOKey, hashType) : password,
    );
    this.store('signsWithPassword', !byServersKey);
    this.store('LastLoginDate', new Date());
    this.store('currentUser', JSON.stringify(record));
    this.store('DateFormatID', record.DateFormateID);
    this.store(
      'trainingUserRole',
      typeof record.UserRole === 'string' ? record.UserRole : JSON.stringify(record.UserRole),
    );
    // Also for who has none: a distributor whom this device remembers has left theirs.
    const codes = { arn: record.ArnNumber, arnName: record.ArnName, euin: record.EuinNumber };
    for (const [name, value] of Object.entries({ ...codes, ...more })) {
      this.store(name as keyof typeof enAppSession, value);
    }
    takeTab(this._session.owner);
    // Last: by this key other tabs hear of the sign-in.
    this.store('hasLoggedIn', true);
    await this._commonService.switchEnvoirement();
    // The stored list stays when a new one can't be had: the first page asks again.
    await this.modules.fetched().catch(() => []);
    return true;
  }

  /** A sign-in attempt for the event log: what the server said, and how that counts. */
  log(alert: string, status: 'SUCCESS' | 'FAILED' = 'SUCCESS', kind = 'SIGNIN'): void {
    this.record({ type: kind, section: kind, alert, status });
  }

  private signOnKey(key: string | undefined, hashType: string): string {
    if (!key || hashType.toLowerCase() === 'md5') return key ?? '';
    return this._encryptedStorage.clientServerDecrypt(
      key,
      domainCipherKey(this._apiService.apiSecretKey),
    );
  }

  private store(name: keyof typeof enAppSession, value: Value): void {
    this._encryptedStorage.set(enAppSession[name], value);
  }
}
