/*
 * Posts a learner's certificate to social networks through the server's token endpoints, or
 * through the phone's own share sheet. Certificates travel as tuples whose positions the methods
 * rely on, and `post` builds the address for each call to the server. LinkedIn takes three calls
 * that depend on each other, the other networks one. Failures of the server calls reach the
 * caller, while `fromPhone` turns its own into a message.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiService, Helpers, ModalService } from '@/appservices';
import { withQuery } from '@/core/server/query';
import { Device } from '@/device/device';
import { textToBase64 } from '@/wire/base64';
import { SignInFlows } from './sign-in-flows';
import type { SocialSignInUser } from './social-sign-in-user';

/** What a certificate says, and whose it is. */
export type PreviewValues = [
  moduleType: string,
  moduleName: string,
  moduleDate: string,
  moduleScore: string,
  userName: string,
  thirdParty: string,
];
/**
 * Positions count here: 0 to 2 are the commentary, title and description, and the preview values
 * follow from 3 to 8. A new element in between would shift what is read by index below.
 */
export type CertificateValues = [
  commentary: string,
  title: string,
  description: string,
  ...certificate: PreviewValues,
];
/**
 * The address comes last, at index 9, where `postOf` and `onFacebook` read it.
 */
export type CertificateWithAddress = [...certificate: CertificateValues, address: string];

export interface ZohoSignDocumentRequest {
  EnquiryCode: string;
  Ref_Domain_ID: string;
  UserCode: string;
  UserName: string;
  UserEmail: string;
  domainUrl: string;
  AuthToken: string;
}

/**
 * The part of LinkedIn's answer that is read here: the asset's name for the post and the address
 * for its upload.
 */
interface Upload {
  value: {
    asset: string;
    uploadMechanism: {
      'com.linkedin.digitalmedia.uploading.MediaUploadHttpRequest': { uploadUrl: string };
    };
  };
}

/**
 * Looks in code and message together, whatever the case, and finds both spellings, "canceled" and
 * "cancelled". A failure with neither field counts as an error.
 */
const gaveUp = (failure: unknown) => {
  const { code = '', message = '' } = failure as { code?: string; message?: string };
  return /cancel/i.test(`${code} ${message}`);
};

/** Posts certificates for a learner; the server speaks with the providers. */
@Injectable({ providedIn: 'root' })
export class CertificateSharing {
  private readonly api = inject(ApiService);
  private readonly device = inject(Device);
  private readonly flows = inject(SignInFlows);
  private readonly modal = inject(ModalService);

  /**
   * Registers an image, has it uploaded, then publishes a post that names it. Each step awaits the
   * one before, so a failure stops the rest and nothing is published without its image.
   */
  async onLinkedIn(user: SocialSignInUser, certificate: CertificateValues): Promise<void> {
    const [text, title, description, moduleType, moduleName, moduleDate, moduleScore] = certificate;
    // The line above takes the first seven values, so the slice starts at index 7, the user's
    // name, and ends with the third party at 8.
    const [userName, thirdParty] = certificate.slice(7) as [string, string];
    const person = `urn:li:person:${user.id}`;
    const asks = { idToken: user.idToken, DomainID: this.api.DomainID };
    // The answer arrives as JSON text, not as an object, hence the parsing below.
    const answer = await this.post<string>('linkedIn/createassets', asks, {
      registerUploadRequest: {
        recipes: ['urn:li:digitalmediaRecipe:feedshare-image'],
        owner: person,
        serviceRelationships: [
          { relationshipType: 'OWNER', identifier: 'urn:li:userGeneratedContent' },
        ],
      },
    });
    const { asset, uploadMechanism } = (JSON.parse(answer) as Upload).value;
    const { uploadUrl } =
      uploadMechanism['com.linkedin.digitalmedia.uploading.MediaUploadHttpRequest'];
    // Without a body: the upload address, in base64, and the certificate's details all go in the
    // query. No image is sent from here.
    await this.post('linkedIn/uploadassets', {
      uploadURL: textToBase64(uploadUrl),
      ...asks,
      moduleType,
      moduleName,
      moduleDate,
      moduleScore,
      thirdParty,
      userName,
    });
    // `asset` ties the post to the image registered above. The post is published at once and
    // visible to everybody.
    await this.post('linkedIn/MediaShare', asks, {
      author: person,
      lifecycleState: 'PUBLISHED',
      specificContent: {
        'com.linkedin.ugc.ShareContent': {
          shareCommentary: { text },
          shareMediaCategory: 'IMAGE',
          media: [
            {
              status: 'READY',
              description: { text: description },
              media: asset,
              title: { text: title },
            },
          ],
        },
      },
      visibility: { 'com.linkedin.ugc.MemberNetworkVisibility': 'PUBLIC' },
    });
  }

  /**
   * Sends the certificate's address alone; the commentary isn't passed on.
   */
  onFacebook({ idToken }: SocialSignInUser, certificate: CertificateWithAddress) {
    const asks = { idToken, DomainID: this.api.DomainID };
    return this.post('FB/FBMediaShare', asks, { CertificateUrl: certificate[9] });
  }

  onTwitter({ idToken }: SocialSignInUser, certificate: CertificateWithAddress) {
    const asks = { idToken, DomainID: this.api.DomainID };
    return this.post('Twitter/TwitterMediaShare', asks, this.postOf(certificate));
  }

  onInstagram({ idToken }: SocialSignInUser, certificate: CertificateWithAddress) {
    const asks = { idToken, DomainID: this.api.DomainID };
    return this.post('Instagram/InstagramMediaShare', asks, this.postOf(certificate));
  }

  /**
   * Signs with a token and a secret in place of an `idToken`; the secret is taken from
   * `authorizationCode`. Here `DomainID` goes in the body, not in the query.
   */
  onTwitterV1(user: SocialSignInUser, certificate: CertificateWithAddress) {
    const asks = { oauth_token: user.authToken, oauth_token_secret: user.authorizationCode };
    const post = { ...this.postOf(certificate), DomainID: this.api.DomainID };
    return this.post('Twitter/TwitterV1MediaShare', asks, post);
  }

  /** In the phone's share sheet, for whoever has an account with Facebook. */
  async fromPhone(text: string, url: string): Promise<void> {
    try {
      // The result isn't used, but a sign-in that fails or is cancelled keeps the share sheet from
      // opening.
      await this.flows.signInOnPhone('Facebook');
      await this.device.person.share({ text, url });
      Helpers.setLoading(false);
      this.modal.success('Certificate successfully posted on Facebook.');
    } catch (failure) {
      // The failure ends here, so the caller's promise resolves either way and doesn't tell
      // whether anything was shared.
      this.modal.error(
        gaveUp(failure)
          ? 'Certificate post request cancelled.'
          : 'An error occured while processing the certificate post request',
      );
    }
  }

  private postOf(certificate: CertificateWithAddress) {
    // `Description` carries the commentary from index 0, not the description at index 2.
    return { CertificateUrl: certificate[9], Description: certificate[0] };
  }

  /**
   * Takes the first value and rejects when the call fails or completes without one. `T` is only
   * asserted, so callers answer for the shape they name.
   */
  private post<T>(path: string, query: Record<string, string>, body?: unknown): Promise<T> {
    const address = withQuery(`${this.api.url}/v1/token/${path}`, query);
    return firstValueFrom(this.api.postExternal<T>(address, body));
  }
}
