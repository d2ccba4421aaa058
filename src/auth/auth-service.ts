/*
 * Shapes the requests for signing in and for the questions around it, and leaves the sending to
 * ApiService. Some go by its own post, get and postAsNobody; those by postExternal and getExternal
 * need a full address, and this class adds the key headers where a call wants them. The keys for
 * these headers are read from the session, so they must be stored there before such a call. The
 * cipher for passwords and e-mails takes its key from ApiService's secret instead.
 */
import { HttpHeaders } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { from, type Observable, switchMap } from 'rxjs';
import { ApiService, AppSessionObject, enAppSession, EncryptedStorage } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { withQuery } from '@/core/server/query';
import {
  addmodifyuser,
  b2cRegister,
  BOM,
  Communication,
  loginModule,
  multitenancy,
} from '@/core/server/tables/sign-in-api';
import * as StoredKeys from '@/core/session/stored-keys';
import { headerText } from '@/wire/base64';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { bodyHash, hmacBase64, md5Hex, plainAuthorization } from '@/wire/signing';
import type { SignInReply } from './session/sign-in-reply';
import type { Flag } from './session/sign-in-result';

export interface CouponRow {
  /** Empty when the coupon is valid, otherwise why not. */
  ccresponse: string;
  couponCode: string;
  logo: string;
}

export interface TenantRow {
  Parent_ID: number | string;
  Ref_Domain_ID: number | string;
  DomainName: string;
}

export interface ChildTenantRow {
  DomainUrl: string;
  DomainLogoUrl: string;
  SingleMobileAppAccess?: string;
  SingleMobileAppMessage?: string;
  GroupMobileAppAccess?: string;
  GroupMobileAppMessage?: string;
}

export interface JwtClaims {
  statusMessage: string;
  emailID: string;
  distributorId: string;
  userType: string;
}

/** `Param1`, `Param2` and so on continue the route. */
export type DeepLinkReply = {
  ResponseType: string;
  UserCode: string;
  URL: string;
} & Partial<Record<`Param${number}`, string>>;

export interface PartnerSignIn {
  DomainID: string;
  UserCode: string;
  Password: string;
  ThirdPartyName: string;
  ARN: string;
  EUIN: string;
  IsAdvancedLogin: boolean;
}

export interface ReferenceQuery {
  email: string;
  distributorId: string;
  userType: string;
  domainID: string;
}

/** Every way to sign in at the server. `SignInSession` asks by them, and opens the session. */
@Injectable({ providedIn: 'root' })
export class AuthService {
  private readonly _apiService = inject(ApiService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);

  login(
    userCode: string,
    password: string,
    domainID: string,
    customDirectory = 'false',
    advanced = false,
  ): Observable<SignInReply> {
    // The flag is text, not a boolean: anything other than exactly 'false' goes to the directory,
    // and leaving it out means 'false'.
    if (customDirectory !== 'false') {
      return this._apiService.postAsNobody(loginModule.signInCustomActiveDirectory, {
        DomainID: domainID,
        UserCode: userCode,
        Password: password,
        IsAdvancedLogin: false,
        IsCustomAD: customDirectory,
      });
    }
    // With advanced, the password "secret" and a key K become the MD5 of "secretK", which is then
    // enciphered. K enters twice, in the hash and through domainCipherKey in the cipher, so both
    // change with it. IsAdvancedLogin tells the server which form it receives.
    return this._apiService.postAsNobody(loginModule.signIn_v2, {
      DomainID: domainID,
      UserCode: userCode,
      Password: advanced
        ? this.encipher(md5Hex(password + this._apiService.apiSecretKey))
        : password,
      IsAdvancedLogin: advanced,
    });
  }

  /**
   * Only the first row counts. An empty list hands undefined to the storage for both keys and
   * doesn't skip them.
   */
  setCoupanSession(rows: Pick<CouponRow, 'couponCode' | 'logo'>[]): void {
    this._encryptedStorage.set(enAppSession.couponCode, rows[0]?.couponCode);
    this._encryptedStorage.set(enAppSession.logo, rows[0]?.logo);
  }

  guid(): string {
    return this._apiService.guid();
  }

  getDeviceDetails(): string {
    return this._apiService.getDeviceDetails();
  }

