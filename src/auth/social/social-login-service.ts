import { inject, Injectable, Injector } from '@angular/core';
import { map, type Observable, Subject } from 'rxjs';
import { ApiService } from '@/appservices';
import { Device } from '@/device/device';
import type {
  CertificateSharing,
  CertificateValues,
  CertificateWithAddress,
  PreviewValues,
  ZohoSignDocumentRequest,
} from './certificate-sharing';
import { openWindow } from './open-window';
import type { Attempt, SignInFlows } from './sign-in-flows';
import type { SocialSignInUser } from './social-sign-in-user';

interface Start {
  extraScope?: string;
  /** The name of the window that the click opens; none for a way without one, or with a later one. */
  window?: string;
}

interface Running {
  opened: Window | null;
  end: AbortController;
  isOver: boolean;
}

const fail = (text: string) => (): never => {
  throw text;
};

/**
 * Proves an identity with an outside provider. A page calls `signIn` within the click and listens to
 * `signInResponse` from then on, for one outcome. What the ways need loads at the first click.
 */
@Injectable()
export class SocialLoginService {
  private readonly api = inject(ApiService);
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly outcomes = new Subject<() => SocialSignInUser>();
  private attempt?: Running;

  loggedIn = false;
  /** Whom the latest attempt that succeeded has named. */
  user: SocialSignInUser | null = null;
  errormessage = '';

  signIn(providerName: string, extraScope = ''): void {
    switch (providerName) {
      case 'Google':
        return this.signInWithGoogle(extraScope);
      case 'Facebook':
        return this.signInWithFB();
      case 'LinkedIn':
        return this.signInWithLinkedIn();
      case 'Microsoft':
        return this.signInWithMS();
      case 'Zoom':
        return this.signInWithZoom();
      case 'Instagram':
        return this.signInWithInstagram();
      case 'Twitter':
        return this.requestTokenAndSignInTwitter();
      case 'ZohoSignature':
        return this.ZohoSignRefreshToken();
    }
  }

  /**
   * The user, or an error whose value is the text to show. It is empty when another attempt has taken
   * this one's place. An error ends its attempt alone.
   */
  signInResponse(): Observable<SocialSignInUser> {
    return this.outcomes.pipe(map((read) => read()));
  }

  signInWithGoogle(extraScope = ''): void {
    if (this.device.isPhone) this.begin((flows) => flows.signInOnPhone('Google'));
    else
      this.begin((flows, attempt) => flows.signIn('Google', attempt), {
        extraScope,
        window: 'abc',
      });
  }

  signInWithFB(): void {
    if (this.device.isPhone) this.begin((flows) => flows.signInOnPhone('Facebook'));
    else this.begin((flows, attempt) => flows.signIn('Facebook', attempt), { window: '_blank' });
  }

  signInWithInstagram(): void {
    this.begin((flows, attempt) => flows.signIn('Instagram', attempt), { window: '_blank' });
  }

  signInWithLinkedIn(): void {
    this.begin((flows, attempt) => flows.signIn('LinkedIn', attempt), { window: '_blank' });
  }

  signInWithMS(): void {
    this.begin((flows, attempt) => flows.signIn('Microsoft', attempt), { window: 'abc' });
  }

  signInWithZoom(): void {
    this.begin((flows, attempt) => flows.signIn('Zoom', attempt), { window: 'abc' });
  }

  signInWithTwitter(): void {
    this.begin((flows, attempt) => flows.signIn('Twitter', attempt), { window: '_blank' });
  }

  signInWithZohoSign(): void {
    this.begin((flows, attempt) => flows.signIn('ZohoSign', attempt), { window: '_blank' });
  }

  /** Twitter's older way (OAuth 1.0a). Its window opens once Twitter has answered the server. */
  requestTokenAndSignInTwitter(): void {
    this.begin((flows, attempt) => flows.signInWithTwitterV1(attempt));
  }

  /** The access to the signing service that the server holds for the organisation. */
  ZohoSignRefreshToken(): void {
    this.begin((flows) => {
      this.loggedIn = false;
      return flows.ZohoSignRefreshToken();
    });
  }

