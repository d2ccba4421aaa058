import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AuthService, RegisterService } from '@/auth/auth-service.module';
import type { SignInReply } from '@/auth/session/session.module';
import { withQuery } from '@/core/server/query';
import { addmodifyuser, b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { ConsumerCalls } from './consumer-calls';
import { ConsumerSignIn } from './consumer-sign-in';
import { PublicCalls } from './public-calls';
import type { Id, InvestorProfileRecord, OtpRecord, UserStatus, ViewedPath } from './records';

/** What the investor pages ask the server. */
@Injectable({ providedIn: 'root' })
export class InvestorHomeService extends PublicCalls {
  private readonly _authService = inject(AuthService);
  private readonly _registerService = inject(RegisterService);
  private readonly calls = inject(ConsumerCalls);

  readonly Checktempdata = this.calls.countPrefillRows;
  readonly setUserSession = inject(ConsumerSignIn).setUserSession;

  /** The same, asked by a learner. */
  mostViewedLP(
    domainId: Id,
    module: string,
    startIndex: number,
    count: number,
  ): Observable<ViewedPath[]> {
    const query = { DomainID: domainId, Module: module, StartIndex: startIndex, Count: count };
    return this.get(withQuery(loginModule.mostViewed, query));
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
    const Password = this.calls.digest(record.Password);
    return this.post(b2cRegister.investorlogin, { ...record, Password });
  }

  /** Signs in whoever has proven their address, by a code or at an outside provider. */
  sSOLoginInMobile_v2(
    ...[body, apiId, apiSecretKey, couponCode]: Parameters<AuthService['sSOLoginInMobile_v2']>
  ) {
    return this._authService.sSOLoginInMobile_v2(body, apiId, apiSecretKey, couponCode);
  }

  sSOLoginInMobile(
    ...[body, apiId, apiSecretKey, couponCode]: Parameters<AuthService['sSOLoginInMobile']>
  ) {
    return this._authService.sSOLoginInMobile(body, apiId, apiSecretKey, couponCode);
  }

  investorregister(
    record: InvestorProfileRecord,
  ): Observable<{ response: string; Ref_User_ID?: Id }> {
    return this.post(b2cRegister.investorregister, record);
  }

  runInitialConfiguration(domainId: Id, userId: Id): Observable<unknown> {
    return this._registerService.runInitialConfiguration(String(domainId), String(userId));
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

  changePassword(...[record, key]: Parameters<RegisterService['changePassword']>) {
    return this._registerService.changePassword(record, key);
  }

  /** The first row decides. */
  IsCoupanCode(domainId: Id, couponCode: string, userCode: string) {
    return this._authService.IsCoupanCode(String(domainId), couponCode, userCode);
  }

  setCoupanSession(...[rows]: Parameters<AuthService['setCoupanSession']>): void {
    this._authService.setCoupanSession(rows);
  }
}
