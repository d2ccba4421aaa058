/*
 * Carries one sign-in attempt from the chosen way to a named user. Most ways build an address,
 * wait in a window for the provider's grant, post it to the server and have the answer read into a
 * user; Google and Facebook on a phone ask the device instead, and the signing service needs only
 * the server. An abort signal ends an attempt that another has replaced. A SignInFailure carries
 * words meant for the person, while any other error is shown as one general text. The service
 * keeps no state between attempts.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ApiService, Helpers, Switches } from '@/appservices';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { Device, type PhoneAccount } from '@/device/device';
import { environment } from '@/environments/environment';
import { guid } from '@/wire/random';
import {
  generateCodeChallenge,
  generateCodeChallengeV1,
  generateRandomString,
  getAuthorizeUrl,
  getTokenObject,
  type OAuthConfig,
} from './oauth';
import { openWindow } from './open-window';
import { userFrom, userFromTwitterV1 } from './provider-answers';
import type { Way } from './provider-sign-in';
import {
  askInApp,
  askInWindow,
  askTwitter,
  type Grant,
  SignInFailure,
  windowBlocked,
} from './provider-window';
import { type Provider, type ProviderName, providers } from './providers';
import { type SocialSignInUser, userOf } from './social-sign-in-user';

const somethingWrong = 'Something went wrong!';

export interface Attempt {
  /** What the click has opened, on the web. */
  opened: Window | null;
  /**
   * Joined to the provider's scope without a separator, so it must begin with the one that this
   * provider uses. Only the OAuth 2.0 way reads it.
   */
  extraScope: string;
  /** Another attempt has begun. */
  end: AbortSignal;
}

/** The roads to a proven identity, each from its settings to the person. */
@Injectable({ providedIn: 'root' })
export class SignInFlows {
  private readonly api = inject(ApiService);
  private readonly switches = inject(Switches);
  private readonly device = inject(Device);
  private readonly translate = inject(TranslateService);

  /** What to tell a person of a failure: the provider's words, or that something went wrong. */
  textOf(failure: unknown): string {
    // The message may be a key, such as PROVIDER_WINDOW_CLOSED, or the provider's own sentence; by
    // default the translation hands back a text it doesn't know unchanged.
    return failure instanceof SignInFailure
      ? (this.translate.instant(failure.message) as string)
      : somethingWrong;
  }

  run(way: Way, attempt: Attempt): Promise<SocialSignInUser> {
    // The names cross here: the way "Twitter" is the older protocol, while "TwitterOAuth2" uses
    // the table's entry "Twitter".
    switch (way) {
      case 'Twitter':
        return this.signInWithTwitterV1(attempt);
      case 'ZohoSignature':
        return this.ZohoSignRefreshToken();
      case 'TwitterOAuth2':
        return this.signIn('Twitter', attempt);
      case 'Google':
      case 'Facebook':
        // The phone's road takes no attempt, so the abort signal doesn't stop it. If it ends late,
        // ProviderSignIn drops its outcome because a newer attempt has taken its place.
        return this.device.isPhone ? this.signInOnPhone(way) : this.signIn(way, attempt);
      default:
        return this.signIn(way, attempt);
    }
  }

