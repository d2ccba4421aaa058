import { NgModule } from '@angular/core';
import { SocialLoginService } from './social-login-service';

export { linkedInAccess } from './linkedin-access';
export { SocialLoginService };
export type { CertificateValues, ZohoSignDocumentRequest } from './certificate-sharing';
export type { SocialSignInUser } from './social-sign-in-user';

/** Signing in with an account elsewhere, and sharing through it. Each area that imports this has its own attempt. */
@NgModule({ providers: [SocialLoginService] })
export class SocialLoginModule {}
