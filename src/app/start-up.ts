/*
 * Starts the app in one of two ways. A browser begins at once to load its organisation and to set
 * up its listeners; a phone may first show a video and slides, whose ends are reported through
 * finishVideo() and finish(), and then does the same. Loading goes from loadDomainSetting()
 * through manageMultitenancy() to proceedWith(), which marks the organisation as loaded in
 * AppState and then begins session, language, push messages and analytics. The same path runs
 * again whenever 'signOut' is published, so nothing on it may count on running once.
 */
import { inject, Injectable, Injector } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  EncryptedStorage,
  LoggingService,
  ModalService,
  MultiLingualService,
  MultiTenancy,
  NavigationService,
  Switches,
} from '@/appservices';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import { takeTab } from '@/core/session/tab-owner';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { hide } from '@/core/common/main-ui';
import { inAdminArea, leadsTo } from '@/core/navigation/page-address';
import { decoded } from '@/core/navigation/web-address';
import * as StoredKeys from '@/core/session/stored-keys';
import { readWord } from '@/wire/answers';
import { pathHas, isLoopback } from './address';
import { AppState } from './app-state';
import { PageVisits } from './page-visits';
import { PartnerCheck } from './partner-check';
import type { PhoneChecks } from './phone-checks';
import { SessionRestore } from './session-restore';
import { TimeoutWatch } from './timeout/timeout-watch';
import { Updates } from './updates';
import { VersionCheck } from './version-check';

/** Pages that load the organisation themselves: most of them end the session that there was first. */
const loadingThemselves = [
  'home',
  'sso',
  'launchscorm',
  'launchmedia',
  'b2cadminsso',
  'redirect',
  'jwtauthenticate',
  'deeplinkurl',
];

