import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import {
  addmodifyuser,
  addModifyUserFields,
  b2bRegister,
  Communication,
} from '@/core/server/tables/sign-in-api';
import { withQuery } from '@/core/server/query';
import { type MasterEntry, RegisterService } from '../../register-service';
import type { FieldRows } from '../../session/field-rows';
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

/** The server's part in the forms that an organisation makes of its own fields. */
@Injectable({ providedIn: 'root' })
export class SignupService extends BaseService {
  private readonly _registerService = inject(RegisterService);

  getRegistrationFields(domainID: string): Observable<RegistrationField[]> {
    return this.api.get(b2bRegister.getUserRegistrationFieldsConfig, {
      DomainID: domainID,
    });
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
    return this.api.postAsNobody(addmodifyuser.addmodifyuser, record);
  }

  /** The users who already hold the value. */
  checkUserFieldValue(record: UserFieldCheckRecord): Observable<UserFieldCheckRow[]> {
    return this.api.post(addModifyUserFields.CheckUserFieldValue, record);
  }

  /** Answers something when the password was sent, and nothing when it was not. */
  resendPassword(record: {
    UserFieldCode: string;
    UserFieldValue: string;
    Ref_domain_Id: string;
  }): Observable<string | unknown[]> {
    return this.api.postAsNobody(addmodifyuser.requestPassword, record);
  }

  loginProcess(record: LoginProcessRecord): Observable<FieldRows | null> {
    return this.api.postAsNobody(addmodifyuser.loginProcess, record);
  }

  /** Answers "USERPASSWORDUPDATED" on success. */
  managePassword(record: object): Observable<string> {
    return this.api.post(addmodifyuser.managePassword, record);
  }

  triggerPassword(
    record: object,
    domainID: string,
    isValuesEncrypted: boolean,
    IsDirect = false,
  ): Observable<unknown> {
    return this.api.post(
      withQuery(Communication.EventTrigger, { domainID, isValuesEncrypted, IsDirect }),
      record,
    );
  }
}