  // Sharing and signing through whoever is signed in

  /** The picture of a certificate, as the server writes addresses (`decryptUrlString`). */
  getcertificateforpreview(
    ...[ModuleType, ModuleName, ModuleDate, ModuleScore, UserName, ThirdParty]: PreviewValues
  ): Observable<string> {
    const DomainID = this.api.DomainID;
    const query = {
      DomainID,
      ModuleType,
      ModuleName,
      ModuleDate,
      ModuleScore,
      UserName,
      ThirdParty,
    };
    return this.api.get('Admin/Certificate/UserCertificateUrl', query);
  }

  /** Each share resolves with true once the post is out, and rejects with false when it is not. */
  shareCertificateOnLinkedIN(...certificate: CertificateValues): Promise<true> {
    return this.share((sharing, user) => sharing.onLinkedIn(user, certificate));
  }

  shareCertificateOnFB(...certificate: CertificateWithAddress): Promise<true> {
    return this.share((sharing, user) => sharing.onFacebook(user, certificate));
  }

  shareCertificateOnTwitter(...certificate: CertificateWithAddress): Promise<true> {
    return this.share((sharing, user) => sharing.onTwitter(user, certificate));
  }

  shareCertificateOnTwitterV1(...certificate: CertificateWithAddress): Promise<true> {
    return this.share((sharing, user) => sharing.onTwitterV1(user, certificate));
  }

  shareCertificateOnInstagram(...certificate: CertificateWithAddress): Promise<true> {
    return this.share((sharing, user) => sharing.onInstagram(user, certificate));
  }

  /** On a phone, in its own share sheet. It tells the learner itself how it went. */
  FBLoginbyMobile(caption: string, certificateAddress: string): void {
    void import('./certificate-sharing').then(({ CertificateSharing }) =>
      this.injector.get(CertificateSharing).fromPhone(caption, certificateAddress),
    );
  }

  /** Asks for documents to sign; the answer's `Message` is for the learner. */
  ZohoSignRequest(
    request: ZohoSignDocumentRequest,
  ): Observable<{ Status: string; Message: string }> {
    return this.api.post('v1/token/oauth/ZohoSignRequest', request);
  }

  private async share(
    post: (sharing: CertificateSharing, user: SocialSignInUser) => Promise<unknown>,
  ): Promise<true> {
    try {
      if (!this.user) throw new Error('Nobody is signed in with a provider.');
      const { CertificateSharing } = await import('./certificate-sharing');
      await post(this.injector.get(CertificateSharing), this.user);
      return true;
    } catch {
      throw false;
    }
  }

  private begin(
    run: (flows: SignInFlows, attempt: Attempt) => Promise<SocialSignInUser>,
    { extraScope = '', window: name }: Start = {},
  ): void {
    const before = this.attempt;
    const opened = name && !this.device.isPhone ? openWindow(name) : null;
    const attempt: Running = (this.attempt = { opened, end: new AbortController(), isOver: false });
    before?.end.abort();
    // A shared window goes on with this attempt.
    if (before?.opened !== opened) before?.opened?.close();
    if (before && !before.isOver) this.tell(before, fail(''));

    const end = (outcome: () => SocialSignInUser) => {
      if (attempt !== this.attempt) return;
      opened?.close();
      this.tell(attempt, outcome);
    };
    void import('./sign-in-flows').then(
      async ({ SignInFlows }) => {
        const flows = this.injector.get(SignInFlows);
        try {
          const user = await run(flows, { opened, extraScope, end: attempt.end.signal });
          end(() => user);
        } catch (failure) {
          end(fail(flows.textOf(failure)));
        }
      },
      () => end(fail('Something went wrong!')),
    );
  }

  private tell(attempt: Running, outcome: () => SocialSignInUser): void {
    attempt.isOver = true;
    try {
      this.user = outcome();
      // Zoom names nobody, it only says whether it grants.
      this.loggedIn = this.user.id !== 'notloggedin';
    } catch (text) {
      this.errormessage = text as string;
    }
    this.outcomes.next(outcome);
  }
}
