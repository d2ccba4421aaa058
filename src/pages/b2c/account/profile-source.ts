import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession, EncryptedStorage } from '@/appservices';
import { AuthService } from '@/auth/auth-service.exports';
import { readSignInReply, type SignInResult } from '@/auth/session/session.exports';
import { answerOf } from '@/core/server/answer-of';
import { Learner } from '@/core/session/learner';
import * as StoredKeys from '@/core/session/stored-keys';

/** What the page shows or sends, by its names in the session and in the server's record. */
const profile = {
  full_name: 'full_name',
  FirstName: 'FirstName',
  MiddleName: 'MiddleName',
  LastName: 'LastName',
  Salutation: 'Salutation',
  ScreenName: 'ScreenName',
  Email: 'Email',
  MobileNumber: 'MobileNumber',
  PhoneNumber: 'PhoneNumber',
  Address: 'Address',
  CountyID: 'CountyID',
  CountryName: 'CountryName',
  StateID: 'StateID',
  StateName: 'StateName',
  CityID: 'CityID',
  CityName: 'CityName',
  TimeZoneID: 'TimeZoneID',
  UserPhoto: 'UserPhoto',
  DateFormatID: 'DateFormateID',
} satisfies Partial<Record<keyof typeof enAppSession, keyof SignInResult>>;

/**
 * The learner's record as the server has it now. A save replaces it as a whole, but the session may be
 * days old, and whoever came from another system has brought no picture and no time zone along.
 */
@Injectable()
export class ProfileSource {
  private readonly _authService = inject(AuthService);
  private readonly learner = inject(Learner);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);

  /** Other systems hand over few fields. */
  private isWhole = this.session.text(enAppSession.hideProfile) !== 'true';

  /** Brings the session up to date. False when it lacks what a save would wipe. */
  async read(): Promise<boolean> {
    const record = await this.ask().catch(() => null);
    if (record?.Message !== 'User Login Successful.') return this.isWhole;
    for (const [key, name] of Object.entries(profile)) {
      const value = record[name];
      if (value !== undefined) this.storage.set(enAppSession[key as keyof typeof profile], value);
    }
    this.isWhole = true;
    this.learner.read();
    return true;
  }

  /** Only a sign-in tells the whole record. This one opens nothing. */
  private async ask(): Promise<SignInResult | null> {
    const { owner } = this.session;
    const replyKey = this._authService.guid().slice(0, 16);
    localStorage.setItem(StoredKeys.replyKey, replyKey);
    const emailID = this.session.text(enAppSession.UserCode);
    const answer = this._authService.sSOLoginInMobile_v2({ emailID });
    const record = readSignInReply(await answerOf(answer), replyKey);
    return owner === this.session.owner ? record : null;
  }
}
