import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { b2bRegister, b2cRegister, passwordmanagement } from '@/core/server/tables/sign-in-api';
import { clientServerEncrypt } from '@/wire/client-server-cipher';

/** An entry of one of the organisation's lists; a value that was typed has the id 0. */
export interface MasterEntry {
  Id: number | string;
  Name: string;
}

export interface ChangePasswordRecord {
  DomainID: string;
  Option: 'ChangePassword';
  UserCode: string;
  userEmail: string;
  /** The new password, typed twice. */
  OldPassword: string;
  NewPassword: string;
  isSecuredPassword: true;
  isUserActivated?: boolean;
}

export interface MailConfirmationRecord {
  Ref_Domain_Id: string;
  User_Email: string;
  Created_By: string;
  Template: '';
  /** The organisation's address, from which the server makes the link in the mail. */
  DownloadURL: string;
}

/** The server's part in registrations. */
@Injectable({ providedIn: 'root' })
export class RegisterService extends BaseService {
  /** "VALIDATE" when the registration is complete, "RESENDOTP" when it is not. */
  validateB2BRegisterationOTP(domainID: string, user: string, flag: string): Observable<string> {
    return this.api.get(b2bRegister.validateb2bregistrationotp, {
      Ref_domain_Id: domainID,
      User_Email: user,
      Flag: flag,
    });
  }

  /** Answers "result|id of the new user". */
  registeruser(record: object): Observable<string> {
    return this.api.postAsNobody(b2bRegister.register, record);
  }

  /** Answers "result|id of the new user" too, in words of its own. */
  parvellregisteruser(record: object): Observable<string> {
    return this.api.postAsNobody(b2bRegister.provideruserregistration, record);
  }

  /** Where candidates can apply to. */
  EventLocation(
    domainID: string,
  ): Observable<{ LocationID: number; LocationName: string }[] | null> {
    return this.api.get(b2cRegister.Eventlocation, { DomainID: domainID });
  }

  changePassword(record: ChangePasswordRecord, key: string): Observable<{ message?: string }> {
    const hide = (text: string) => text && clientServerEncrypt(text, key);
    return this.api.post(passwordmanagement.changePassword, {
      ...record,
      UserCode: hide(record.UserCode),
      userEmail: hide(record.userEmail),
      OldPassword: hide(record.OldPassword),
      NewPassword: hide(record.NewPassword),
    });
  }

  /** Answers "SEND" when the mail is on its way. */
  confirmationmail(record: MailConfirmationRecord): Observable<string> {
    return this.api.postAsNobody(b2bRegister.confirmationmail, record);
  }

  bindMasterData(
    domainID: string,
    masterName: string,
    parentID: number | string = -1,
  ): Observable<{ MasterData?: MasterEntry[] }[]> {
    return this.api.get(b2cRegister.masterdata, {
      DomainID: domainID,
      MasterName: masterName,
      PerentID: parentID,
    });
  }

  runInitialConfiguration(domainID: string, userID: string): Observable<unknown> {
    return this.api.get(b2cRegister.runInitialConfiguration, {
      Ref_Domain_ID: domainID,
      Ref_User_ID: userID,
    });
  }
}
