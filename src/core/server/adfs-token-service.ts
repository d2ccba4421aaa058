import { HttpHeaders, HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable, Subscription } from 'rxjs';
import { base64ToText } from '@/wire/base64';
import { plainAuthorization } from '@/wire/signing';
import * as StoredKeys from '../session/stored-keys';
import { queryValue } from '../common/addresses';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { ApiService } from './api-service';
import { loginModule } from './tables/sign-in-api';

export type Claims = Record<string, unknown>;

/** `responseData` "Error": refused, and `responseMessge` tells the learner why. */
export interface SsoTokenReply {
  responseData: string;
  responseMessge: string;
}

/** Hears of an exchanged code: with whom the token names, or with what is the matter. */
export type TokenCallback = (
  status: 'success' | 'error',
  answer: Claims | string | null,
  service: ADFSTokenService,
  context: unknown,
) => void;

const settings = {
  clientId: '',
  popUp: true,
  instance: '',
  redirectUri: '',
  response_type: 'code',
  resourceUri: '',
  apiInstance: '',
};

/** Where a company's sign-in server sends people back to, whether or not the address ends with "/". */
export const callbackOf = (domainUrl: string): string => `${domainUrl.replace(/\/$/, '')}/home`;

/** The organisation's own sign-in server (ADFS), as the sign-in screen chose it. */
@Injectable({ providedIn: 'root' })
export class ADFSTokenService {
  private readonly api = inject(ApiService);
  private readonly session = inject(AppSessionObject);

  /** Where that server sends the learner back to; a page sets it before `initADFS`. */
  callbackURL = '';
  apiId = '';
  apiSecretKey = '';
  adfsHostUri = '';
  adfsConfig = { ...settings };
  /** Whom the last token names. */
  req: { user: Claims | null } = { user: null };

  /** Takes over what the session holds now. */
  initADFS(): Promise<void> {
    const read = (key: enAppSession) => this.session.text(key);
    this.apiId = read(enAppSession.apiId);
    this.apiSecretKey = read(enAppSession.apiSecretKey);
    this.adfsHostUri = read(enAppSession.adfsHostURL);
    this.adfsConfig = {
      ...settings,
      clientId: read(enAppSession.adfsClientID),
      instance: `${this.adfsHostUri}/adfs`,
      redirectUri: this.callbackURL,
      resourceUri: this.callbackURL,
      apiInstance: `${this.api.url}/v1`,
    };
    return Promise.resolve();
  }

  /** The values stand in it as they are: the servers compare them letter for letter. */
  getAuthorizeUrl(): string {
    const { instance, clientId, resourceUri, redirectUri } = this.adfsConfig;
    return (
      `${instance}/oauth2/authorize?response_type=code` +
      `&client_id=${clientId}&resource=${resourceUri}&redirect_uri=${redirectUri}`
    );
  }

  /** Leaves the app for the sign-in server. */
  async authorize(): Promise<void> {
    location.assign(await this.authorizeInMobile());
  }

  async authorizeInMobile(): Promise<string> {
    await this.initADFS();
    return this.getAuthorizeUrl();
  }

  getQueryStringValue(name: string): string {
    return queryValue(name, location.search);
  }

  getAuthCode(): string {
    return this.getQueryStringValue('code');
  }

  getTokenObject() {
    const { apiInstance, clientId, redirectUri } = this.adfsConfig;
    return {
      tokenUrl: `${apiInstance}/token/sso/adfs`,
      postBody: {
        code: this.getAuthCode(),
        client_id: clientId,
        redirect_uri: redirectUri,
        grant_type: 'authorization_code',
      },
    };
  }

  /** Has the LMS exchange the code, once. Answers with the JSON text of {access_token}, or "". */
  fetchTokenUsingAuthCodeFlowMobile(code = ''): Observable<string> {
    const { tokenUrl, postBody } = this.getTokenObject();
    const form = new HttpParams({
      fromObject: {
        grant_type: postBody.grant_type,
        client_id: postBody.client_id,
        code: code || postBody.code,
        redirect_uri: postBody.redirect_uri,
        adfsTokenUri: `${this.adfsHostUri}/adfs/oauth2/token`,
        deviceID: localStorage.getItem(StoredKeys.deviceId) ?? '',
      },
    });
    return this.api.postExternal<string>(tokenUrl, form);
  }

  /** Tells `callback` whom the token for a code names. A request that fails stands in the console alone. */
  fetchTokenUsingAuthCodeFlow(callback: TokenCallback, context: unknown, code = ''): Subscription {
    return this.fetchTokenUsingAuthCodeFlowMobile(code).subscribe({
      next: (answer) => {
        if (!answer) {
          callback('error', 'token not recieved from the server', this, context);
          return;
        }
        const { access_token = '' } = JSON.parse(answer) as { access_token?: string };
        this.req = { user: this.validateAccessToken(access_token) };
        callback('success', this.req.user, this, context);
      },
      error: (error: unknown) => console.error('Error performing password flow', error),
    });
  }

  async validateCode(code: string, callback: TokenCallback, context: unknown): Promise<void> {
    await this.initADFS();
    this.fetchTokenUsingAuthCodeFlow(callback, context, code);
  }

  /** What a token says, without a look at its signature; null when it says nothing. */
  validateAccessToken(token: string): Claims | null {
    try {
      const payload = token.split('.')[1]!.replace(/-/g, '+').replace(/_/g, '/');
      const claims = JSON.parse(base64ToText(payload)) as unknown;
      if (claims && typeof claims === 'object') return claims as Claims;
    } catch {
      // Told below.
    }
    console.warn('Dropping unverified accessToken');
    return null;
  }

  getUser(): Claims | null {
    return this.req.user;
  }

  /** A token of the LMS that serves to sign one person in. */
  getLMSSSOToken(): Observable<SsoTokenReply> {
    return this.api.getExternal(this.address(loginModule.ssoGenerateToken), this.withKey());
  }

  /** Accepted, `responseData` is the address of the single sign-on page for that person. */
  validateLMSSSOToken(tokenString: string, userCode: string): Observable<SsoTokenReply> {
    return this.api.postExternal(
      this.address(loginModule.ssoValidateToken),
      { tokenString, userCode, userType: 'adfs', browserDetails: navigator.userAgent },
      this.withKey(),
    );
  }

  /** Whether somebody has signed in for this device elsewhere. */
  watchForToken(deviceId: string): Observable<unknown> {
    const query = `?DeviceID=${encodeURIComponent(deviceId)}`;
    return this.api.getExternal(this.address(loginModule.mobileAuthorize) + query, this.withKey());
  }

  switchEnvoirement(): Promise<true> {
    return this.api.SwitchEnvoirement(false);
  }

  private address(path: string): string {
    return `${this.api.url}/${path}`;
  }

  private withKey() {
    const Authorization = plainAuthorization(this.apiId, this.apiSecretKey);
    return { headers: new HttpHeaders({ Authorization }) };
  }
}
