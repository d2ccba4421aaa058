import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AuthService, RegisterService } from '@/auth/auth-service.exports';
import type { SignInReply } from '@/auth/session/session.exports';
import type { Id } from '@/core/learning/courses/course-record';
import { b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { md5Hex } from '@/wire/signing';
import { ConsumerSignIn } from './consumer-sign-in';
import { PublicCalls } from './public-calls';
import type { B2cSignInRequest } from './records';

/** What each consumer service offers, beside what everybody may see. */
@Injectable()
export abstract class ConsumerCalls extends PublicCalls {
  protected readonly _authService = inject(AuthService);
  protected readonly _registerService = inject(RegisterService);
  private readonly signIn = inject(ConsumerSignIn);

  readonly setUserSession = this.signIn.setUserSession;
  readonly RegistrationStatus = this.signIn.setUpProgress;

  /** The first row decides. */
  readonly IsCoupanCode = this._authService.IsCoupanCode.bind(this._authService);
  readonly setCoupanSession = this._authService.setCoupanSession.bind(this._authService);
  readonly changePassword = this._registerService.changePassword.bind(this._registerService);

  /** Starts a new account's set-up, which `RegistrationStatus` follows. */
  runInitialConfiguration(domainId: Id, userId: Id): Observable<unknown> {
    return this._registerService.runInitialConfiguration(String(domainId), String(userId));
  }

  /** "VALIDATE" once the registration's code was right, in any letter case. */
  validateRegisterationOTP(domainId: Id, email: string, flag: 'VALIDATE'): Observable<string> {
    const query = { Ref_domain_Id: domainId, User_Email: email, Flag: flag };
    return this.get(b2cRegister.validateregistrationotp, query);
  }

  /** How many records of distributors who may register fit. */
  Checktempdata(
    flag: string,
    domainId: Id,
    email: string,
    arn: string,
    euin: string,
  ): Observable<number> {
    const query = { Flag: flag, Ref_Domain_Id: domainId, User_Email: email, ARN: arn, EUIN: euin };
    return this.get(loginModule.checkTempdata, query);
  }

  /** How an M-PIN travels where it isn't sent as it was typed; an empty one stays empty. */
  protected digest(pin: string): string {
    return pin && md5Hex(pin + this.api.apiSecretKey);
  }

  /**
   * An investor comes with a user code, a distributor with both codes; without a password the answer
   * tells the account's state. `advanced`: the M-PIN goes as a digest.
   */
  protected signInBy(call: 'Signin' | 'Signin_v2', isAdvanced = false) {
    return (
      userCode: string,
      password: string,
      domainId: Id,
      ARN: string,
      EUIN: string,
      advanced = isAdvanced,
    ): Observable<SignInReply> => {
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
    };
  }
}
