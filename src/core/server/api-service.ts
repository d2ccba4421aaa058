import { HttpClient, HttpErrorResponse, HttpHeaders, type HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, from, type Observable, Subject, switchMap, tap } from 'rxjs';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { headerText } from '@/wire/base64';
import { cipherKey } from '@/wire/client-server-cipher';
import { takeEarly } from '@/wire/early-answers';
import { guid } from '@/wire/random';
import { getMicrotime, sign, type SignedCall } from '@/wire/signing';
import { SharedKeys } from '@/wire/storage-keys';
import * as StoredKeys from '../session/stored-keys';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { EncryptedStorage } from '../session/encrypted-storage';
import { LateAnswer } from './late-answer';
import { type QueryValue, withQuery } from './query';
import * as ApiConstant from './tables/start-api';

export interface ExternalOptions {
  headers?: HttpHeaders | Record<string, string | string[]>;
  params?: HttpParams | Record<string, string | number | boolean>;
  responseType?: 'json';
}

/** Browsers refuse to send more than 64 KiB for a closed page. */
const lastWords = 60_000;

/** For whom a call is signed. */
export type Signer = Pick<SignedCall, 'user' | 'password' | 'domainId' | 'apiId' | 'apiSecretKey'>;

/** The server doesn't take the call for signed: by its signer, or at its time. */
export const isRefusal = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && failure.status === 401;

/**
 * The LMS server's REST API. Each call is signed for the learner and the organisation, and sent
 * when its stream is subscribed to. Failures reach the caller as they are; an answer that finds its
 * learner gone is a `LateAnswer`, since a phone's next learner goes on in the same page.
 */
@Injectable({ providedIn: 'root' })
export class ApiService {
  private readonly http = inject(HttpClient);
  private readonly Storage = inject(EncryptedStorage);
  private readonly device = inject(Device);
  private readonly session = inject(AppSessionObject);

  /** The server has refused a call: with a signature that it doesn't take, most of all. */
  readonly refused = new Subject<void>();
  /** The address that requests go to, and the credentials in force. */
  url = '';
  apiId = '';
  apiSecretKey = '';
  DomainID = '';
  /** The address that signatures are made over: where the server sees itself. */
  private hmacAPIUrl = '';
  private urlcore = '';

  constructor() {
    void this.SwitchEnvoirement(true);
  }

  /** `query`: its keys go out as they stand, in their order, and each value encoded once. */
  get<T = unknown>(path: string, query: Record<string, QueryValue> = {}): Observable<T> {
    return this.signed<T>('GET', withQuery(path, query));
  }

  /** For an answer that is about nobody, and counts whoever is signed in when it comes. */
  getImpersonal<T = unknown>(path: string): Observable<T> {
    return this.signed<T>('GET', path, undefined, { signer: this.signer() });
  }

  getSync<T = unknown>(path: string): Observable<T> {
    return this.signed<T>('GET', path);
  }

  /**
   * Signed with the build's credentials and by nobody, whoever is signed in: what the server tells
   * before an organisation is known. Calls that are under way keep theirs.
   */
  getAsBuild<T = unknown>(path: string): Observable<T> {
    const { domainID: domainId, apiId, apiSecretKey } = environment;
    const signer = { domainId, apiId, apiSecretKey, user: '', password: '' };
    const address = `${this.url}/${path}`;
    const ask = defer(() => {
      const headers = this.headers('GET', path, undefined, signer);
      return this.secured(() => this.http.get<T>(address, { headers }));
    });
    return defer(() => {
      const early = takeEarly<T>(address);
      return early ? from(early).pipe(catchError(() => ask)) : ask;
    });
  }

  /** `outlivesPage`: a short body gets there even when the page closes on it. */
  post<T = unknown>(path: string, body?: unknown, outlivesPage = false): Observable<T> {
    return this.signed<T>('POST', path, body, { outlivesPage });
  }

  /** The same for somebody who may have signed out by then: `signer()` tells in time who it is. */
  getAs<T = unknown>(signer: Signer, path: string): Observable<T> {
    return this.signed<T>('GET', path, undefined, { signer });
  }

  /** For what leaves later than it was done: `signer()` tells in time whose it is. */
  postAs<T = unknown>(
    signer: Signer,
    path: string,
    body?: unknown,
    outlivesPage = false,
  ): Observable<T> {
    return this.signed<T>('POST', path, body, { outlivesPage, signer });
  }

  /** Whoever signs in or registers does so as nobody, whoever may still be stored here. */
  postAsNobody<T = unknown>(path: string, body?: unknown): Observable<T> {
    return defer(() => this.postAs<T>({ ...this.signer(), user: '', password: '' }, path, body));
  }

  put<T = unknown>(path: string, body?: unknown): Observable<T> {
    return this.signed<T>('PUT', path, body);
  }

  delete<T = unknown>(path: string): Observable<T> {
    return this.signed<T>('DELETE', path);
  }

  /** Sends the caller's headers and nothing else. */
  getExternal<T = unknown>(address: string, options?: ExternalOptions): Observable<T> {
    return this.http.get<T>(address, options);
  }

  postExternal<T = unknown>(
    address: string,
    body?: unknown,
    options?: ExternalOptions,
  ): Observable<T> {
    return this.http.post<T>(address, body, options);
  }

  getcore<T = unknown>(path: string): Observable<T> {
    return this.core<T>('GET', path);
  }

  postcore<T = unknown>(path: string, body?: unknown): Observable<T> {
    return this.core<T>('POST', path, body);
  }

