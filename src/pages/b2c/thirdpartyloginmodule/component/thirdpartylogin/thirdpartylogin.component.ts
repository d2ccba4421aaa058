/*
 * Shows the sign-in page of the partner whose name stands in the address. When the page is
 * entered, load decodes that name, sends away whoever is signed in already, and asks the server
 * about the partner. Only for a partner that is found does it store name and logo, set up the look
 * and start PartnerSignIn. Whatever asks for PasswordSignIn inside this component gets that same
 * PartnerSignIn, so form and page work on one state.
 */
import { Component, computed, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, type ParamMap } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, MultiTenancy } from '@/appservices';
import {
  Languages,
  LoginState,
  PasswordSignIn,
  ProvenIdentity,
  SignInCodeComponent,
  SignInCornerComponent,
  SignInFormComponent,
  signInServices,
} from '@/auth/component/login/login.exports';
import { DoorComponent, doorLook } from '@/auth/door/door.exports';
import { Landing } from '@/auth/landing/landing.exports';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { decoded, webAddress } from '@/core/navigation/web-address';
import * as StoredKeys from '@/core/session/stored-keys';
import { PageKeys } from '@/logging/tables/page-keys';
import { AlertComponent } from '@/ui/alert.component';
import { NoticeComponent } from '@/ui/notice.component';
import { PartnerSignIn } from './partner-sign-in';

/** Where a partner's people sign in, and the organisation's own. */
@Component({
  selector: 'app-third-party-login',
  imports: [
    AlertComponent,
    DoorComponent,
    NoticeComponent,
    SignInCodeComponent,
    SignInCornerComponent,
    SignInFormComponent,
    TranslatePipe,
  ],
  providers: [
    ...signInServices,
    PartnerSignIn,
    { provide: PasswordSignIn, useExisting: PartnerSignIn },
  ],
  templateUrl: './thirdpartylogin.component.html',
  styles: `
    .partner {
      justify-self: start;
      max-width: 100%;
      max-height: 64px;
    }
    footer {
      grid-row: 3;
    }
  `,
})
export class ThirdPartyLoginComponent extends BaseComponent {
  private readonly destroyed = inject(DestroyRef);
  private readonly landing = inject(Landing);
  private readonly languages = inject(Languages);
  private readonly route = inject(ActivatedRoute);
  private readonly signIn = inject(PartnerSignIn);
  private readonly tenancy = inject(MultiTenancy);
  protected readonly identity = inject(ProvenIdentity);
  protected readonly state = inject(LoginState);
  protected readonly door = doorLook();
  protected readonly year = new Date().getFullYear();
  /** The partner's name; null for somebody who has nothing to do here. */
  protected readonly partner = onPageEnter(
    { key: PageKeys.PG_B2C_USER_THIRDPARTY_THIRDPARTYLOGIN },
    (params) => this.load(params),
  );
  /** The organisation's own people see its logo beside the form already. */
  protected readonly logo = computed(() => {
    // Both addresses go through webAddress, so that they are compared in the same form.
    const { brProjectLogo, brProjectLogoForTp } = this._base._commonService;
    const logo = webAddress(brProjectLogoForTp);
    return logo === webAddress(brProjectLogo) ? '' : logo;
  });

  protected goBackToHome(): void {
    this.signIn.record('signin_backtohome');
    this._base._navigation.navigate(['b2chome']);
  }

  /**
   * Gives the partner's name once somebody can sign in, and null after leading elsewhere or when
   * the answer came too late.
   */
  private async load(params: ParamMap): Promise<string | null> {
    const { _appSessionObject, _commonService, _encryptedStorage } = this._base;
    const name = decoded(params.get('tpid') ?? '');
    // A missing name that was put into an address as text reads 'null', so that counts as no name.
    if (!name || name === 'null') return this.leave('b2chome');
    // Comes before the question to the server: for somebody signed in, no partner is looked up or
    // stored.
    if (_appSessionObject.isSignedIn()) {
      void this.landing.openForConsumer();
      return null;
    }
    // People who are known here sign in also when nobody can be asked, as after a night without a network.
    const known = decoded(localStorage.getItem(StoredKeys.partner) ?? '') === name;
    // Only a failed call falls back on the logo kept from an earlier visit. An empty list from the
    // server doesn't, so a known partner that it no longer lists isn't found either.
    const answer = await firstValueFrom(_commonService.checkForThirdParty(name)).catch(() =>
      known ? [{ logoUrl: _appSessionObject.text(enAppSession.tpLogoUrl) }] : null,
    );
    // Somebody has gone on to another page or partner.
    const isLeft = this.route.snapshot.paramMap.get('tpid') !== params.get('tpid');
    // Has to stand before the first write, or a slow answer for one partner would replace the name
    // and logo of the next. Angular can keep the component when only tpid changes, so asking
    // whether it was destroyed isn't enough.
    if (isLeft || this.destroyed.destroyed) return null;
    // Whatever isn't a list counts as an empty one and ends on the not-found page.
    const [partner] = Array.isArray(answer) ? answer : [];
    // Nothing is kept of a name that nobody knows: later sign-outs would lead there.
    if (!partner) return this.leave('b2cnotfound');
    // This is what a later visit compares with to tell whether the partner is known.
    localStorage.setItem(StoredKeys.partner, name);
    _encryptedStorage.set(enAppSession.thirdPartyName, name);
    _encryptedStorage.set(enAppSession.tpLogoUrl, partner.logoUrl);
    _encryptedStorage.set(enAppSession.isCouponCode, false);
    this.tenancy.loadLogoManagement();
    this.tenancy.setProjetIconTitle();
    this.tenancy.setProjetIconTitleForTP();
    this._base._loggingService.initializeGoogleAnalytics();
    this.languages.read();
    // Runs before the name is returned, so the form's state is ready by the time partner has a
    // value.
    this.signIn.begin(name);
    return name;
  }

  /**
   * Returns null so that load can lead away and end in one statement.
   */
  private leave(page: string): null {
    this._base._navigation.navigate([page]);
    return null;
  }
}