  /**
   * Sends no options along, so unlike the calls through postWithKey it adds no key header here.
   */
  sSOLogin(body: { uniqueID: string }): Observable<SignInReply> {
    return this._apiService.postExternal(this.address(loginModule.ssoLogin), body);
  }

  v10_ssoLogin(body: { uniqueID: string }): Observable<SignInReply> {
    return this._apiService.postExternal(this.address(loginModule.v10_ssoLogin), body);
  }

  /** Signs in somebody whose identity was proven elsewhere. */
  readonly sSOLoginInMobile_v2 = this.signInProven(loginModule.ssoLoginInMobile_v2);
  /** The same at servers that don't have the other one yet. */
  readonly sSOLoginInMobile = this.signInProven(loginModule.ssoLoginInMobile);

  /**
   * Brings claims about a person and not a SignInReply, so its answer can't be used like that of
   * the other sign-ins.
   */
  sSOLoginInUsingJwtToken(body: { token: string; domainID: string }): Observable<JwtClaims> {
    return this.postWithKey(loginModule.ssoLoginUsingJwtToken, body);
  }

  sSOLoginInUsingXORToken(encodedText: string, Ref_domain_id: string): Observable<SignInReply> {
    // The token travels in the query, so the path is completed first and only then joined to the
    // server's address.
    const path = withQuery(loginModule.ssoLoginUsingXorToken, { encodedText, Ref_domain_id });
    return this._apiService.getExternal(this.address(path), this.withKey());
  }

  sSOProviderLoginInUsingJwtToken(
    token: string,
    ssoConfigId: string,
    domainID: string,
  ): Observable<SignInReply> {
    return this._apiService.postAsNobody(loginModule.ssoProviderLoginWithJWTToken, {
      token,
      domainID,
      objectType: '',
      objectID: '',
      SSOConfig_GUID: ssoConfigId,
    });
  }

  deepLinkUrl(body: { uniqueID: string }): Observable<DeepLinkReply> {
    return this.postWithKey(loginModule.deeplinkurl, body);
  }

  ssoLoginDeeplink(body: { emailID: string }): Observable<SignInReply> {
    return this.postWithKey(loginModule.ssoLoginDeeplink, body);
  }

  updateDeeplinkStatusDetails(body: {
    uniqueID: string;
    Ref_Domain_ID: string;
  }): Observable<unknown> {
    return this.postWithKey(loginModule.updateDeepLinkDetails, body);
  }

  isUserExistInLMS(body: PartnerSignIn): Observable<SignInReply> {
    return this.postWithKey(loginModule.isUserExist, body);
  }

  /**
   * Row is the caller's own word for the shape of the answer; nothing here checks it.
   */
  getIndustriesReferenceData<Row>(body: ReferenceQuery): Observable<Row[]> {
    return this.postWithKey(loginModule.getReferenceData, body);
  }

  b2cregisterUser(body: object): Observable<string> {
    return this._apiService.post(b2cRegister.register, body);
  }

  /** How many other accounts share the e-mail. */
  getDuplicate_Email(domainID: string, email: string): Observable<number> {
    // The e-mail is enciphered with the same domain key as an advanced password, so the query
    // doesn't show it in plain text.
    return this._apiService.get(loginModule.getDuplicate_Email, {
      REF_DOMAIN_ID: domainID,
      USER_EMAIL: this.encipher(email),
    });
  }

  /** Asks only where an organisation's people may share an e-mail. Nobody goes on without an answer. */
  async getDuplicateCheck(domainID: string, email: string, flag?: string | null): Promise<number> {
    // "Yes" and "YES" both ask the server, while "NO", null or a missing flag gives 0 without any
    // request.
    if (flag?.toLowerCase() !== 'yes') return 0;
    // There is no catch as in ShowTwoFactorBasedOnIP: a failure reaches the caller and can't be
    // mistaken for 0, which would mean that nobody shares the e-mail.
    return answerOf(this.getDuplicate_Email(domainID, email));
  }

  psIsLoginAuthanbticate(
    parameters: string,
    serviceAddress: string,
  ): Observable<{ Content?: string } | null> {
    // The service address is only a value in the query; the request itself goes to the BOM.AddCart
    // path.
    return this._apiService.get(BOM.AddCart, { param: parameters, serviceURL: serviceAddress });
  }

