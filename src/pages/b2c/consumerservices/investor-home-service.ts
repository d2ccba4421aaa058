import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { AuthService, RegisterService } from '@/auth/auth-service.module';
import type { SignInReply } from '@/auth/session/session.module';
import { LearningClient } from '@/core/learning/learning-client';
import { reactive } from '@/core/reactive';
import { withQuery } from '@/core/server/query';
import {
  AdminCourse,
  GlobalSearchModuleKeys,
  learningpath,
} from '@/core/server/tables/api-constant';
import { addmodifyuser, b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { ConsumerCalls } from './consumer-calls';
import { ConsumerSignIn } from './consumer-sign-in';
import type {
  CategoryRow,
  FoundPath,
  Id,
  InvestorProfileRecord,
  ObjectParameter,
  OtpRecord,
  PublicPath,
  Testimonial,
  UserStatus,
  ViewedPath,
} from './records';

type User = string | null;

/**
 * What the investor pages ask the server. Calls with a `user` are for everybody; it is the stored user
 * code, null for a visitor.
 */
@Injectable({ providedIn: 'root' })
export class InvestorHomeService extends LearningClient {
  private readonly _authService = inject(AuthService);
  private readonly _registerService = inject(RegisterService);
  private readonly calls = inject(ConsumerCalls);

  /** What was last searched for, on whichever page. */
  searchkey = '';

  readonly Checktempdata = this.calls.countPrefillRows;
  readonly setUserSession = inject(ConsumerSignIn).setUserSession;

  constructor() {
    super();
    reactive(this, 'searchkey');
  }

  /** `list_to_tree` of `CommonService` makes the menu of it. */
  getCategory(domainId: Id, flag = 'USER', user: User = null): Observable<CategoryRow[]> {
    const query = { Ref_Domain_ID: domainId, Flag: flag };
    return this.getWithKey(withQuery(loginModule.getCourseCategory, query), String(user));
  }

  externalmostViewedLP(
    domainId: Id,
    module: string,
    startIndex: number,
    count: number,
    user: User,
  ): Observable<ViewedPath[]> {
    const query = { DomainID: domainId, Module: module, StartIndex: startIndex, Count: count };
    return this.getWithKey(withQuery(loginModule.mostViewed, query), String(user));
  }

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

  externalSearchlp(
    keyword: string,
    domainId: Id,
    user: User = '',
  ): Observable<{ LearningPathObjects: FoundPath[] }> {
    const body = { Keyword: keyword, ObjectsType: 'LEARNINGPATH', Ref_Domain_ID: domainId };
    const path = GlobalSearchModuleKeys.getGlobalSearchVisibleInCatalogue;
    return this.postWithKey(path, body, String(user));
  }

  extenalgetLPListing(domainId: Id, user: User): Observable<PublicPath[]> {
    const query = { Ref_Domain_ID: domainId };
    return this.getWithKey(withQuery(learningpath.b2cinvestorlearningpath, query), String(user));
  }

  /** The kinds of content that a listing can be narrowed to. */
  ObjectList(body: { DomainID: Id }, user: User = ''): Observable<{ ContentType: string }[]> {
    return this.postWithKey(loginModule.ContentType, body, String(user));
  }

  getObjectParameterData(
    objectId: Id,
    domainId: Id,
    objectType: 'TOPIC',
    user: User = '',
  ): Observable<ObjectParameter[]> {
    const query = { DomianID: domainId, LIObjectType: objectType, LIObjectID: objectId };
    return this.getWithKey(
      withQuery(GlobalSearchModuleKeys.objectParameterData, query),
      String(user),
    );
  }

  getTestimonial(domainId: Id, flag = 'USER'): Observable<Testimonial[]> {
    const query = { Ref_Domain_ID: domainId, Flag: flag };
    return this.get(withQuery(AdminCourse.getUserTestimonials, query));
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
