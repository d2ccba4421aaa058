import { inject, Injectable, Injector, signal } from '@angular/core';
import { Meta } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { _, TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, filter, map, type Observable, startWith } from 'rxjs';
import { environment } from '@/environments/environment';
import { textToBase64 } from '@/wire/base64';
import { rowsOf } from '@/wire/answers';
import { cipherKey } from '@/wire/client-server-cipher';
import * as StoredKeys from '../session/stored-keys';
import { answerOf } from '../server/answer-of';
import { ApiService, isRefusal } from '../server/api-service';
import { AppSessionObject, enAppSession, indexSwitches } from '../session/app-session';
import { CommonService } from '../common/common-service';
import { show } from '../common/main-ui';
import { domainAddress, forgetLinkedAddress, plainAddress } from './address';
import { addEarlySheet, addLastSheet, changeSheets, shownLogos, unpacksDomainFiles } from './look';
import type { CouponDetailsRow, LanguageRow, SwitchOptionsRow } from './replies';
import { hideStartFailure, showStartFailure, type StartFailure } from './start-failure';
import {
  domainFacts,
  languageCode,
  switchGroups,
  type SwitchValue,
  usableLanguages,
} from './domain-facts';
import { EncryptedStorage, isStoreFull } from '../session/encrypted-storage';
import { Events } from '../events';
import { Helpers } from '../helpers';
import { MultiLingualService } from '../language/multilingual-service';
import { inAdminArea, onEntryPage, startQuery } from '../navigation/page-address';
import { reactive } from '../reactive';
import { Switches } from './switches';
import * as ApiConstant from '../server/tables/start-api';

/** The organisation ("domain") that this client serves: finds it, loads it, wears its look. */
@Injectable({ providedIn: 'root' })
export class MultiTenancy {
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  private readonly injector = inject(Injector);
  private readonly meta = inject(Meta);
  private readonly route = inject(ActivatedRoute);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly switches = inject(Switches);

  /** The domain's address without scheme and "www.". */
  domainName = '';
  domainID?: string;
  /** "b2b", "b2c" or "coaching": the prefix of the learner's routes. Empty until known. */
  currentDomainModel = '';
  /** The consumer page template, such as "template1". */
  currentDomainTemplate: string | undefined = undefined;
  /** "no": the app offers `activeModuleName` alone. */
  isCompleteVersion = 'yes';
  activeModuleName: string | undefined = undefined;
  /** "Single Topic Single Object" or "Single Topic Multiple Object". */
  topicStructure: string | undefined = undefined;
  /** "without login" lets visitors reach the catalogue. */
  loginJourny = '';
  /** "LXP" selects the learning-experience home pages. */
  rbtInterface = '';
  /** Route of the landing page; "na" and "" mean none. */
  txtLandingPageDefaultURL = 'na';
  /** Set it back to false before branding the page for another domain. */
  isDomainCssLoaded = false;
  couponcode?: string;

  /** Nobody sees a page of an organisation for its office alone before the server has let them in. */
  readonly awaitsAccess = signal(false);
  private isLetIn = false;
  private retriesLeft = 2;
  private readonly firstStarts = new Map<string, Promise<string>>();

  constructor() {
    reactive(
      this,
      'currentDomainModel',
      'currentDomainTemplate',
      'isCompleteVersion',
      'activeModuleName',
      'topicStructure',
      'loginJourny',
      'rbtInterface',
      'txtLandingPageDefaultURL',
    );
  }

  /** The one module that the app offers; empty for all that the learner has, also when none is named. */
  get onlyModule(): string {
    return (this.isCompleteVersion === 'no' && this.activeModuleName) || '';
  }

  /** The learner's home, in their area. */
  get homePage(): string {
    return this.rbtInterface === 'LXP' && this.currentDomainModel !== 'b2c' ? 'home' : 'index';
  }