  IsCoupanCode(domainID: string, couponCode: string, userCode: string): Observable<CouponRow[]> {
    // These keys are the parameter names on the wire, so changing the spelling of DoaminID changes
    // what the server receives.
    return this._apiService.get(b2cRegister.CouponCode, {
      DoaminID: domainID,
      CouponCode: couponCode,
      UserCode: userCode,
    });
  }

  getAllDomain(): Observable<TenantRow[]> {
    return this._apiService.get(loginModule.domainList);
  }

  getAllDomainStatus(domainID: string): Observable<ChildTenantRow[]> {
    return this._apiService.get(loginModule.DomainStatus, { DomainID: domainID });
  }

  /** Whether this network asks for the second factor; in doubt it does. */
  async ShowTwoFactorBasedOnIP(domainID: string): Promise<Flag> {
    const answer = this._apiService.get<Flag>(multitenancy.showtwofactorbasedonip, {
      DomainID: domainID,
    });
    // Only a failed call turns into true; an answer that says no is passed on.
    return answerOf(answer).catch(() => true);
  }

  getRelationShip<Row>(domainID: string): Observable<Row[]> {
    return this._apiService.get(addmodifyuser.getRelationship, { DomainID: domainID });
  }

  nonSSOUserLead(email: string, company: string): Observable<unknown> {
    // The import starts with the call of this method, but the mail is posted only once somebody
    // subscribes, and again for each further subscriber. If the import fails, the subscriber gets
    // the error.
    return from(import('./lead-mail')).pipe(
      switchMap(({ leadMail }) =>
        this._apiService.post(Communication.SendExceptionMailDirect, leadMail(email, company)),
      ),
    );
  }

  /** Signed for the organisation, not for a learner. */
  private signInProven(path: string) {
    // Default values are worked out at each call. The two fields above are built once with the
    // service, yet they sign with the keys that the session holds when they are used. A caller may
    // hand in another pair.
    return (
      body: { emailID: string },
      apiId = this.session.text(enAppSession.apiId),
      apiSecretKey = this.session.text(enAppSession.apiSecretKey),
      couponCode = '',
    ): Observable<SignInReply> => {
      const address = this.address(path);
      // The same nonce goes into the signed text, the Authorization header and X-XSRF-TOKEN; a
      // second one in any of these places would no longer fit the signature.
      const nonce = this.guid();
      // Decoding twice and encoding once brings differently encoded addresses to one form:
      // "a%2520b" and "a b" both end as "a%20b". A stray percent sign makes decodeURIComponent
      // throw, right at the call and not through the Observable.
      const signed = encodeURIComponent(decodeURIComponent(decodeURIComponent(address)));
      // Only the address is put in lower case, so %2F is signed as %2f; the nonce keeps its case.
      const signature = hmacBase64(apiSecretKey, signed.toLowerCase() + nonce);
      return this._apiService.postExternal(address, body, {
        headers: new HttpHeaders({
          Authorization: plainAuthorization(apiId, apiSecretKey, signature, bodyHash(body), nonce),
          'X-XSRF-TOKEN': nonce,
          CouponCode: headerText(couponCode),
          userdomainId: localStorage.getItem(StoredKeys.replyKey) ?? '',
          userdevice: this.getDeviceDetails(),
        }),
      });
    };
  }

  /**
   * Derives the key anew each time, so a changed secret takes effect with the next call.
   */
  private encipher(text: string): string {
    return this._encryptedStorage.clientServerEncrypt(
      text,
      domainCipherKey(this._apiService.apiSecretKey),
    );
  }

  /**
   * Adds the slash itself, so paths come without one in front.
   */
  private address(path: string): string {
    return `${this._apiService.url}/${path}`;
  }

  /** Named by the organisation's own key, and not signed. */
  private withKey() {
    // The order of the two keys matters: both values are plain text, so the compiler wouldn't
    // notice if they were swapped.
    const [apiId, secret] = [enAppSession.apiId, enAppSession.apiSecretKey].map((key) =>
      this.session.text(key),
    ) as [string, string];
    return { headers: new HttpHeaders({ Authorization: plainAuthorization(apiId, secret) }) };
  }

  /**
   * The header is made at the call, not at the subscription, so subscribing again sends the keys
   * of that first moment.
   */
  private postWithKey<Reply>(path: string, body: object): Observable<Reply> {
    return this._apiService.postExternal(this.address(path), body, this.withKey());
  }
}
