import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import {
  addmodifyuser,
  addModifyUserFields,
  b2bRegister,
  Communication,
  passwordmanagement,
} from '@/core/server/tables/start-api';
import { type MasterEntry, RegisterService } from '../../register-service';
import type { RegistrationField } from './registration-field';

export interface UserFieldMapping {
  isEncrypted: boolean;
  userFieldCode: string;
  userFieldEndValue: '';
  userFieldStartValue: string;
}

export interface AddModifyUserRecord {
  userFieldMapping: UserFieldMapping[];
  /** Ids of the chosen list entries, then "~GUEST". */
  userMasterDataIDs: string;
  ref_Domain_ID: string;
  /** An account that was begun and is completed now; 0 for a new one. */
  ref_User_ID: number;
  authorityIDs: '';
  userAccessLevel: 'user';
  isRegistrationDone: false;
}

export interface UserFieldCheckRecord {
  DomainID: string;
  /** One field code, or several, each followed by ",". */
  UserFieldCode: string;
  UserFieldValue: string;
  IsLoginField: boolean;
}

export interface UserFieldCheckRow {
  Ref_User_ID: number;
  isRegistrationDone: boolean;
  userFieldCode: string;
  userFieldStartValue: string;
}

/** Asks for a one-time code of somebody who is known by a field's value, or checks one. */
export interface FieldOtpRecord {
  UserFieldCode: string;
  UserFieldValue: string;
  /** The typed code in Base64; empty in a request. */
  OTP: string;
  Ref_Domain_ID: string;
  Flag: string;
  PlainOTP: string;
  RequestedID?: string;
  RequestedBy?: string;
}

export interface LoginProcessRecord {
  domainID: string;
  userFieldCode: string;
  userFieldValue: string;
  PasswordFieldCode: string;
  Password: string;
  IsAdvancedLogin: false;
  Flag: 'LOGIN' | 'SIGNUP';
  domainurl?: string;
  isRegistrationDone?: true;
}

export interface LoginProcessResult {
  /** "LOGIN" or "USERANDPASSWORDINCORRECT". */
  Message?: string;
  FieldValues?: {
    userFieldName: string;
    userFieldStartValue: string;
    Ref_User_ID: number | string;
    userAccessLevel?: string;
  }[];
  UserMasters?: { UserMaster: string; UserMasterData: string }[];
}

/** The server's part in the forms that an organisation makes of its own fields. */
@Injectable({ providedIn: 'root' })
export class SignupService extends BaseService {
  private readonly _apiService = this._baseServiceHelper._apiService;
  private readonly _registerService = inject(RegisterService);

  getRegistrationFields(domainID: string): Observable<RegistrationField[]> {
    return this._apiService.get(
      `${b2bRegister.getUserRegistrationFieldsConfig}?DomainID=${domainID}`,
    );
  }

  masterManagement(
    domainID: string,
    masterName: string,
    parentID: number | string = -1,
  ): Observable<{ MasterData?: MasterEntry[] }[]> {
    return this._registerService.bindMasterData(domainID, masterName, parentID);
  }

  /** Answers "USERADDED", "USERMODIFIED" or "EMAILEXISTS". */
  postFormDataForAddAndModify(record: AddModifyUserRecord): Observable<string> {
    return this._apiService.post(addmodifyuser.addmodifyuser, record);
  }

  sendOTPOnMail(otp: FieldOtpRecord): Observable<string> {
    return this._apiService.post(passwordmanagement.passwordRecovery, otp);
  }

  /** The users who already hold the value. */
  checkUserFieldValue(record: UserFieldCheckRecord): Observable<UserFieldCheckRow[]> {
    return this._apiService.post(addModifyUserFields.CheckUserFieldValue, record);
  }

  validateOTP(otp: FieldOtpRecord): Observable<unknown> {
    return this._apiService.post(passwordmanagement.validateOTP, otp);
  }

  /** Answers something when the password was sent, and nothing when it was not. */
  resendPassword(record: {
    UserFieldCode: string;
    UserFieldValue: string;
    Ref_domain_Id: string;
  }): Observable<string | unknown[]> {
    return this._apiService.post(addmodifyuser.requestPassword, record);
  }

  loginProcess(record: LoginProcessRecord): Observable<LoginProcessResult | null> {
    return this._apiService.post(addmodifyuser.loginProcess, record);
  }

  /** Answers "USERPASSWORDUPDATED" on success. */
  managePassword(record: object): Observable<string> {
    return this._apiService.post(addmodifyuser.managePassword, record);
  }

  triggerPassword(
    record: object,
    domainID: string,
    isValuesEncrypted: boolean,
    IsDirect = false,
  ): Observable<unknown> {
    return this._apiService.post(
      `${Communication.EventTrigger}?domainID=${domainID}` +
        `&isValuesEncrypted=${isValuesEncrypted}&IsDirect=${IsDirect}`,
      record,
    );
  }
}
