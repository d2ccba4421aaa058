import { inject, Injectable } from '@angular/core';
import {
  Router,
  type ActivatedRouteSnapshot,
  type RouterStateSnapshot,
  type UrlTree,
} from '@angular/router';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import * as StoredKeys from '../session/stored-keys';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { ownPage } from './asked-page';
import { injectBusinessModel } from '../domain/business-model';
import { CommonService } from '../common/common-service';
import { MultiTenancy } from '../domain/multi-tenancy';
import {
  landingPageOf,
  loginPage,
  moduleAddress,
  signedInStart,
  signedOutStart,
} from './start-page';
import { UserModules } from '../session/user-modules';

type Answer = true | Promise<UrlTree>;

/**
 * Stands before the pages that nobody asks for by themselves, the empty address and the login page,
 * and leads everybody to where they start.
 */
@Injectable({ providedIn: 'root' })
export class AppGuard {
  private readonly _commonService = inject(CommonService);
  private readonly _device = inject(Device);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _session = inject(AppSessionObject);
  private readonly model = injectBusinessModel();
  private readonly modules = inject(UserModules);
  private readonly router = inject(Router);

  canActivate({ queryParams }: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Answer {
    if (this._session.isSignedIn())
      return this.leadTo(this.learnersStart(queryParams['returnUrl']));
    return this.visit(url);
  }

  canActivateChild(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Answer {
    if (!this._session.isSignedIn()) return this.visit(url, true);
    return this.leadTo(
      this.model().then((model) =>
        this._commonService.userType === 'OnlyAdmin' ? this.redirectToAdminNew() : `${model}/index`,
      ),
    );
  }

  /** A press on "back" that a page has already answered does not leave it. */
  canDeactivate(): boolean {
    if (!this._commonService.getBackClicked()) return true;
    this._commonService.setBackClicked(false);
    history.pushState(null, '', location.href);
    return false;
  }

  /** The address of the first module in the learner's menu. */
  async getDefaultUrl(): Promise<string> {
    return moduleAddress(await this.model(), (await this.modules.firstPath()) || 'index');
  }

  /** The administration's start page. */
  redirectToAdminNew(): string {
    localStorage.setItem(StoredKeys.mode, 'admin');
    return 'admin/index';
  }

  private visit(url: string, asksForChild = false): Answer {
    const asksForLogin = url.includes('q=redirect');
    const start = this.visitorsStart(asksForLogin || url.startsWith('/login'), asksForChild);
    if (!asksForLogin) return this.leadTo(start);
    // The sign-in page opens at once. Consumers have one of their own, and are taken there.
    void start.then((page) => {
      if (page !== loginPage) void this.router.navigateByUrl(`/${page}`);
    });
    return true;
  }

  private async leadTo(start: Promise<string>): Promise<UrlTree> {
    return this.router.parseUrl(`/${await start}`);
  }

  private async visitorsStart(asksForLogin: boolean, asksForChild: boolean): Promise<string> {
    const model = await this.model();
    const cancelledPassword = localStorage.getItem(StoredKeys.leftPasswordPage) === 'true';
    if (cancelledPassword) localStorage.setItem(StoredKeys.leftPasswordPage, 'false');
    return signedOutStart({
      model,
      landingPage: landingPageOf(this._multiTenancy.txtLandingPageDefaultURL),
      isPhone: this._commonService.isMobile(),
      journeyWithoutLogin: this._multiTenancy.loginJourny === 'without login',
      isFromCart: this._session.text(enAppSession.isFromCart),
      wantsLogin: asksForLogin || cancelledPassword || this.isSet(enAppSession.isLoginPage),
      phoneHasLandingPage: environment.phoneHasLandingPage,
      asksForChild,
    });
  }

  /** `asked`: the page for which this tab has shown the sign-in, before another tab signed them in. */
  private async learnersStart(asked?: string): Promise<string> {
    const isRecognised = await this.recognisePerson();
    if (isRecognised && this._commonService.userType === 'OnlyAdmin') {
      return this.redirectToAdminNew();
    }
    if (asked) return ownPage(asked).slice(1);
    // Each tab has a page of its own, and Teams no menu to leave another one by.
    if (!this._multiTenancy.onlyModule && (await this._commonService.readTeamsContext())) {
      return moduleAddress(await this.model(), this._commonService.teamsAddress);
    }
    const start = signedInStart({
      model: await this.model(),
      isPhone: this._commonService.isMobile(),
      isOnline: this._commonService.isOnLine(),
      interface: this._multiTenancy.rbtInterface,
    });
    return start ?? this.getDefaultUrl();
  }

  /** False when the phone can't tell who holds it. A stranger gets no further: the app closes. */
  private async recognisePerson(): Promise<boolean> {
    const asks =
      this._commonService.isMobile() &&
      !this._commonService.onlyforIos() &&
      this.isSet(enAppSession.IsAutoLoginbyfingerprintAllow);
    if (!asks) return true;
    try {
      await this._commonService.loginbyfingerprint();
      return true;
    } catch (reason) {
      if (reason === 'Fingerprint or Face Auth is not available') return false;
      this._device.app.exit();
      return new Promise<never>(() => undefined);
    }
  }

  private isSet(key: enAppSession): boolean {
    return this._session.text(key) === 'true';
  }
}
