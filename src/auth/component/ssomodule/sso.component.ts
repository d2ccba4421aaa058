import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { enAppSession, Switches } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { decoded } from '@/core/navigation/web-address';
import { ADFSTokenService, type SsoTokenReply } from '@/core/server/adfs-token-service';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { base64ToText } from '@/wire/base64';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { AuthService } from '../../auth-service';
import { Landing } from '../../landing/landing';
import { isWelcome } from '../../session/field-rows';
import type { SignInReply } from '../../session/sign-in-reply';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import { SignOn, SignOnFailure } from '../../sign-on/sign-on';

const unreadable = () => new SignOnFailure(_('SSOLOGINFAIL'), { isFinal: true });

type SignInCall = () => Observable<SignInReply>;

/** Takes over people whom a portal, a partner or an identity provider has signed in already. */
@Component({
  selector: 'app-SSO-Login',
  imports: [SignOnComponent],
  providers: [SignOn],
  template: `<app-sign-on />`,
})
export class SsoLoginComponent extends BaseComponent {
  private readonly _aDFSTokenService = inject(ADFSTokenService);
  private readonly _authService = inject(AuthService);
  private readonly landing = inject(Landing);
  private readonly route = inject(ActivatedRoute);
  private readonly signOn = inject(SignOn);
  private readonly switches = inject(Switches);

  constructor() {
    super();
    const source = { module: 'SSO', file: 'sso.component', otherwise: 'SSOLOGINFAIL' };
    this.signOn.begin(source, () => this.signIn());
  }

  private async signIn(): Promise<void> {
    const callFor = this.handOver();
    // Without a page of the portal's own, that of a mailed link still waits.
    this.signOn.forgetSession(this.askedPage().length > 0 ? [] : [StoredKeys.linkedPage]);
    localStorage.setItem(StoredKeys.deviceId, '');
    await this.signOn.loadOrganisation();
    if (!callFor) throw unreadable();
    const result = await this.signOn.ask(await callFor(), isWelcome);
    const hashType = this.switches.value('rbtEncryptionTechnique').toLowerCase();
    if (!(await this.signOn.open(result, { hashType }))) return;
    if (this.signOn.address.includes('/b2cadminsso/')) {
      location.assign('/admin/admin_home.aspx');
      return;
    }
    await this.landing.open([this.askedPage(), 'deep link', 'first module', ['/index']]);
  }

  /** Empty when the address names no page, or one that can't be read: that keeps nobody out. */
  private askedPage(): string[] {
    try {
      return [base64ToText(this.signOn.query('retunURL'))].filter(Boolean);
    } catch {
      return [];
    }
  }

  /** Makes the sign-in call, for the first way of those that there are in which the address names somebody. */
  private handOver(): (() => SignInCall | Promise<SignInCall>) | null {
    const [xorToken, enciphered, code, token] = ['data', 'encResponse', 'empcode', 'jwttoken'].map(
      (name) => this.signOn.query(name),
    ) as [string, string, string, string];
    const { ssoid, ssoconfigid } = this.route.snapshot.params as Record<string, string | undefined>;
    if (xorToken) {
      // Some portals encode it twice.
      const plain = decoded(xorToken);
      return () => () => this._authService.sSOLoginInUsingXORToken(plain, this.domainId);
    }
    if (enciphered) return () => this.byCode(() => this.decipher(enciphered));
    // Anybody can write such an address, with anybody's code.
    if (code && environment.allowPlainUserCodes) return () => this.byCode(() => base64ToText(code));
    if (ssoid) return () => this.byUniqueId(ssoid);
    if (!ssoconfigid || !token) return null;
    return () => () =>
      this._authService.sSOProviderLoginInUsingJwtToken(token, ssoconfigid, this.domainId);
  }

  /** The server makes a unique id for whoever has this user or employee code. */
  private async byCode(read: () => string): Promise<SignInCall> {
    let code = '';
    try {
      code = read();
    } catch {
      // Told below.
    }
    if (!code) throw unreadable();
    const service = this._aDFSTokenService;
    await service.initADFS();
    const token = await this.granted(service.getLMSSSOToken());
    const page = await this.granted(service.validateLMSSSOToken(token, code));
    return this.byUniqueId(page.split('/')[4] ?? '');
  }

  private async granted(request: Observable<SsoTokenReply>): Promise<string> {
    const { responseData, responseMessge } = await firstValueFrom(request);
    if (responseData !== 'Error') return responseData;
    throw new SignOnFailure(responseMessge || 'SSOLOGINFAIL');
  }

  private byUniqueId(uniqueID: string): SignInCall {
    const version = this.switches.value('rbtAppRedirectVersion').toUpperCase();
    return () =>
      ['V8', 'V9'].includes(version)
        ? this._authService.sSOLogin({ uniqueID })
        : this._authService.v10_ssoLogin({ uniqueID });
  }

  private decipher(text: string): string {
    return this._base._encryptedStorage.clientServerDecrypt(text, domainCipherKey(this.secret));
  }

  private get secret(): string {
    return this._base._appSessionObject.text(enAppSession.apiSecretKey);
  }

  private get domainId(): string {
    return this._base._appSessionObject.domainId;
  }
}