/** From the loaded page to a learner who can begin: organisation, language, session. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _events = inject(Events);
  private readonly _loggingService = inject(LoggingService);
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _navigation = inject(NavigationService);
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly modal = inject(ModalService);
  private readonly partners = inject(PartnerCheck);
  private readonly session = inject(SessionRestore);
  private readonly state = inject(AppState);
  private readonly switches = inject(Switches);
  private readonly timeouts = inject(TimeoutWatch);
  private readonly translate = inject(TranslateService);
  private readonly versions = inject(VersionCheck);
  private readonly visits = inject(PageVisits);
  private readonly updates = inject(Updates);

  /** Where the visit began: the guards change the address soon. */
  private readonly entrance = location.href;

  /**
   * Returns before the work is done: what it starts isn't awaited. appInitSetup() still runs up to
   * its own first await in the same turn, so its subscriptions are in place before
   * loadDomainSetting() continues from any wait.
   */
  start(): void {
    if (this._commonService.isMobile()) {
      void import('@/core/navigation/way-back').then(({ WayBack }) => this.injector.get(WayBack));
      void this.device.webView.hideSplashScreen();
      // With the animated splash screen, nothing further happens here until finishVideo() is
      // called; without it the phone goes straight to finish().
      if (environment.showAnimatedsplashscreen) {
        Helpers.setLoading(false);
        this.state.showAnimatedsplashscreen.set(true);
      } else {
        void this.finish();
      }
      return;
    }
    void this.updates.checkForUpdates();
    void this.loadDomainSetting();
    void this.appInitSetup();
    if (!pathHas('login', 'passwordmanagement', 'changepassword')) {
      this._commonService.showMainUI(false);
    }
  }

  /** The splash video has ended. The slides follow it on the very first start. */
  async finishVideo(): Promise<void> {
    this.state.showAnimatedsplashscreen.set(false);
    // A missing DomainObject is taken for the first start. If slides are then shown, finish()
    // isn't called here: whoever ends the slides has to call it, or the organisation never loads.
    const isFirstStart = !(await this._appSessionObject.get(enAppSession.DomainObject));
    if (environment.showAppflowscreen && isFirstStart) this.state.showAppflowscreen.set(true);
    else await this.finish();
  }

  /** Nothing more to show before the phone's start proper. */
  async finish(): Promise<void> {
    this.state.showAppflowscreen.set(false);
    Helpers.setLoading(true);
    // The device has to be ready before init() and the loading below, which asks the network
    // plugin for its connection type.
    await this.device.ready();
    this._commonService.init();
    void this.loadDomainSetting();
    void this.appInitSetup();
    void this.device.webView.ignoreTextZoom();
  }

  /** Once for the life of the page. */
  private async appInitSetup(): Promise<void> {
    // A second run would double every subscription and the listeners of the timeout watch, and
    // each event would then be handled twice.
    this.subscribeEvent();
    this.timeouts.watchForTimedout();
    void this._multiLingual.initLanguage();
    if (this._commonService.isMobile())
      void this.phoneChecks().then((phone) => phone.explainPermissions());
    else if (!this._commonService.isElectron()) this.visits.addSEODataToheader();

    // proceedWith() waits for the same signal, so feedback isn't asked for while the app is still
    // being initialised.
    await this._commonService.isAppInitialized();
    this.state.asksForFeedback.set(true);
  }

  /** Browsers never fetch this. */
  private async phoneChecks(): Promise<PhoneChecks> {
    // The import at the top of the file is for the type alone and loads nothing. Importing the
    // class there as a value would put it into what browsers load too.
    const { PhoneChecks } = await import('./phone-checks');
    return this.injector.get(PhoneChecks);
  }

  private subscribeEvent(): void {
    const { _events } = this;
    _events.subscribe('changeLanguage', () => this.state.isLangLoaded.set(true));
    _events.subscribe('signOut', () => void this.loadDomainSetting());
    _events.subscribe('switchProtocol', (protocol) => this.switchProtocol(protocol));
    _events.subscribe('checkForThirdParty', (name) => void this.partners.checkForThirdParty(name));
    _events.subscribe('mobileappstatuscheck', () => {
      void this.versions.checkForUpdate();
      void this.session.initializeUserSessionOnAutoLogin();
    });
    _events.subscribe('logoutDevice', () => this.session.redirectToLogin());
    // A regained connection matters only while the offline message is up. refresh() then asks for
    // the connection again, takes the message away and goes to /logout; a learner in the middle of
    // work isn't disturbed.
    this.device.network.regained.subscribe(() => {
      if (this.state.isShowOfflineMessage()) void this.refresh();
    });
  }

  /** Follows an organisation that wants its pages over https. */
  private switchProtocol(protocol: string): void {
    const stays = this._commonService.isMobile() || this._commonService.isElectron();
    // Only a browser page on http, away from the loopback host, moves, and only for an
    // organisation that asks for https. Once there, the protocol test stops a second move, so this
    // can't loop.
    if (stays || isLoopback() || location.protocol !== 'http:' || protocol !== 'https:') return;
    localStorage.setItem(StoredKeys.version, environment.version);
    // localStorage holds text only, so a null once written comes back as the word 'null' and has
    // to be ruled out. Decoding before encoding keeps a stored 'A%20B' from becoming 'A%2520B'.
    const partner = decoded(localStorage.getItem(StoredKeys.partner) ?? '');
    location.assign(
      partner && partner !== 'null'
        ? `https://${location.host}/b2cthirdpartylogin/${encodeURIComponent(partner)}`
        : location.href.replace('http:', 'https:'),
    );
  }

  /** Finds out whose pages these are and loads that organisation. */
  async loadDomainSetting(): Promise<void> {
    if (leadsTo(loadingThemselves)) return;
    // Somebody signed in stays with the organisation of the session, whatever the address says.
    // domainName is set first because VersionCheck prefers it when it loads the organisation anew.
    if (this._appSessionObject.isSignedIn()) {
      const domainUrl = this._appSessionObject.text(enAppSession.domainUrl);
      this._multiTenancy.domainName = domainUrl;
      await this.manageMultitenancy(domainUrl);
      return;
    }
    const isPhone = this._commonService.isMobile();
    // Only a phone without a domainId stops here for want of a network. One that knows its
    // organisation goes on to load it even when offline.
    if (isPhone && !this._appSessionObject.domainId && (await this.isOffline())) {
      await this.refresh();
      return;
    }
    // A browser ignores singleDomain: the fixed address is for phones alone.
    const isSingle = isPhone && environment.singleDomain;
    await this.manageMultitenancy(isSingle ? environment.appDomainbaseURL : '');
  }

  private async manageMultitenancy(address: string): Promise<void> {
    // When loading fails or yields nothing, the method ends early: the offline message stays as it
    // was, isDomainLoaded isn't set and no version check follows.
    Helpers.setLoading(true);
    // Whoever loads the organisation tells when that fails.
    if (!(await this._multiTenancy.initMultiTenancy(address, true).catch(() => null))) return;
    this.state.isShowOfflineMessage.set(false);
    await this.proceedWith();
    await this.versions.checkForUpdate();
  }

  /** The organisation is known. */
  private async proceedWith(): Promise<void> {
    await this._commonService.isAppInitialized();
    const isUserArea = !inAdminArea();
    if (this._multiTenancy.isCompleteVersion === 'no' && isUserArea) hide('app-aside-nav');
    this.state.isDomainLoaded.set(true);
    if (
      !this._commonService.isMobile() &&
      readWord(this.switches.value('rbtAppRedirectVersion')) === 'v8' &&
      !isLoopback() &&
      !environment.currentVersionHosts.includes(location.hostname)
    ) {
      // Reached only in a browser whose organisation has the switch at 'v8' and whose host is
      // neither loopback nor listed in currentVersionHosts. The return keeps session, push
      // messages and analytics from starting on a page that is being left.
      location.assign('/Login.aspx');
      return;
    }
    if (this._commonService.isMobile()) {
      void this.phoneChecks().then((phone) => {
        void phone.check();
        // What push messages order finds who carries it out by now.
        this._loggingService.initOneSignal();
      });
    } else {
      void this.checkWebSession();
      this._loggingService.initOneSignal();
    }
    // appInitSetup() has asked for the language already, possibly before the organisation was
    // known; now it is.
    void this._multiLingual.initLanguage();
    this._loggingService.initializeGoogleAnalytics();
  }

  private async checkWebSession(): Promise<void> {
    // The page that ends a session doesn't begin it.
    if (leadsTo(['logout'])) return;
    // Read once, so that the tab's owner and the choice below rest on the same answer.
    const isSignedIn = this._appSessionObject.isSignedIn();
    if (takeTab(isSignedIn ? this._appSessionObject.owner : '')) void this.tellWhoIsSignedIn();
    if (isSignedIn) await this.session.initializeUserSessionOnAutoLogin();
    // Somebody who comes to the bare address comes through no partner.
    else if ([location.origin, `${location.origin}/`].includes(this.entrance)) {
      this._encryptedStorage.set(enAppSession.thirdPartyName, '');
    }
  }

  private async tellWhoIsSignedIn(): Promise<void> {
    const name = this._appSessionObject.text(enAppSession.full_name);
    // The texts may still be on their way.
    const text = this.translate.get('SIGNEDINELSEWHERE', { name });
    this.modal.success((await firstValueFrom(text)) as string);
  }

  /** A phone that has never met its organisation can't begin without a connection. */
  async refresh(): Promise<void> {
    // Asks the network anew instead of relying on the caller, because two callers come with
    // opposite news: one has just found no connection, the other has just regained it.
    const isOffline = await this.isOffline();
    this.state.isShowOfflineMessage.set(isOffline);
    if (isOffline) this._commonService.showMainUI(true);
    else this._navigation.navigate(['/logout']);
  }

  private async isOffline(): Promise<boolean> {
    // Whatever isn't exactly 'none' counts as a connection, an unknown type included.
    return (await this.device.network.connectionType()) === 'none';
  }
}