  /** The fingerprint of the server's certificate, asked for without a signature. */
  sslCertificate(): Observable<string> {
    return this.getExternal(`${this.url}/${ApiConstant.multitenancy.getSSLCertificate}`);
  }

  /**
   * With false the stored organisation's credentials take force, where there are any; with true
   * those of the build, on a phone at the address that the learner chose by organisation code.
   */
  async SwitchEnvoirement(toBuild = true): Promise<true> {
    if (toBuild) {
      const chosen = this.device.isPhone && localStorage.getItem(StoredKeys.apiAddress);
      if (chosen) {
        environment.apiurl = chosen;
        environment.apibaseURL = localStorage.getItem(StoredKeys.apiBase) ?? environment.apibaseURL;
      }
      this.url = environment.apiurl;
      this.urlcore = environment.apiurlcore;
      this.apiId = environment.apiId;
      this.apiSecretKey = environment.apiSecretKey;
      this.DomainID = environment.domainID;
      this.hmacAPIUrl = environment.internalApiurl || this.url;
      return true;
    }
    const domainId = this.session.domainId;
    const secret = this.session.text(enAppSession.apiSecretKey);
    const apiId = this.session.text(enAppSession.apiId);
    if (domainId && secret && apiId) {
      this.DomainID = domainId;
      this.apiSecretKey = secret;
      this.apiId = apiId;
    }
    return true;
  }

  guid(): string {
    return guid();
  }

  getMicrotime(): number {
    return getMicrotime();
  }

  /** The value of the `userdevice` header. */
  getDeviceDetails(): string {
    const details = localStorage.getItem(StoredKeys.device);
    return details
      ? this.Storage.clientServerEncrypt(details, cipherKey(environment.deviceKey))
      : '';
  }

  /** The text after "amx " in the `authorization` header. */
  getHMAC(
    apiId: string,
    method: string,
    address: string,
    time: number | string,
    nonce: string,
    apiSecretKey: string,
    user: string,
    password: string,
    body?: unknown,
  ): string {
    const domainId = this.DomainID;
    return sign({
      user,
      password,
      domainId,
      apiId,
      apiSecretKey,
      method,
      address,
      time,
      nonce,
      body,
    });
  }

  private signed<T>(
    method: string,
    path: string,
    body?: unknown,
    { outlivesPage = false, signer }: { outlivesPage?: boolean; signer?: Signer } = {},
  ): Observable<T> {
    const owner = signer ? '' : this.session.owner;
    const stayWithOwner = () => {
      if (owner && owner !== this.session.owner) throw new LateAnswer();
    };
    return defer(() => {
      // Whoever tries again may do so for somebody who has left.
      stayWithOwner();
      const headers = this.headers(method, path, body, signer);
      const keepalive = outlivesPage && new Blob([JSON.stringify(body)]).size < lastWords;
      // The whole address as text, so that the request leaves exactly as it was signed.
      return this.secured(() =>
        this.http.request<T>(method, `${this.url}/${path}`, { body, headers, keepalive }),
      ).pipe(
        tap({
          next: stayWithOwner,
          error: (failure: unknown) => {
            stayWithOwner();
            this.hearRefusal(failure);
          },
        }),
      );
    });
  }

  /** A released phone app talks only to the server whose certificate it knows. */
  private secured<T>(send: () => Observable<T>): Observable<T> {
    if (!environment.production || !this.device.isPhone) return send();
    return from(this.checkCertificate()).pipe(switchMap(send));
  }

  private async checkCertificate(): Promise<void> {
    const fingerprint = this.session.text(enAppSession.SSLFingerprint);
    const known =
      !!fingerprint &&
      (await this.device
        .presentsCertificate(environment.appDomainbaseURL, fingerprint)
        .catch(() => false));
    if (known) return;
    console.error('CONNECTION_NOT_SECURE');
    throw new Error('CONNECTION_NOT_SECURE');
  }

  private hearRefusal(failure: unknown): void {
    if (isRefusal(failure)) this.refused.next();
  }

  /** Whoever uses the client now. */
  signer(): Signer {
    const user = this.session.text(enAppSession.UserCode);
    // Somebody who must set a new password first has left theirs, and is not signed in.
    const password = user && this.session.text(enAppSession.UserPassWord);
    const { DomainID: domainId, apiId, apiSecretKey } = this;
    return { user, password, domainId, apiId, apiSecretKey };
  }

  private headers(
    method: string,
    path: string,
    body: unknown,
    signer: Signer = this.signer(),
  ): HttpHeaders {
    const nonce = this.guid();
    const signature = sign({
      ...signer,
      method,
      address: `${this.hmacAPIUrl}/${path}`,
      time: this.getMicrotime(),
      nonce,
      body,
    });
    return new HttpHeaders({
      authorization: `amx ${signature}`,
      'X-XSRF-TOKEN': nonce,
      CouponCode: headerText(this.session.text(enAppSession.couponCode)),
      LPID: localStorage.getItem(SharedKeys.learningPathId) ?? '',
      userdomainId: localStorage.getItem(StoredKeys.replyKey) ?? '',
      userdevice: this.getDeviceDetails(),
    });
  }

  private core<T>(method: string, path: string, body?: unknown): Observable<T> {
    return defer(() => {
      if (!environment.coreCredential) throw new Error('This build has no core API.');
      const headers = { authorization: `Basic ${environment.coreCredential}` };
      return this.secured(() =>
        this.http.request<T>(method, `${this.urlcore}/${path}`, { body, headers }),
      );
    });
  }
}
