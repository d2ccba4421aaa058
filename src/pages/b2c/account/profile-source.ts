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

/** Stored until the session ends: whether the server has added "all" that a portal has left out, or "nothing". */
const addedKey = 'addedProfile';

/**
 * The learner's record, which a save replaces as a whole. A sign-in brings it into the session, but portals
 * hand over few of its fields: no picture and no time zone, say. Then the server is asked once for the rest.
 */
@Injectable()
export class ProfileSource {
  private readonly _authService = inject(AuthService);
  private readonly learner = inject(Learner);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private completion?: Promise<boolean>;

  /** Whether the session has the whole record, once all has been done for it. */
  isWhole(): Promise<boolean> {
    if (this.session.text(enAppSession.hideProfile) !== 'true') return Promise.resolve(true);
    return (this.completion ??= this.complete());
  }

  private async complete(): Promise<boolean> {
    const added = localStorage.getItem(addedKey);
    if (added) return added === 'all';
    const { owner } = this.session;
    const record = await this.ask().catch(() => null);
    // No answer, or one that comes to somebody else: the next visit asks again.
    if (!record || owner !== this.session.owner) return false;
    const isKnown = record.Message === 'User Login Successful.';
    localStorage.setItem(addedKey, isKnown ? 'all' : 'nothing');
    if (!isKnown) return false;
    for (const [key, name] of Object.entries(profile)) {
      const value = record[name];
      if (value !== undefined) this.storage.set(enAppSession[key as keyof typeof profile], value);
    }
    this.learner.read();
    return true;
  }

  /** Only a sign-in tells the whole record. This one opens nothing, and the session keeps its reply key. */
  private async ask(): Promise<SignInResult | null> {
    const ownKey = localStorage.getItem(StoredKeys.replyKey) ?? '';
    const replyKey = this._authService.guid().slice(0, 16);
    localStorage.setItem(StoredKeys.replyKey, replyKey);
    const emailID = this.session.text(enAppSession.UserCode);
    const answer = this._authService.sSOLoginInMobile_v2({ emailID });
    localStorage.setItem(StoredKeys.replyKey, ownKey);
    return readSignInReply(await answerOf(answer), replyKey);
  }
}