  /** Makes the domain ready and gives its id. The second argument has no effect. */
  initMultiTenancy(address?: string, flag?: boolean): Promise<string>;
  async initMultiTenancy(address = ''): Promise<string> {
    this.watchCoupon();
    Helpers.setLoading(false);
    if (this.session.hasDomain()) {
      await this.getDomainDetails();
      this.showTitle();
      this.completeLanguages();
      this.addEarlySheet();
      this.renderdomainTheme(this.domainID!);
    } else {
      await this.startFirst(address);
      this.renderdomainTheme(this.domainID!);
      this.addEarlySheet();
      this.setProjetIconTitle();
      void this.offerFingerprint();
    }
    this.loadLogoManagement();
    await this.common.switchEnvoirement();
    return this.validateClientAccessOverInternet();
  }

  // Loading the domain

  /** Callers that ask at the same time share one load. */
  private startFirst(address: string): Promise<string> {
    const running = this.firstStarts.get(address);
    if (running) return running;
    const start = this.loadDomain(address)
      .catch((error: unknown) => {
        const reason = reasonOf(error);
        this.reportFailure(reason);
        throw new Error(reason);
      })
      .finally(() => this.firstStarts.delete(address));
    this.firstStarts.set(address, start);
    return start;
  }

  private reportFailure(reason: StartFailure): void {
    // What the server sent stays out of the console: it can hold the domain's credentials.
    console.error(`${reason}: ${this.domainName}`);
    showStartFailure(reason, this.injector.get(TranslateService));
  }

  async loadDomain(address: string): Promise<string> {
    const { Domaindata, domainID, domainName } = await this.getInitialDomainDetails(address);
    hideStartFailure();
    return this.setDomainData(Domaindata, domainID, domainName);
  }

  /** Asks the server for the domain's switches, again after a failure as long as retries are left. */
  async getInitialDomainDetails(
    address: string,
  ): Promise<{ Domaindata: SwitchOptionsRow[]; domainID: string; domainName: string }> {
    const domainName = domainAddress(address, {
      hasOwnAddress: !this.common.isMobile() && !this.common.isElectron() && !this.common.isMSTeams,
      origin: location.origin,
      query: location.search,
    });
    this.domainName = domainName;
    Helpers.setLoading(true);
    await this.getSSLFingerprint();
    const reply = await this.askForSwitches(domainName).catch((failure: unknown) => {
      if (isRefusal(failure)) throw failure;
      return null;
    });
    if (reply === null) {
      if (this.retriesLeft === 0) throw new Error('The server does not answer.');
      this.retriesLeft--;
      return this.getInitialDomainDetails(domainName);
    }
    const Domaindata = this.readSwitches(reply);
    if (!Domaindata[0]) {
      forgetLinkedAddress();
      throw new UnknownDomain();
    }
    this.domainID = String(Domaindata[0].DomainID);
    return { Domaindata, domainID: this.domainID, domainName };
  }

  private askForSwitches(domainName: string): Promise<string> {
    const query = `DomainURL=${textToBase64(domainName)}`;
    const path = `${ApiConstant.multitenancy.switchOptions}?${query}`;
    return answerOf(this.api.getAsBuild<string>(path));
  }

  private readSwitches(reply: string): SwitchOptionsRow[] {
    return this.readReply<SwitchOptionsRow>(reply, environment.switchOptionsKey);
  }

  /** Does the domain sign with another key by now than the one that is stored? */
  async hasNewKey(): Promise<boolean> {
    const address = this.session.text(enAppSession.domainUrl);
    if (!address) return false;
    const [row] = this.readSwitches(await this.askForSwitches(plainAddress(address)));
    const isStillThis = address === this.session.text(enAppSession.domainUrl);
    if (!row || !isStillThis) return false;
    const switches = indexSwitches(JSON.stringify(switchGroups(row)));
    return (
      [
        ['txtappkey', enAppSession.apiSecretKey],
        ['txtappid', enAppSession.apiId],
      ] as const
    ).some(
      ([key, stored]) => (switches.get(key)?.[0].SwitchValue ?? '') !== this.session.text(stored),
    );
  }

