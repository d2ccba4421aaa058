/*
 * Describes the account's server calls, most of them posts whose body is built or passed on here.
 * The methods return the Observable of the api call and catch no errors, so the caller has to wait
 * for the answer and deal with failures, as ProfileSaving does.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Signer } from '@/core/server/api-service';
import { userProfile } from '@/core/server/tables/api-constant';
import { multitenancy } from '@/core/server/tables/start-api';
import type { Profile } from '@/core/session/own-profile';
import type { ContactChangeRequest, MobileUpdateRecord } from './contact-rules';

export interface TimeZone {
  Ref_TimeZone_ID: number;
  TimeZone_Name: string;
}

/**
 * A reply may be null or lack its message, so its arrival alone proves no save; ProfileSaving puts
 * it to isConfirmed() first.
 */
type ProfileReply = { message?: string } | null;

/** The calls about the learner's own account. */
@Injectable()
export class ProfileService extends BaseService {
  getTimeZoneMaster(): Observable<TimeZone[] | null> {
    return this.api.get(multitenancy.timeZoneDetails);
  }

  /**
   * The record is sent as it comes, so the caller must have merged its changes into the full
   * profile.
   */
  editProfile(record: Profile): Observable<ProfileReply> {
    return this.api.post(userProfile.editProfile, record);
  }

  /** Gets there even when the page closes on it, or its learner signs out. */
  changeMobile(signer: Signer, record: MobileUpdateRecord): Observable<ProfileReply> {
    return this.api.postAs(signer, userProfile.editProfile, record, true);
  }

  removeUserProfile(): Observable<unknown> {
    const { domainId, userId } = this._baseServiceHelper._appSessionObject;
    // Both ids are taken from the session when the method is called, not when the Observable is
    // subscribed to.
    const body = { Ref_Domain_Id: domainId, Ref_User_Id: userId, UserPhoto: '' };
    return this.api.post(userProfile.removeProfilePic, body);
  }

  sendRequest(body: ContactChangeRequest): Observable<string | null> {
    return this.api.post(userProfile.sendRequest, body);
  }
}
