import { Component, inject } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ApiService } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { ADFSTokenService, type Claims } from '@/core/server/adfs-token-service';
import { AdfsSignOn } from '../../sign-on/adfs-sign-on';
import { takeAdfsStart } from '../../sign-on/adfs-start';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import { refusedThere, SignOn, SignOnFailure } from '../../sign-on/sign-on';
import { checkedClaims, type PublishedKey } from './token-check';

interface ServerDescription {
  issuer: string;
  access_token_issuer?: string;
  jwks_uri: string;
}

/** Where a company's sign-in server sends people back to, with a code that says who they are. */
@Component({
  selector: 'app-auth-adfs-token',
  imports: [SignOnComponent],
  providers: [SignOn, AdfsSignOn],
  template: `<app-sign-on />`,
})
export class AdfsTokenComponent extends BaseComponent {
  private readonly _aDFSTokenService = inject(ADFSTokenService);
  private readonly _apiService = inject(ApiService);
  private readonly adfs = inject(AdfsSignOn);
  private readonly signOn = inject(SignOn);

  constructor() {
    super();
    const source = { module: 'ADFS SSO', file: 'ADFSTOKEN.component' };
    this.signOn.begin(
      source,
      () => this.signIn(),
      // The code has served. A new one comes from the start.
      async () => this._base._navigation.navigate(['/initiatesso']),
    );
  }

  private async signIn(): Promise<void> {
    const query = (name: string) => this.signOn.query(name);
    if (!query('code') && !query('error')) {
      // Nobody was sent here: "/home" is an address that people type.
      location.replace('/');
      return;
    }
    await this.signOn.loadOrganisation();
    const returnUrl = takeAdfsStart();
    if (returnUrl) {
      const { router } = this._base._navigation;
      await router.navigate(['/redirect'], { queryParams: { returnUrl }, replaceUrl: true });
    }
    if (query('error')) throw refusedThere(this.signOn.address);
    // In a phone app's browser this page opens too, while the app waits for the code: it serves once.
    if (returnUrl === null || !(await this.adfs.prepare())) {
      throw new SignOnFailure(_('UNABLETOFETCHTOKEN'), { isRecorded: false });
    }
    const token = await this.adfs.exchange(query('code'));
    // A server that doesn't say what it signs with proves nothing.
    await this.adfs.enter(await this.check(token).catch(() => null));
  }

  /** What the token says, when its server has made it for this organisation's client. */
  private async check(token: string): Promise<Claims | null> {
    const { instance, resourceUri: audience } = this._aDFSTokenService.adfsConfig;
    const ask = <Answer>(address: string) =>
      firstValueFrom(this._apiService.getExternal<Answer>(address));
    const server = await ask<ServerDescription>(`${instance}/.well-known/openid-configuration`);
    const { keys } = await ask<{ keys: PublishedKey[] }>(server.jwks_uri);
    const issuers = [server.issuer, server.access_token_issuer ?? server.issuer];
    return checkedClaims(token, keys, { issuers, audience, now: Date.now() });
  }
}