  /** Stores the domain, the switches last: whoever sees them sees a complete domain. */
  async setDomainData(
    [row]: SwitchOptionsRow[],
    domainID: string,
    domainName: string,
  ): Promise<string> {
    if (!row) throw new UnknownDomain();
    const groups = JSON.stringify(switchGroups(row));
    const switches = indexSwitches(groups);
    // Not by `Switches`: they are stored last.
    const value: SwitchValue = (key) => switches.get(key.toLowerCase())?.[0].SwitchValue ?? '';
    const protocol = value('rbtRequestMode') === 'HTTP' ? 'http:' : 'https:';

    this.storage.set(enAppSession.DomainChangeDate, row.LastUpdatedDateTime);
    this.storage.set(enAppSession.domainID, domainID);
    this.storage.set(enAppSession.apiSecretKey, value('txtAPPKEY'));
    this.storage.set(enAppSession.apiId, value('txtAPPID'));
    this.storage.set(enAppSession.domainProtoCol, `${protocol}//`);
    this.storage.set(enAppSession.domainUrl, `${protocol}//${domainName}`);
    this.storage.set(enAppSession.DomainObject, groups);
    this.takeFacts(value);
    this.common.announceDomain();
    this.events.publish('switchProtocol', protocol);

    await this.common.switchEnvoirement();
    this.events.publish('switchDomainModel', this.currentDomainModel);
    if (onEntryPage()) this.renderdomainTheme(domainID);
    else void this.loadLanguages(domainID, value('ddlSelectDefaultLanguage'));
    return domainID;
  }

  /** Derives the domain's facts from the stored switches and gives the business model. */
  async getDomainDetails(): Promise<string> {
    const domainID = this.session.domainId;
    this.domainID = domainID;
    this.takeFacts((key) => this.switches.value(key));
    this.txtLandingPageDefaultURL ||= 'na';
    this.events.publish('switchDomainModel', this.currentDomainModel);
    setTimeout(() => this.events.publish('domainLoaded', domainID), 100);
    return this.currentDomainModel;
  }

  private takeFacts(value: SwitchValue): void {
    this.awaitsAccess.set(!this.isLetIn && this.isOfficeOnly(value));
    Object.assign(this, domainFacts(value));
    this.common.isCompleteVersion = this.isCompleteVersion;
  }

  /** A phone keeps the fingerprint of the server's certificate, to know the server by it. */
  async getSSLFingerprint(): Promise<true> {
    if (!this.common.isMobile()) return true;
    const digits = await answerOf(this.api.sslCertificate()).catch(() => {
      throw false;
    });
    this.storage.set(enAppSession.SSLFingerprint, digits.match(/..?/g)?.join(' '));
    return true;
  }

  getGetLanguageMaster(domainID: string): Observable<LanguageRow[]> {
    return this.api.get(ApiConstant.multitenancy.languageMaster, { DomainID: domainID });
  }

  /** They may not have come when the domain was loaded. */
  private completeLanguages(): void {
    if (onEntryPage() || this.session.text(enAppSession.languageMaster)) return;
    const own = this.switches.value('ddlSelectDefaultLanguage');
    void this.common.switchEnvoirement().then(() => this.loadLanguages(this.domainID!, own));
  }

  private async loadLanguages(domainID: string, ownLanguage: string): Promise<void> {
    const languages = await answerOf(this.getGetLanguageMaster(domainID))
      .then((answer) => usableLanguages(rowsOf(answer)))
      .catch(() => null);
    if (!languages) return;
    this.storage.set(enAppSession.languageMaster, JSON.stringify(languages));
    this.events.publish('languagesLoaded');
    if (this.session.text(enAppSession.defaultLanguage)) return;
    // The first page, until now in English, changes with it.
    const code = languageCode(languages, ownLanguage);
    this.injector.get(MultiLingualService).suggestLanguage(code);
  }

  /** Has somebody chosen another language here than the organisation's own? */
  hasChosenLanguage(): boolean {
    const chosen = this.session.text(enAppSession.defaultLanguage).toLowerCase();
    const stored = this.session.text(enAppSession.languageMaster) || '[]';
    const own = this.switches.value('ddlSelectDefaultLanguage');
    const code = languageCode(JSON.parse(stored) as LanguageRow[], own);
    return chosen !== '' && chosen !== code.toLowerCase();
  }

