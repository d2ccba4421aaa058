/*
 * Takes the login screen from waiting to its first view. `enter` waits for the app and its
 * surroundings, `load` settles the language and whether an organisation must be picked, and
 * `proceed` reads the settings and chooses the view. The state's `restart` subject leads back into
 * `load` or `proceed`, so both must cope with running more than once on the same state. The shared
 * login state carries the results to the other services.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { enAppSession, MultiLingualService, MultiTenancy } from '@/appservices';
import { Events } from '@/core/events';
import { startQuery } from '@/core/navigation/page-address';
import { plainAddress, siteOwner } from '@/core/domain/address';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { PageKeys } from '@/logging/tables/page-keys';
import { Languages } from './languages';
import { applySettings } from './login-settings';
import type { LoginView } from './login-state';
import { LoginTopic } from './login-topic';
import { ProvenIdentity } from './identity/proven-identity';

/** Pages that hold the login screen inside them. */
const hostingPages = /landingpage|approot\/(listcatalogue|shoppingcart|cataloguedetails)/;

/** Brings the login screen up. */
@Injectable()
export class LoginStart extends LoginTopic {
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly translations = inject(TranslateService);
  private readonly languages = inject(Languages);
  private readonly identity = inject(ProvenIdentity);
  private readonly events = inject(Events);
  private readonly route = inject(ActivatedRoute);
  /**
   * Needed because `Branding` arrives by a dynamic import, after this class was built, and so
   * can't be a field like the others.
   */
  private readonly injector = inject(Injector);

  constructor() {
    super();
    // `takeUntilDestroyed` without an argument needs an injection context, which the constructor
    // has. A plain subject keeps nothing, so a restart that is asked for before this service
    // exists is lost.
    this.state.restart
      .pipe(takeUntilDestroyed())
      .subscribe((from) => void (from === 'load' ? this.load() : this.proceed()));
  }

  async enter(): Promise<void> {
    const { _commonService } = this._base;
    await _commonService.isAppInitialized();
    if (_commonService.isMobile()) {
      this.events.publish('mobileappstatuscheck');
      // Not awaited, so the logos don't hold up the sign-in form.
      void import('../organisation/branding').then(({ Branding }) =>
        this.injector.get(Branding).keepLogos(),
      );
    }
    // Awaited before `load`, which asks whether the app runs in Teams to decide about the question
    // for the organisation.
    await _commonService.readTeamsContext();
    await this.load();
  }

  async load(): Promise<void> {
    const { state } = this;
    // Set before `proceed`, which leaves the background alone when another page holds the screen.
    state.isFromModel = hostingPages.test(location.href);
    if (location.href.includes('admin_home')) {
      this._base._navigation.navigate(['/login']);
      return;
    }
    // Done before the organisation is known, so the code from the address is in both forms
    // whichever way the start goes on.
    this.readCoupon();
    await this._multiLingual.initLanguage(this.translations);
    if (this.asksForOrganisation()) state.view = 'organisation';
    else this.proceed();
    this._base._commonService.showMainUI(true);
  }

  /** Back to the question which organisation it is; the next start asks it too. */
  goBackToDomainSelection(): void {
    this._base._encryptedStorage.remove(StoredKeys.organisation);
    this._multiTenancy.isDomainCssLoaded = false;
    // While this is true `asksForOrganisation` says no, so a later `load` would skip the question.
    this.state.organisationChosen = false;
    // The background belonged to the organisation that is being left.
    this.state.loginbg = '';
    this.state.view = 'organisation';
  }

  /** Apps on phones and desktops, and in Teams, can serve many organisations. */
  private asksForOrganisation(): boolean {
    const { _commonService } = this._base;
    const teams = !!_commonService.isMSTeams;
    if (this.state.organisationChosen) return false;
    if (!_commonService.isMobile() && !_commonService.isElectron() && !teams) return false;
    const { isClientBinding, isDynamicBinding, singleDomain } = environment;
    // Teams asks in every build. A phone or desktop app bound to clients asks only if it isn't
    // made for a single domain; with dynamic binding it asks regardless.
    return isDynamicBinding || teams || (isClientBinding && !singleDomain);
  }

