import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '@/appservices';
import type {
  CertificateSharing,
  CertificateValues,
  CertificateWithAddress,
  PreviewValues,
  ZohoSignDocumentRequest,
} from './certificate-sharing';
import { ProviderSignIn } from './provider-sign-in';
import type { SocialSignInUser } from './social-sign-in-user';

/** Signs in with an outside provider, and shares and signs through whoever has signed in there. */
@Injectable()
export class SocialLoginService extends ProviderSignIn {
  private readonly api = inject(ApiService);

  signInWithGoogle = (extraScope = '') => this.signIn('Google', extraScope);
  signInWithFB = () => this.signIn('Facebook');
  signInWithInstagram = () => this.signIn('Instagram');
  signInWithLinkedIn = () => this.signIn('LinkedIn');
  signInWithMS = () => this.signIn('Microsoft');
  signInWithZoom = () => this.signIn('Zoom');
  /** Twitter's older way (OAuth 1.0a), which `signIn` takes, and its newer one. */
  requestTokenAndSignInTwitter = () => this.signIn('Twitter');
  signInWithTwitter = () => this.signIn('TwitterOAuth2');
  /** The access to the signing service that the server holds, and one that a person grants. */
  ZohoSignRefreshToken = () => this.signIn('ZohoSignature');
  signInWithZohoSign = () => this.signIn('ZohoSign');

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
}