  private async offerFingerprint(): Promise<void> {
    if (!this.common.isMobile()) return;
    const available = await this.common.isfingerprintAvailable().catch(() => false);
    const offers = available && this.switches.isOn('rbtIsAutoLoginbyfingerprint');
    this.storage.set(enAppSession.IsAutoLoginbyfingerprintAvailable, offers);
    this.storage.set(enAppSession.IsAutoLoginbyfingerprintAllow, offers);
  }

  /** The rows of an enciphered reply. */
  private readReply<Row>(reply: string, key: string): Row[] {
    const text = this.storage.clientServerDecrypt(reply, cipherKey(key));
    const rows = JSON.parse(text || '[]') as unknown;
    return Array.isArray(rows) ? (rows as Row[]) : [];
  }

  // A partner's coupon in the address

  private watchesCoupon = false;
  /** What the server says of the coupon with which somebody came in this visit; empty for none. */
  couponDetails: Promise<CouponDetailsRow | undefined> = Promise.resolve(undefined);

  private watchCoupon(): void {
    if (this.watchesCoupon) return;
    this.watchesCoupon = true;
    this.route.queryParamMap
      .pipe(
        map((params) => params.get('couponcode')),
        startWith(startQuery('couponcode')),
        filter((coupon) => coupon !== null),
        distinctUntilChanged(),
      )
      .subscribe((coupon) => {
        if (coupon) this.couponDetails = this.useCoupon(coupon);
        else if (coupon === '') this.forgetCoupon();
      });
  }

  private async useCoupon(enciphered: string): Promise<CouponDetailsRow | undefined> {
    try {
      const coupon = this.storage.decrypt(enciphered);
      this.couponcode = coupon;
      const domainID = await this.common.isAppInitialized();
      const reply = await answerOf(this.getCouponDetails(domainID, coupon));
      const [details] = this.readReply<CouponDetailsRow>(reply, environment.couponKey);
      if (!details) throw new Error('The server knows no such coupon.');
      this.takeCoupon(details);
      return details;
    } catch {
      console.error('The coupon of this address could not be used.');
      return undefined;
    }
  }

  private takeCoupon(details: CouponDetailsRow): void {
    this.storage.set(enAppSession.couponCode, details.couponCode);
    if (details.couponBranding) {
      this.common.brProjectLogoForCoupon = details.couponBranding.logo;
      this.storage.set(enAppSession.ProjectLogoForCoupon, details.couponBranding.logo);
    }
    for (const { objectType, objectDataValue } of details.couponObjects ?? []) {
      if (objectType === 'USERMASTER') this.storage.set(enAppSession.arn, objectDataValue);
    }
    this.storage.set(enAppSession.thirdPartyName, details.couponCode);
    this.storage.set(enAppSession.isEmployeeCode, details.isEmployeeCode);
  }

  private forgetCoupon(): void {
    this.couponDetails = Promise.resolve(undefined);
    this.common.brProjectLogoForCoupon = '';
    for (const key of [
      enAppSession.thirdPartyName,
      enAppSession.isEmployeeCode,
      enAppSession.arn,
      enAppSession.tpLogoUrl,
      enAppSession.couponCode,
    ]) {
      this.storage.set(key, '');
    }
  }

  getCouponDetails(domainID: string, coupon: string): Observable<string> {
    return this.api.get(ApiConstant.multitenancy.GetCouponCode, {
      DomainID: domainID,
      CouponCode: coupon,
    });
  }

  // The domain's look

  /** Where the style sheets lie: beside the app, or in a folder of the phone. */
  private sheetFolder(): string | undefined {
    const unpacked = this.common.isMobile() && unpacksDomainFiles();
    return unpacked ? (this.storage.read(StoredKeys.styleFolder) ?? '') : undefined;
  }

  private addEarlySheet(): void {
    addEarlySheet(this.domainID!, this.sheetFolder());
  }

