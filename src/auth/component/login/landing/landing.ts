import { inject, Injectable } from '@angular/core';
import { enAppSession, MultiTenancy } from '@/appservices';
import { landingPageOf } from '@/core/navigation/start-page';
import { UserModules } from '@/core/session/user-modules';
import { decoded } from '@/core/navigation/web-address';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { MasterDataService } from '../../../master-data-service';
import type { SignInResult } from '../../../sign-in-result';
import { chooseLanding } from './landing-rules';
import { LoginTopic } from '../login-topic';

/** Takes a learner whose session is open to the page where they start. */
@Injectable()
export class Landing extends LoginTopic {
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _masterDataService = inject(MasterDataService);
  private readonly modules = inject(UserModules);
  private readonly device = inject(Device);

  /** First the page for missing user data, where the organisation insists on it. */
  async afterSignIn(record: SignInResult): Promise<void> {
    const { _commonService, _navigation } = this._base;
    // A return address that names the missing page leads home instead.
    if (this.state.returnUrl.includes('404')) this.state.returnUrl = this.cameFrom() || '/index';
    const asks = this.state.rbtMissingInfoPopUp && _commonService.isOnLine();
    if (asks && (await this._masterDataService.checkMandatoryLength(record)) > 0) {
      _navigation.navigate(['/masterdata']);
    } else {
      await this.redirectToModule();
    }
  }

  async redirectToModule(): Promise<void> {
    const { _commonService, _navigation } = this._base;
    if (_commonService.userType === 'OnlyAdmin') {
      if (['Admin', 'Administrator'].includes(this.session(enAppSession.UserType))) {
        this.redirectToAdminNew();
      } else {
        await this.device.person.alert('You do not have Admin rights.');
        _navigation.navigate(['logout']);
      }
    } else if (environment.isSandbox) {
      _navigation.navigate(['/elearn']);
    } else if (this._multiTenancy.isCompleteVersion === 'no') {
      _navigation.navigate([this._multiTenancy.activeModuleName ?? '']);
    } else if (_commonService.isMSTeams) {
      const { MSTeamspage, MSTeamsSubpage } = _commonService;
      _navigation.navigate([MSTeamsSubpage ? `${MSTeamspage}/${MSTeamsSubpage}` : MSTeamspage]);
    } else {
      await this.openFirstPage();
    }
  }

  /** Opens the address that the learner had asked for, else the given one. */
  redirectUser(address: string): void {
    const asked = decoded(localStorage.getItem('redirectUrl') ?? '');
    if (asked) localStorage.removeItem('redirectUrl');
    this._base._navigation.navigate(asked ? asked.split('/') : [address]);
  }

  redirectToAdminNew(): void {
    localStorage.setItem('mode', 'admin');
    void this._base._navigation.router.navigateByUrl('/admin/index', { replaceUrl: true });
  }

  /** Organisations with the experience interface may have pages for everybody. */
  hasOpenPages(): boolean {
    const { rbtInterface, loginJourny } = this._multiTenancy;
    return rbtInterface === 'LXP' && (loginJourny === 'without login' || !!this.landingPage());
  }

  /** The way in without signing in, of organisations with the experience interface. */
  navigatetohome(): void {
    if (this._multiTenancy.rbtInterface !== 'LXP') return;
    this.store(enAppSession.isFromCart, '');
    this.store(enAppSession.isLoginPage, false);
    const { _navigation } = this._base;
    const landingPage = this.landingPage();
    if (landingPage) void _navigation.router.navigateByUrl(`/${landingPage}`);
    else _navigation.navigate(['listcatalogue']);
  }

  /** Phones show none. */
  private landingPage(): string {
    if (this._base._commonService.isMobile()) return '';
    return landingPageOf(this._multiTenancy.txtLandingPageDefaultURL);
  }

  /** Where a visitor of the experience interface was before signing in; empty for all others. */
  private cameFrom(): string {
    if (this._multiTenancy.rbtInterface !== 'LXP') return '';
    return this.session(enAppSession.isFromCart) || '/home';
  }

  private async openFirstPage(): Promise<void> {
    const { _encryptedStorage, _navigation } = this._base;
    const cameFrom = this.cameFrom();
    const landing = chooseLanding({
      stored: await this.modules.stored(),
      fresh: await this.modules.fetched().catch(() => []),
      deepLink: JSON.parse(_encryptedStorage.read('deeplinkReturnURL') || 'null') as
        string[] | null,
      asked: decoded(localStorage.getItem('redirectUrl') ?? ''),
      returnUrl: this.state.returnUrl,
      shoppingPage: cameFrom && this._multiTenancy.currentDomainModel + cameFrom,
    });
    if (landing.used) localStorage.removeItem(landing.used);
    _navigation.navigate(landing.route);
  }
}