  /** Reads the organisation's settings into the screen; again after each change of organisation. */
  proceed(): void {
    const { state } = this;
    this._base._loggingService.savePageSession(PageKeys.PG_B2B_USER_LOGIN);
    // Consumers leave here, before any setting is applied.
    if (this._multiTenancy.currentDomainModel === 'b2c') {
      this.leaveForPortal();
      return;
    }
    state.domainId = this.session(enAppSession.domainID);
    this.languages.read();
    // Has to precede the lines below: it assigns `IsDomainListDisplay` outright, and `firstView`
    // reads the sign-up template and switch that it sets.
    applySettings(state, this.switches);
    // Those below the site's own may not offer the choice. Whoever has picked the wrong one still picks again.
    state.IsDomainListDisplay ||= this.isChosenHere();
    if (!state.isFromModel) {
      const isPhone = this._base._commonService.isMobile();
      state.loginbg = this.setting(isPhone ? 'brLogoForMobileApp' : 'brLandingPageBackground');
    }
    // Runs at each `proceed`, so what was typed before a change of organisation gives way to what
    // is stored.
    this.loadsavedDataAndConfiguration();
    state.view = this.firstView();
    this._multiTenancy.setProjetIconTitle();
    this._base._loggingService.initializeGoogleAnalytics();
    // Comes after `firstView`, whose result it overwrites with "own server"; the other way round
    // the form would show during the redirect.
    this.signInByOwnServerAlone();
  }

  /**
   * In a browser, tells whether the session's organisation differs from the one that the site's
   * address stands for. Both are compared as plain addresses.
   */
  private isChosenHere(): boolean {
    const { _commonService } = this._base;
    const inShell = _commonService.isMobile() || _commonService.isElectron();
    if (inShell || _commonService.isMSTeams) return false;
    return plainAddress(this.session(enAppSession.domainUrl)) !== siteOwner();
  }

  private firstView(): LoginView {
    const { isForPupils, signuptemplate, signUp } = this.state;
    // Nothing stored and a stored "0" both mean that no language is chosen; `Languages` stores "0"
    // when a pupil goes back to that question.
    const chosen = this.session(enAppSession.pendrelLanguage) || '0';
    if (isForPupils && chosen === '0') return 'language';
    // This programme's people mostly come to register.
    return signuptemplate === '35Tolvek' && signUp !== 'no' ? 'sign-up' : 'password';
  }

  /** What the learner left on this device. */
  loadsavedDataAndConfiguration(): void {
    const { model } = this.state;
    model.email = this.session(enAppSession.username);
    model.password = this.session(enAppSession.PassWord);
    // Only a stored "true" keeps the box ticked. With nothing stored it is cleared, although the
    // form itself begins with it ticked.
    model.remember = this.session(enAppSession.remember) === 'true';
  }

  /** Consumers sign in at their own portal. */
  private leaveForPortal(): void {
    this.state.view = 'wait';
    // On a portal page already, so the screen just stays at "wait" without another navigation.
    if (location.pathname.includes('b2c')) return;
    const signedIn = this._base._appSessionObject.isSignedIn();
    this._base._navigation.navigate([signedIn ? 'b2c/index' : 'b2chome']);
  }

  private signInByOwnServerAlone(): void {
    const { state } = this;
    // Both are required: the organisation's address is on the build's list, and its SAML switch is
    // on.
    const alone = environment.samlOnlyPortals.includes(this.session(enAppSession.domainUrl));
    if (!alone || !state.isSAMLSSOEnabled) return;
    state.view = 'own server';
    void this.identity.redirectToSAMLServer();
  }

  private readCoupon(): void {
    const { queryParamMap } = this.route.snapshot;
    // The router's address goes first, then the query the app was started with. `??` passes over a
    // missing parameter only, so an empty one in the router's address ends the search and counts
    // as no coupon.
    const coupon = queryParamMap.get('couponcode') ?? startQuery('couponcode') ?? '';
    const { model, modelRegister } = this.state;
    // Both forms get the text as it came before decryption is tried, so a failure there has
    // nothing to undo. An absent code empties both fields.
    model.coupancode = modelRegister.coupancode = coupon;
    if (!coupon) return;
    try {
      const plain = this._base._encryptedStorage.decrypt(coupon);
      model.coupancode = modelRegister.coupancode = plain;
      this.state.isCoupanCode = true;
    } catch {
      // A code that was not enciphered stays as it came.
    }
  }
}