  /** OAuth 2.0: the provider grants a code, and the server redeems it. */
  private async signIn(name: ProviderName, attempt: Attempt): Promise<SocialSignInUser> {
    const provider: Provider = providers[name];
    const [clientId, more] = this.settings(provider.settings);
    // 128 characters is the longest verifier that PKCE allows. The provider sees only its hash, in
    // the address; the server gets the verifier itself with the code, behind the domain id: domain
    // 5 and verifier "abc" travel as "5~abc".
    const code_verifier = provider.isBound ? generateRandomString(128) : '';
    const [instance, tokenUrl] = provider.addresses(more);
    const redirectUri = this.redirectUri();
    // A phone sends a state to every provider, because grantOf compares the returned one only if
    // one was sent.
    const state = provider.lacksStateOnWeb && !this.device.isPhone ? '' : guid();
    // Fields that are empty or undefined drop out of the address, so an unbound provider gets no
    // challenge, method or nonce. The nonce hangs on the verifier, which suits Google and
    // Microsoft: both ask for an id_token and both are bound.
    const config: OAuthConfig = {
      instance,
      tokenUrl,
      clientId,
      redirectUri,
      response_type: provider.response_type ?? 'code',
      resourceUri: provider.namesResource ? redirectUri : '',
      state,
      scope: provider.scope + attempt.extraScope,
      response_mode: provider.response_mode,
      code_challenge: code_verifier && generateCodeChallenge(code_verifier),
      code_challenge_method: code_verifier && 'S256',
      nonce: code_verifier && guid(),
      access_type: provider.access_type,
    };
    const asked = { address: getAuthorizeUrl(config), page: provider.page, redirectUri, state };
    const { code } = await this.ask(asked, attempt, name === 'Twitter');
    // The redirect address must be the same here as in the sign-in address, or the provider
    // refuses the code; taking both from one config ensures that.
    const request = getTokenObject(code, config, this.api.DomainID, code_verifier);
    return userFrom(name, await this.post(`oauth/${provider.exchange}`, request));
  }

  /** Twitter's older way (OAuth 1.0a), which begins with a token for the request itself. */
  private async signInWithTwitterV1(attempt: Attempt): Promise<SocialSignInUser> {
    const [key, secret] = this.settings(['txtTwitterConsumerKey', 'txtTwitterConsumerSecret']);
    const { page, token: host } = environment.providers.twitter;
    const redirectUri = this.redirectUri();
    const authorize_URL = `${host}/oauth/authorize`;
    const oAuthV1Config = {
      oauth_consumer_key: key,
      popUp: true,
      request_token_URL: `${host}/oauth/request_token`,
      authorize_URL,
      instance: `${page}/i/oauth2/authorize`,
      redirectUri,
      response_type: 'code',
      resourceUri: redirectUri,
      apiInstance: this.api.url,
      state: guid(),
      x_auth_access_type: 'read,write',
      tokenUrl: `${host}/2/oauth2/token`,
      response_mode: 'fragment',
      oauth_signature: generateCodeChallengeV1(key, secret),
      oauth_signature_method: 'HMAC-SHA1',
      nonce: guid(),
      oauth_version: '1.0',
      oauth_timestamp: '',
    };
    const domainId = this.api.DomainID;
    const path = `oauth/GetRequestToken?DomainID=${domainId}`;
    // The answer is form-encoded, such as "oauth_token=r1&oauth_callback_confirmed=true".
    const answer = new URLSearchParams(await this.post(path, oAuthV1Config));
    const requestToken = answer.get('oauth_token');
    if (!answer.get('oauth_callback_confirmed') || !requestToken) {
      throw new Error('Twitter has confirmed no way back.');
    }
    const address = `${authorize_URL}?oauth_token=${encodeURIComponent(requestToken)}`;
    // This address carries no state, and the empty one tells grantOf not to look for it.
    const asked = { address, page: providers.Twitter.page, redirectUri, state: '' };
    const { token, verifier } = await this.ask(asked, attempt, true);
    const request = { oauth_verifier: verifier, oauth_token: token, Ref_Domain_ID: domainId };
    return userFromTwitterV1(await this.post('oauth/TwitterV1', request));
  }

  /** The server keeps the organisation's access to the signing service. */
  private async ZohoSignRefreshToken(): Promise<SocialSignInUser> {
    const path = `oauth/ZohoSignRefreshToken?DomainID=${this.api.DomainID}`;
    const answer = await this.post(path);
    // "Failed: no licence" splits into "" and ": no licence", so the second part is the reason.
    // "Failed" alone gives an empty reason and the general text; an answer without the word gives
    // undefined and goes on as the token.
    const [, reason] = answer.split('Failed');
    if (reason !== undefined) throw new SignInFailure(reason || somethingWrong);
    if (!answer) throw new Error('The signing service has given no token.');
    return userOf({ idToken: answer, authToken: answer, provider: 'ZOHOSIGN' });
  }

