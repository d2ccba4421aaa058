import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '@/appservices';
import type { SignInReply } from '@/auth/session/session.module';
import { b2cLogin, b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { md5Hex } from '@/wire/signing';
import type { B2cSignInRequest, Id, OtpRecord } from './records';

interface WhoSignsIn {
  userCode: string;
  password: string;
  domainId: Id;
  ARN: string;
  EUIN: string;
  advanced: boolean;
}

/** The calls that several consumer services offer. */
@Injectable({ providedIn: 'root' })
export class ConsumerCalls {
  private readonly api = inject(ApiService);

  /** How an M-PIN travels where it isn't sent as it was typed; an empty one stays empty. */
  digest(pin: string): string {
    return pin && md5Hex(pin + this.api.apiSecretKey);
  }

  signIn(call: 'Signin' | 'Signin_v2', who: WhoSignsIn): Observable<SignInReply> {
    const { userCode, password, domainId, ARN, EUIN, advanced } = who;
    const body: B2cSignInRequest = {
      DomainID: domainId,
      UserCode: userCode,
      Password: advanced ? this.digest(password) : password,
      ThirdPartyName: '',
      ARN,
      EUIN,
      IsAdvancedLogin: advanced,
    };
    return this.api.postAsNobody(`v1/B2CUser/${call}`, body);
  }

  readonly requestCode = (record: OtpRecord): Observable<string> =>
    this.api.post(b2cLogin.requestotp, record);

  /** Answers a digest, which `CodeService` can read. */
  readonly checkCode = (record: OtpRecord): Observable<string> =>
    this.api.post(b2cLogin.validateotp, record);

  /** "VALIDATE" once the registration's code was right, in any letter case. */
  readonly isRegistrationComplete = (
    domainId: Id,
    email: string,
    flag: 'VALIDATE',
  ): Observable<string> =>
    this.api.get(b2cRegister.validateregistrationotp, {
      Ref_domain_Id: domainId,
      User_Email: email,
      Flag: flag,
    });

  /** How many records of distributors who may register fit. */
  readonly countPrefillRows = (
    flag: string,
    domainId: Id,
    email: string,
    arn: string,
    euin: string,
  ): Observable<number> =>
    this.api.get(loginModule.checkTempdata, {
      Flag: flag,
      Ref_Domain_Id: domainId,
      User_Email: email,
      ARN: arn,
      EUIN: euin,
    });

  /** How far a new account's set-up has got, in percent. */
  readonly setUpProgress = (domainId: Id, userId: Id): Observable<Id> =>
    this.api.get(b2cRegister.registrationstatus, { DomainID: domainId, Ref_User_ID: userId });
}
