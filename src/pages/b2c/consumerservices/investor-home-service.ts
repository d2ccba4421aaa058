import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { SignInReply } from '@/auth/session/session.exports';
import type { Id } from '@/core/learning/courses/course-record';
import { withQuery } from '@/core/server/query';
import { addmodifyuser, b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { ConsumerCalls } from './consumer-calls';
import type { InvestorProfileRecord, OtpRecord, UserStatus, ViewedPath } from './records';

/** What the investor pages ask the server. */
@Injectable({ providedIn: 'root' })
export class InvestorHomeService extends ConsumerCalls {
  /** Signs in whoever has proven their address, by a code or at an outside provider. */
  readonly sSOLoginInMobile_v2 = this._authService.sSOLoginInMobile_v2.bind(this._authService);
  readonly sSOLoginInMobile = this._authService.sSOLoginInMobile.bind(this._authService);

  /** The same, asked by a learner. */
  mostViewedLP(
    domainId: Id,
    module: string,
    startIndex: number,
    count: number,
  ): Observable<ViewedPath[]> {
    const query = { DomainID: domainId, Module: module, StartIndex: startIndex, Count: count };
    return this.get(loginModule.mostViewed, query);
  }

  /** Has this e-mail address an account? */
  checkUserStatus(domainId: Id, userData: string): Observable<UserStatus | null> {
    const query = { DomainID: domainId, UserData: userData };
    return this.post(withQuery(addmodifyuser.CheckVerifiedUserAvailability, query), '');
  }

  /** `Password`: the M-PIN as it was typed. */
  investorlogin(record: {
    UserCode: string;
    Password: string;
    DomainID: Id;
  }): Observable<SignInReply> {
    const Password = this.digest(record.Password);
    return this.post(b2cRegister.investorlogin, { ...record, Password });
  }

  investorregister(
    record: InvestorProfileRecord,
  ): Observable<{ response: string; Ref_User_ID?: Id }> {
    return this.post(b2cRegister.investorregister, record);
  }

  /** `registered`: the address has an account. */
  RequestOTP(record: OtpRecord, registered: boolean): Observable<string> {
    const { requestotp, requestOTPWithoutRegistered } = b2cRegister;
    return this.post(registered ? requestotp : requestOTPWithoutRegistered, record);
  }

  ValidateOTP(record: OtpRecord): Observable<string> {
    return this.post(b2cRegister.checkrequestedotp, record);
  }

  ValidateInvestorOTP(record: OtpRecord): Observable<string> {
    return this.post(b2cRegister.checkInvestorOTP, record);
  }

  /** Uses up a code that was right. */
  ValidatedOTP(record: OtpRecord): Observable<unknown> {
    return this.post(b2cRegister.validateotp, record);
  }

  /** "User updated successfully" before the first "|". */
  UpdateInvestorProfile(record: InvestorProfileRecord): Observable<{ response: string }> {
    return this.post(loginModule.UpdateInvestorProfile, record);
  }
}