  /** Google and Facebook on a phone, which knows its owner's accounts. */
  async signInOnPhone(name: 'Google' | 'Facebook'): Promise<SocialSignInUser> {
    const [clientId] = this.settings(providers[name].settings);
    await this.device.ready();
    if (name === 'Google') {
      try {
        // The await must stay inside the try: a promise returned without it would reject past the
        // catch, with neither alert nor SignInFailure.
        return this.fromPhone(await this.device.accounts.google(clientId), 'GOOGLE');
      } catch (failure) {
        const { message } = failure as Error;
        await this.device.person.alert(`error: ${message}`);
        throw new SignInFailure(message);
      }
    }
    // Wrapped so that the device's own message reaches the person; a plain error would be shown as
    // the general text.
    const account = await this.device.accounts.facebook(clientId).catch((failure: unknown) => {
      throw new SignInFailure((failure as Error).message);
    });
    if (!account) throw new SignInFailure('Unable to connect with Facebook.');
    return this.fromPhone(account, 'FACEBOOK');
  }

  private fromPhone(account: PhoneAccount, provider: string): SocialSignInUser {
    return userOf({ ...account, displayName: account.name, provider });
  }

  /**
   * Gets the grant by whichever window fits: the in-app browser on a phone, else the one the click
   * opened or, without that, one opened here. Both Twitter ways use askTwitter on the web, as
   * their answer comes through local storage.
   */
  private async ask(
    asked: Parameters<typeof askInApp>[1],
    { opened, end }: Attempt,
    isTwitter: boolean,
  ): Promise<Grant> {
    // The attempt may have been replaced while it waited for the server, as the older Twitter way
    // does before it comes here; then no window may open or be led on.
    end.throwIfAborted();
    let grant;
    if (this.device.isPhone) {
      grant = await askInApp(this.device, asked, end);
    } else {
      const window = opened ?? openWindow();
      if (!window) throw new SignInFailure(windowBlocked);
      // ProviderSignIn closes only the window it opened itself, so one opened here has to close on
      // the signal.
      if (!opened) end.addEventListener('abort', () => window.close());
      grant = await (isTwitter ? askTwitter : askInWindow)(window, asked.address, end);
    }
    // A grant may arrive just as the next attempt begins; stopping here keeps it from being
    // redeemed.
    end.throwIfAborted();
    return grant;
  }

  /**
   * Null from the server becomes an empty text, which is what the callers test for. The loading
   * sign goes off after a failure too.
   */
  private async post(path: string, body?: unknown): Promise<string> {
    Helpers.setLoading(true);
    try {
      const address = `${this.api.url}/v1/token/${path}`;
      return (await firstValueFrom(this.api.postExternal<string | null>(address, body))) ?? '';
    } finally {
      Helpers.setLoading(false);
    }
  }

  private settings(keys: [SwitchKey, SwitchKey?]): [string, string] {
    const [first, second] = keys;
    // A missing second key gives an empty text, so callers can always take two values.
    return [this.switches.value(first), second ? this.switches.value(second) : ''];
  }

  /** Where every provider returns to: a page of the organisation's web application. */
  private redirectUri(): string {
    if (this.device.isPhone) return `${environment.appDomainbaseURL}approot/sharecode`;
    // The hostname of an IPv6 address keeps its brackets, hence the pattern "[::1]".
    const isLocal = /^(localhost|127\.|\[::1\])/.test(location.hostname);
    return isLocal ? environment.localRedirectAddress : `${location.origin}/approot/sharecode`;
  }
}
