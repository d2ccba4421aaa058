import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/appservices';
import { ADFSTokenService, callbackOf, type Claims } from '@/core/server/adfs-token-service';
import { AuthService } from '../auth-service';
import { Landing } from '../landing/landing';
import { Proofs } from '../session/proofs';
import { SignOn, SignOnFailure } from './sign-on';

/** The first claim that says something, in the order in which companies fill them in. */
export function identityIn(claims: Claims): string {
  const [sub, email, Sub, addresses] = ['sub', 'email', 'Sub', 'E-Mail-Addresses'].map((name) =>
    String(claims[name] ?? ''),
  );
  return sub || email || Sub || addresses!.toLowerCase();
}

/** From the code that a company's sign-in server gave out to the learner's first page. */
@Injectable()
export class AdfsSignOn {
  private readonly _aDFSTokenService = inject(ADFSTokenService);
  private readonly _authService = inject(AuthService);
  private readonly landing = inject(Landing);
  private readonly proofs = inject(Proofs);
  private readonly signOn = inject(SignOn);
  private readonly session = inject(AppSessionObject);

  /** Takes the organisation's settings. False when nobody has chosen a sign-in server. */
  async prepare(): Promise<boolean> {
    const service = this._aDFSTokenService;
    service.callbackURL = callbackOf(this.session.text(enAppSession.domainUrl));
    await service.initADFS();
    return !!service.adfsHostUri && !!service.adfsConfig.clientId;
  }

  /** The access token for a code, which serves once. */
  async exchange(code: string): Promise<string> {
    const answer = await firstValueFrom(
      this._aDFSTokenService.fetchTokenUsingAuthCodeFlowMobile(code),
    ).catch(() => '');
    try {
      const { access_token } = JSON.parse(answer) as { access_token?: string };
      if (access_token) return access_token;
    } catch {
      // No code that the server knows.
    }
    throw new SignOnFailure(_('UNABLETOFETCHTOKEN'));
  }

  async enter(claims: Claims | null): Promise<void> {
    if (!claims) throw new SignOnFailure(_('UNABLETOFETCHTOKEN'));
    this._aDFSTokenService.req = { user: claims };
    const emailID = identityIn(claims);
    if (!emailID) {
      throw new SignOnFailure('Primary Claim parameter not defined in ADFS console');
    }
    if (await this.proofs.isShared(emailID)) throw new SignOnFailure(_('PLEASEUSEUSERNAME'));
    const result = await this.signOn.ask(() => this._authService.sSOLoginInMobile_v2({ emailID }));
    if (await this.signOn.open(result)) await this.landing.redirectToHome();
  }
}
