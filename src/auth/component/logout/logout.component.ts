import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  ApiService,
  enAppSession,
  Helpers,
  MultiLingualService,
  MultiTenancy,
  UserSessionService,
} from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Events } from '@/core/events';
import { onPageEnter } from '@/core/navigation/page-entry';
import { landingPageOf } from '@/core/navigation/start-page';
import { LeftWords } from '@/core/session/left-words';
import { withQuery } from '@/core/server/query';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { OwnAccounts } from '../../password/own-account';
import { type PartnerLook, SignOut } from '../../session/sign-out';
import { dropWorker } from './own-worker';
import { sessionEnd } from './session-end';
import { landingAfterSignOut } from './sign-out-landing';

/** Where every sign-out ends: closes the session and shows the organisation's start. */
@Component({
  selector: 'app-logout',
  imports: [TranslatePipe],
  template: `<p class="sr-only" role="status">{{ 'SIGNINGOUT' | translate }}</p>`,
})
export class LogoutComponent extends BaseComponent {
  private readonly _apiService = inject(ApiService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly _translate = inject(TranslateService);
  private readonly accounts = inject(OwnAccounts);
  private readonly events = inject(Events);
  private readonly signOut = inject(SignOut);
  private readonly userSession = inject(UserSessionService);
  private readonly words = inject(LeftWords);

  /** This page has come from the server anew; whoever is signed in by now has come since. */
  private readonly hasEnded = inject(ActivatedRoute).snapshot.queryParamMap.has('ended');
  private isCouponCode = false;
  private partner: PartnerLook = { name: '', logo: '' };
  private readonly left = sessionEnd(inject(ActivatedRoute).snapshot.queryParamMap);

  constructor() {
    super();
    onPageEnter(() => {
      this.signOut.endServerSession();
      Helpers.setLoading(true);
      void this.checkUsersession();
    });
  }

  async checkUsersession(): Promise<void> {
    this.isCouponCode = this._base._appSessionObject.text(enAppSession.isCouponCode) === 'true';
    // Whoever has just chosen a new password signs in where they came from.
    this.partner = this.signOut.partner();
    await this._multiLingual.initLanguage(this._translate);
    if (this.isBack()) return location.replace(location.origin + this.left.page);
    if (!this.hasEnded && this.holdsLearner()) await this.logout();
    else if (!this._base._appSessionObject.text(enAppSession.DomainObject)) {
      await this.loadTenant(this._multiTenancy.domainName);
    }
    await this.GoToLogin();
  }

  async logout(): Promise<void> {
    const { _commonService } = this._base;
    this._multiTenancy.setProjetIconTitle();
    // Until it is known, nobody would tell Teams to let the learner stay out.
    await _commonService.readTeamsContext();
    // By hand: nothing is left of whoever has gone.
    if (!this.left.page) this.words.forgetOwn();
    this.partner = await this.signOut.end(this.left.reason);
    _commonService.setBannerData([]);
    const teams = _commonService.isMSTeams;
    const manyTenants = environment.isDynamicBinding || environment.isClientBinding || teams;
    const inShell = _commonService.isMobile() || _commonService.isElectron() || teams;
    if (manyTenants && inShell) {
      // The organisation that is left may live on another API host than the one that begins.
      await this._apiService.SwitchEnvoirement(true);
      await this.loadTenant('');
    } else {
      await this.loadTenant(this._multiTenancy.domainName);
    }
  }

  async GoToLogin(): Promise<void> {
    const { _commonService, _encryptedStorage, _navigation } = this._base;
    // The start of the page may have renewed it while the session was still open.
    this.signOut.endServerSession();
    // Left by a sign-in that was refused, or had to set a new password first.
    this.accounts.forgetNewcomer();
    localStorage.setItem(StoredKeys.version, environment.version);
    localStorage.removeItem(StoredKeys.mobileReminder);

    const { name: partner, logo } = this.partner;
    const model = this._multiTenancy.currentDomainModel;
    const landingPage = landingPageOf(this._multiTenancy.txtLandingPageDefaultURL);
    const onPhone = _commonService.isMobile();
    const withCoupon = this.isCouponCode;
    if (model === 'b2c' && partner) {
      // A phone user who came with a coupon leaves the partner's look behind.
      const branded = !onPhone || !withCoupon || landingPage !== '';
      _encryptedStorage.set(enAppSession.thirdPartyName, branded ? partner : '');
      _encryptedStorage.set(enAppSession.tpLogoUrl, branded ? logo : '');
      _encryptedStorage.set(enAppSession.isCouponCode, withCoupon);
      localStorage.setItem(StoredKeys.partner, encodeURIComponent(partner));
    }
    // Only now that nobody is signed in: a page that loads with an overdue session would end it once more.
    if (!onPhone && !this.hasEnded && (await dropWorker().catch(console.warn))) {
      const { page: returnUrl, reason } = this.left;
      return location.replace(withQuery('/logout', { returnUrl, reason, ended: true }));
    }
    const landing = landingAfterSignOut({
      model,
      onPhone,
      isCutOff: !onPhone && !_commonService.isOnline,
      partner,
      withCoupon,
      landingPage,
      page: location.href,
      leftPage: this.left.page,
    });
    if ('route' in landing) _navigation.navigate(landing.route);
    else if ('load' in landing) location.assign(landing.load);
    else if ('partner' in landing) this.events.publish('checkForThirdParty', landing.partner);
    else void _navigation.router.navigateByUrl(landing.page, { replaceUrl: true });
    const { reason } = this.left;
    if (reason) this._base._modalService.success(reason, true, 'sign-out');
  }

  /** All tabs time out together, and in another one the learner may have signed in again before this one is here. */
  private isBack(): boolean {
    const isOver = this.left.reason === 'SESSION_OVER';
    return isOver && this._base._appSessionObject.isSignedIn() && !this.userSession.isOverdue();
  }

  /** A session that ran out is no longer open, but still signs every request as its learner. */
  private holdsLearner(): boolean {
    const { _appSessionObject } = this._base;
    return _appSessionObject.isSignedIn() || !!_appSessionObject.text(enAppSession.UserCode);
  }

  /** Signing out always ends on a page, also when the organisation can't be reached. */
  private async loadTenant(address: string): Promise<void> {
    await this._multiTenancy.initMultiTenancy(address).catch(console.error);
  }
}
