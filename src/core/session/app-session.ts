import { inject, Injectable } from '@angular/core';
import { EncryptedStorage, type StoredValue } from './encrypted-storage';

/**
 * The keys of the session in local storage. A number is never changed or given again: the next
 * version reads what this one stored. The host page and the launch pages read `hasLoggedIn`.
 */
export enum enAppSession {
  // The organisation
  domainID = 1,
  domainUrl = 2,
  domainProtoCol = 3,
  DomainObject = 4,
  DomainChangeDate = 5,
  apiId = 6,
  apiSecretKey = 7,
  languageMaster = 8,
  defaultLanguage = 9,
  SSLFingerprint = 10,
  IsAutoLoginbyfingerprintAvailable = 11,
  IsAutoLoginbyfingerprintAllow = 12,

  // Partners and coupons
  couponCode = 13,
  isCouponCode = 14,
  ProjectLogoForCoupon = 15,
  thirdPartyName = 16,
  tpLogoUrl = 17,
  isEmployeeCode = 18,

  // Who is signed in
  hasLoggedIn = 30,
  UserAccountID = 19,
  id = 20,
  UserCode = 21,
  UserPassWord = 22,
  Salutation = 23,
  full_name = 24,
  FirstName = 25,
  MiddleName = 26,
  LastName = 27,
  ScreenName = 28,
  Email = 29,
  Address = 31,
  CountyID = 32,
  StateID = 33,
  CityID = 34,
  CountryName = 35,
  StateName = 36,
  CityName = 37,
  MobileNumber = 38,
  PhoneNumber = 39,
  TimeZoneID = 40,
  UserPhoto = 41,
  Gender = 42,
  UserType = 43,
  InternetAccess = 44,
  ActiveDays = 45,
  UCMMCode = 46,
  DateFormatID = 47,
  DateFormat = 48,
  isManager = 49,
  hideProfile = 50,
  userAccessLevel = 51,
  UserMasters = 52,
  currentUser = 53,
  trainingUserRole = 54,
  LastLoginDate = 55,
  PasswordChangeDate = 56,
  userModule = 57,
  adminModule = 58,
  UserTypeMaster = 59,
  arnName = 60,
  logo = 61,
  firsttimeLogin = 62,
  isFromCart = 63,
  isLoginPage = 64,

  // Remembered on the sign-in page
  remember = 65,
  username = 66,
  PassWord = 67,
  arn = 68,
  euin = 69,
  qmyARNtype = 70,
  qmyEUINtype = 71,
  couponCodeRequired = 72,
  pendrelLanguage = 73,

  // Logging and single sign-on
  isDeviceInfoSet = 74,
  playerId = 75,
  logginSessionID = 76,
  logginPageSessionID = 77,
  adfsClientID = 78,
  adfsHostURL = 79,

  /** False when `UserPassWord` is a key of the server's, which nobody can type. */
  signsWithPassword = 80,

  /** What a distributor typed; `couponCode` names the partner behind it. */
  typedCoupon = 81,
}

/** One setting of the organisation. A setting that it lacks has three empty texts. */
export interface DomainSwitch {
  readonly SwitchKey: string;
  readonly SwitchName: string;
  /** Null where the server has the setting without a value. */
  readonly SwitchValue: string | null;
}

/** Never empty, so the first one's value can always be read. */
export type DomainSwitches = [DomainSwitch, ...DomainSwitch[]];

export interface UserMasterData {
  UserMaster_Name: string;
  UserMasterData_Name?: string;
}

/** A learner as `AppSessionObject.owner` names them. */
export const ownerOf = (domainId: string, userCode: string): string =>
  userCode && `${domainId}:${userCode}`;

/** Reads the session. Whoever writes it calls `set` and `remove` of `EncryptedStorage`. */
@Injectable({ providedIn: 'root' })
export class AppSessionObject {
  private readonly _storage = inject(EncryptedStorage);
  private switches = { stored: null as string | null, byKey: new Map<string, DomainSwitches>() };

  get(key: enAppSession): Promise<StoredValue> {
    return this._storage.get(key);
  }

  /** What is stored under the key, at once; empty when there is nothing. */
  text(key: enAppSession): string {
    return this._storage.read(key) ?? '';
  }

  isSignedIn(): boolean {
    return this.text(enAppSession.hasLoggedIn) === 'true';
  }

  /** The organisation's id, empty until it is known. */
  get domainId(): string {
    return this.text(enAppSession.domainID);
  }

  /** The learner's account, which most calls name the user by. */
  get userId(): string {
    return this.text(enAppSession.UserAccountID);
  }

  /**
   * Whose session this is, empty for a visitor. Another organisation may give the same user code to
   * somebody else.
   */
  get owner(): string {
    return ownerOf(this.domainId, this.text(enAppSession.UserCode));
  }

  getLanguage(): Promise<StoredValue> {
    return this.get(enAppSession.defaultLanguage);
  }

  /** The organisation's switches of that key, in any letter case. */
  async getDomainSetting(key: string): Promise<DomainSwitches> {
    const found = this.domainSwitches().get(key.toLowerCase());
    return found ? [...found] : [{ SwitchKey: '', SwitchName: '', SwitchValue: '' }];
  }

  /** Are an organisation's switches stored, in a form that can be read? */
  hasDomain(): boolean {
    try {
      return this.domainSwitches().size > 0;
    } catch {
      return false;
    }
  }

  /** The stored switches by their key in lower case. */
  domainSwitches(): ReadonlyMap<string, DomainSwitches> {
    // Screens ask hundreds of times: decipher and parse once for each stored text.
    const stored = localStorage.getItem(String(enAppSession.DomainObject));
    if (stored !== this.switches.stored) {
      this.switches = {
        stored,
        byKey: indexSwitches(this._storage.read(enAppSession.DomainObject)),
      };
    }
    return this.switches.byKey;
  }

  async getUserMasterData(name: string): Promise<UserMasterData[]> {
    const rows = JSON.parse(this._storage.read(enAppSession.UserMasters) || '[]') as unknown;
    if (!Array.isArray(rows)) return [];
    return (rows as UserMasterData[]).filter((row) => row.UserMaster_Name === name);
  }

  /** Rejects with false for everybody else. */
  async isAuthorizedForAdmin(): Promise<true> {
    const signedIn = (await this.get(enAppSession.hasLoggedIn)) === true;
    const type = await this.get(enAppSession.UserType);
    if (signedIn && (type === 'Admin' || type === 'Administrator')) return true;
    throw false;
  }
}

/** Where several groups hold a key, the last one's switches count. */
export function indexSwitches(json: string | null): Map<string, DomainSwitches> {
  const groups = JSON.parse(json || '[]') as unknown;
  const byKey = new Map<string, DomainSwitches>();
  for (const group of Array.isArray(groups) ? (groups as (DomainSwitch[] | null)[]) : []) {
    const inGroup = new Map<string, DomainSwitches>();
    for (const found of group ?? []) {
      const key = (found.SwitchKey ?? '').toLowerCase();
      // Options are words; only typed texts may begin or end with blanks.
      const value = found.SwitchValue;
      const one = { ...found, SwitchValue: /^(rbt|chk|ddl)/.test(key) ? value?.trim() : value };
      inGroup.set(key, [...(inGroup.get(key) ?? []), one] as DomainSwitches);
    }
    for (const [key, switches] of inGroup) byKey.set(key, switches);
  }
  return byKey;
}