  renderdomainTheme(domainID: string): void {
    if (this.isDomainCssLoaded) return;
    if (domainID) {
      this.isDomainCssLoaded = true;
      changeSheets(domainID, this.sheetFolder());
    }
    addLastSheet(domainID);
  }

  setDomainconfiguration(domainID: string): void {
    this.renderdomainTheme(domainID);
  }

  /** Without a network known logos stay; after a start like that, pages show the phone's copies. */
  loadLogoManagement(): void {
    if (!this.common.isOnLine() && this.common.brProjectLogo) return;
    this.logoManagement(this.switches.value('brProjectLogo'), this.switches.value('brTopLeftLogo'));
  }

  logoManagement(mainLogo: string, topLeftLogo: string): void {
    this.common.brTopLeftLogo = this.common.addressOnSite(topLeftLogo);
    const partner = this.session.text(enAppSession.thirdPartyName)
      ? this.session.text(enAppSession.tpLogoUrl)
      : null;
    const choice = this.switches.value('rbtShowProjectLogo');
    Object.assign(this.common, shownLogos(this.common.addressOnSite(mainLogo), partner, choice));
  }

  setProjetIconTitle(): void {
    this.showTitle();
    const icon = this.switches.value('brProjectIcon');
    if (icon && !this.common.isMobile()) Helpers.loadFavIcon('', icon);
    show('.logo_new');
    void this.getMetaTagsBind();
  }

  private showTitle(): void {
    Helpers.setDomainTitle(this.switches.value('txtProjectTitle'));
  }

  /** The same for a page that a partner brands. */
  setProjetIconTitleForTP(): void {
    show('.logo_new_tp');
    void this.getMetaTagsBind();
  }

  /** In place of what stood there: pages call for their look again and again. */
  async getMetaTagsBind(): Promise<true> {
    const { switches } = this;
    this.meta.updateTag({ name: 'keywords', content: switches.value('tfMetaKeywords') });
    this.meta.updateTag({ name: 'description', content: switches.value('tfMetaDescription') });
    return true;
  }

  // Who may come in from which network

  /** Resolves with the domain's id; a refusal covers the page and leaves the start unfinished. */
  async validateClientAccessOverInternet(): Promise<string> {
    const isOfficeOnly = this.isOfficeOnly((key) => this.switches.value(key));
    return isOfficeOnly ? this.validateClientAccess_FromServer() : this.domainID!;
  }

  private isOfficeOnly(value: SwitchValue): boolean {
    const area = inAdminArea() ? 'Admin' : 'User';
    return !this.common.isMobile() && value(`rbtAllow${area}AccessOverInternet`) === 'No';
  }

  async validateClientAccess_FromServer(): Promise<string> {
    if (await this.serverLetsIn()) {
      this.isLetIn = true;
      this.awaitsAccess.set(false);
      return this.domainID!;
    }
    const page = globalThis as { AccessNotAllowed?: (message: string) => void };
    page.AccessNotAllowed?.('');
    return new Promise<never>(() => undefined);
  }

  async isAdminButtonVisible(): Promise<boolean> {
    const restricted = this.switches.value('rbtAllowAdminAccessOverInternet') === 'No';
    return !restricted || this.serverLetsIn();
  }

  private async serverLetsIn(): Promise<boolean> {
    const reply = await answerOf(
      this.api.get(ApiConstant.multitenancy.ValidateClientAccess, {
        DomainID: this.session.domainId,
      }),
    ).catch(() => null);
    // A lost answer keeps out whoever isn't in yet.
    return reply === true || reply === 1 || (this.isLetIn && reply !== false && reply !== 0);
  }
}

/** The server has no domain for the address. */
class UnknownDomain extends Error {}

function reasonOf(error: unknown): StartFailure {
  if (error instanceof UnknownDomain) return 'DOMAIN_UNKNOWN';
  if (isStoreFull(error)) return _('STORE_FULL');
  // The build's own signature is good, so only its time can be wrong.
  return isRefusal(error) ? _('CLOCK_WRONG') : 'DOMAIN_NOT_LOADED';
}
