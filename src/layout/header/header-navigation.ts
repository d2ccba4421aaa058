/*
 * Leads from the header to the home page, the other area, a menu entry's page or out of the
 * session. Paths of the user area go through redirectClick, which closes the open pane, builds the
 * address from the domain model and passes it to open, where the router takes over. The area last
 * chosen is kept in local storage, and the switch between the areas both reads and rewrites it.
 * Signing out keeps an order: ask, show the loading state, report the click, clear stored keys,
 * then leave in the way the platform allows.
 */
import { DOCUMENT, Injectable, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import {
  AppSessionObject,
  BreadCrumbService,
  CommonService,
  enAppSession,
  EncryptedStorage,
  LoggingService,
  MultiTenancy,
  NavigationService,
  UserSessionService,
} from '@/appservices';
import { type PartnerLook, SignOut } from '@/auth/session/session.exports';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import { inAdminArea } from '@/core/navigation/page-address';
import { moduleAddress } from '@/core/navigation/start-page';
import { LeftWords } from '@/core/session/left-words';
import * as StoredKeys from '@/core/session/stored-keys';
import { UserModules } from '@/core/session/user-modules';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { textToBase64 } from '@/wire/base64';
import type { HeaderEntry } from './header-plan';
import { HeaderState } from './header-state';

/** Where the header leads: home, the other area, the learner's pages, and out. */
@Injectable()
export class HeaderNavigation {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly document = inject(DOCUMENT);
  private readonly events = inject(Events);
  private readonly logging = inject(LoggingService);
  private readonly modules = inject(UserModules);
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly signOut = inject(SignOut);
  private readonly state = inject(HeaderState);
  private readonly translate = inject(TranslateService);
  private readonly storage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly tenancy = inject(MultiTenancy);
  private readonly userSession = inject(UserSessionService);
  private readonly words = inject(LeftWords);

  /** Translation key of the way to the other area. */
  readonly USERADMINKEYNAME = computed(() =>
    this.state.mode() === 'admin' && !this.state.isOnlyAdmin ? 'USERVIEW' : 'ADMINISTRATOR',
  );

  /**
   * Outside the administration the plan's home comes first, then the LXP interface's own home
   * page, then the learner's first module. If that module has no path, '/index' takes its place.
   */
  async redirectlogo(): Promise<void> {
    // Without the argument a stored mode of 'admin' would turn this into a switch to the user
    // area.
    if (inAdminArea()) return this.redirectToAdminNew(true);
    const { home } = this.state.plan();
    if (home) return this.redirectClick(home);
    const isLxp = this.tenancy.rbtInterface === 'LXP';
    this.navigation.navigate([isLxp ? '/home' : (await this.modules.firstPath()) || '/index']);
  }

  /** Goes to the other area; with `toAdmin` to the administration in any case. */
  async redirectToAdminNew(toAdmin = false): Promise<void> {
    // Decides by the stored mode, not by the address. A stored 'admin' gives true, so 'user' is
    // stored and opened; another value, or none yet, leads to the administration. A build for
    // administrators alone gives false here and so stays in its area.
    const isInAdmin =
      !toAdmin && !this.state.isOnlyAdmin && localStorage.getItem(StoredKeys.mode) === 'admin';
    localStorage.setItem(StoredKeys.mode, isInAdmin ? 'user' : 'admin');
    return this.checkAdminOrUserMenu(isInAdmin ? 'user' : 'admin');
  }

  /** Opens the server's own administration page. */
  async redirectToAdmin(): Promise<void> {
    const address = await this.userSession.getAutoLoginUrl();
    const domain = this.session.text(enAppSession.domainUrl).replace(/^(https?:\/\/)?(www\.)?/, '');
    // Base64 may contain '+', '/' and '=', which would be misread in a query if they were not
    // encoded.
    const target = encodeURIComponent(textToBase64(`${domain}/Admin/admin_home.aspx`));
    // The target is joined with '&', so the address must already carry a query. An empty address
    // opens nothing.
    if (address) this.device.windows.openOutside(`${address}&returnUrl=${target}`);
  }

  linkClick({ path, event }: HeaderEntry): void {
    // Not awaited, so the report does not hold up the way to the page.
    if (event) void this.logging.setEventslog(event, 'Click');
    this.redirectClick(path);
  }

  redirectClick(path: string): void {
    this.state.pane.set(null);
    this.open(`/${moduleAddress(this.tenancy.currentDomainModel, path)}`);
  }

  /** Signs out: the logout page ends the session. */
  async redirect(): Promise<void> {
    // Asked before anything changes: after a no, the session, the stored keys and the loading
    // state are as they were.
    if (!(await this.isMeant())) return;
    Helpers.setLoading(true);
    const { event } = this.state.plan().signOut;
    // The page goes, and with it what it has not yet told.
    if (event) void this.logging.setEventslog(event, 'Click').then(() => this.leave());
    else this.leave();
  }

  /** Nobody signs in without a network: what a phone has downloaded is out of reach until then. */
  private async isMeant(): Promise<boolean> {
    // A refusal here ends the matter before the question about the network is put. That second
    // question is for phones without a connection; everybody else passes on the next line.
    if (!(await this.words.mayGo())) return false;
    if (!this.common.isMobile() || this.common.isOnLine()) return true;
    return this.device.person.confirm(this.translate.instant('SIGN_OUT_OFFLINE') as string);
  }

  private leave(): void {
    localStorage.removeItem(StoredKeys.splash);
    localStorage.removeItem(StoredKeys.feedbackList);
    this.userSession.isSingleDeviceMessageShown = true;
    // A plain browser leaves inside this block and keeps its API addresses. Phones, Electron and
    // MS Teams go on below, where the addresses are set again in the running app.
    if (!this.common.isMobile() && !this.common.isElectron() && !this.common.isMSTeams) {
      // Without a network no page comes anew.
      if (this.common.isOnline) this.document.location.assign('/logout');
      else this.navigation.navigate(['logout']);
      return;
    }
    // The next sign-in starts at the organisation that was chosen for this one.
    const chosen = localStorage.getItem(StoredKeys.ownApiBase);
    // The chosen organisation wins, then the stored base, and failing both the present value
    // stays. An empty string counts as missing.
    environment.apibaseURL =
      chosen || localStorage.getItem(StoredKeys.apiBase) || environment.apibaseURL;
    // No slash is put in between, so a chosen base has to end with one.
    environment.apiurl = chosen
      ? `${chosen}api`
      : localStorage.getItem(StoredKeys.apiAddress) || environment.apiurl;
    if (this.state.isOnlyAdmin) void this.logout();
    else this.navigation.navigate(['logout']);
  }

  /** Ends the session at once, without the logout page. */
  private async logout(): Promise<void> {
    // The partner's look is the result of ending the session, so the next page can be picked only
    // after that.
    this.GoToLogin(await this.signOut.end());
    Helpers.setLoading(false);
  }

  private GoToLogin({ name: partner, logo }: PartnerLook): void {
    this.events.publish('signOut');
    this.document.getElementById('session-timeout-dialog-logout')?.click();
    // The partner matters for b2c alone; with another domain model its name and logo are ignored.
    if (this.tenancy.currentDomainModel !== 'b2c') {
      this.navigation.navigate(['/logout']);
    } else if (partner) {
      this.storage.set(enAppSession.thirdPartyName, partner);
      this.storage.set(enAppSession.tpLogoUrl, logo);
      localStorage.setItem(StoredKeys.partner, encodeURIComponent(partner));
      if (this.common.isMobile()) this.events.publish('checkForThirdParty', partner);
      this.tenancy.setProjetIconTitleForTP();
    } else {
      this.navigation.navigate([this.common.isMobile() ? 'b2chome' : '/logout']);
    }
  }

  private async checkAdminOrUserMenu(area: 'admin' | 'user'): Promise<void> {
    if (area === 'user') {
      // Without stored modules, or with an empty path in the first, the tenant's home page is
      // opened.
      this.redirectClick((await this.modules.stored())[0]?.path || this.tenancy.homePage);
    } else if (this.common.isMobile() || this.common.isElectron()) {
      // Phones and Electron stay in the running app and change the route; a browser loads the
      // administration as a new page.
      this.open('/admin/index');
    } else {
      this.document.location.assign('/admin/index');
    }
  }

  private open(address: string): void {
    // Must come before the breadcrumbs are cleared: on the page already shown they would be lost
    // with no navigation to follow.
    if (this.router.url === address) return;
    this.breadcrumbs.clearAll();
    void this.router.navigateByUrl(address);
  }
}
