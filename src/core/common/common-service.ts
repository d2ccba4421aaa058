import { inject, Injectable, Injector, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Meta } from '@angular/platform-browser';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, fromEvent, merge, Subject, type Observable } from 'rxjs';
import { type ConnectionType, Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { ModalService } from '@/ui/modal-service';
import { Layers } from '@/ui/layers';
import { readDenial } from '@/wire/answers';
import { base64ToText, textToBase64 } from '@/wire/base64';
import { guid, randomFraction } from '@/wire/random';
import { utcDateTime } from '@/wire/times';
import * as StoredKeys from '../session/stored-keys';
import { ApiService } from '../server/api-service';
import { withQuery } from '../server/query';
import { AppSessionObject, enAppSession } from '../session/app-session';
import {
  atHostOf,
  cleanUrl,
  downloadUrl,
  fileName,
  processedUrl,
  queryValue,
  thumbnailUrl,
} from './addresses';
import { listToTree, type Tree } from './lists';
import { coverWithLoader, hideFrameLoader, revealScreen, scrollToElement } from './main-ui';
import { isActiveEntry } from './menu';
import { ratingPrompt } from './rating-prompt';
import type {
  AdminModuleEntry,
  BrowserRecord,
  DeviceValidityReply,
  PartnerRecord,
  RightsRow,
  SearchHistoryRow,
  UserModuleEntry,
  VersionReply,
} from './replies';
import { pageRights, type PageRights } from './rights';
import { teamsTab } from './teams';
import { fileSize, maskedNumber, mimeType, priceMarkup } from './texts';
import { base64url, signJwt } from './tokens';
import { Switches } from '../domain/switches';
import type { SwitchKey } from '../domain/tables/switch-keys';
import { EncryptedStorage } from '../session/encrypted-storage';
import { Events } from '../events';
import { reactive } from '../reactive';
import * as ApiConstant from '../server/tables/start-api';
import { nameTab } from '../tab-title';

export type { PageRights } from './rights';

/** The domain's texts for search engines, by page address. */
export type SeoData = Record<string, { title: string; keywords: string; description: string }>;

/** How a training's feedback form is split. */
export interface FeedbackSplit {
  isTrainnerviseSplit: boolean;
  isVanueviseSplit: boolean;
  trainerNameList: { trainerID: number | string; trainerName: string }[];
  venueNameList: { venueID: number | string; venueName: string }[];
}

/** Where the app runs, when it may start work, and what screens of every area share. */
@Injectable({ providedIn: 'root' })
export class CommonService {
  private readonly api = inject(ApiService);
  private readonly device = inject(Device);
  private readonly layers = inject(Layers);
  private readonly events = inject(Events);
  private readonly injector = inject(Injector);
  private readonly meta = inject(Meta);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly switches = inject(Switches);

  browser?: BrowserRecord;
  devicePlatform: 'iOS' | 'Android' | 'Web Browser' = 'Web Browser';
  isApprunning = true;
  /** Undefined until Microsoft Teams has answered whether the app is one of its tabs. */
  isMSTeams: boolean | undefined = undefined;
  MSTeamspage = '/index';
  MSTeamsSubpage = '';
  MSTeamsLoginHint = '';
  MSTeamsclientType = 'web';
  /** Is the machine connected, as far as it knows? */
  isOnline = isConnected(this.device.network.typeAtStart);
  /** A downloaded course covers the app. It needs no network, so nobody is told of one. */
  isPlayingDownload = false;
  previousStatus: 'online' | 'offline' = 'online';
  /** The device folder, ending in "/", under which downloaded files lie. */
  offlinestoragepath = this.device.isAndroid
    ? this.device.files.dataDirectory
    : this.device.files.documentsDirectory;
  version = environment.version;
  packageName = environment.webBundleLabel;
  /** "OnlyAdmin" for a phone build meant for administrators alone; unset on the web. */
  userType?: string;
  DataDownloadOnMobile = true;
  TemplateDownloadOnMobile = true;
  /** While true, `showMainUI(true)` keeps the loader for the screen that opens next. */
  isContinueLoading = false;
  /** The domain's web address with its scheme, and that scheme with "//". */
  domainUrl = '';
  domainProtoCol = '';
  isCompleteVersion = 'yes';

  brProjectLogo = '';
  brProjectLogoForTp = '';
  brTopLeftLogo = '';
  brProjectLogoForCoupon = '';

  isMenuHide = false;
  isSignupPoupDisplay = false;
  isLoginSuccess = false;
  isFeedbackShown = false;
  generatedCaptch = '';
  captchaInput = '';
  /** The domain refuses access from the phone app, and what it says about it (markup). */
  domainStatus = false;
  domainStatus_txt = '';
  ipAddress?: string;
  SEODataJSON?: SeoData;
  activeAdminMenuUrl = '';
  defaultPageRole: PageRights = {
    menuStructureID: 0,
    allowEdit: false,
    allowView: false,
    allowDelete: false,
  };
  /** Letters of any script, too: whether an address exists, only a mail to it can tell. */
  readonly patternEmail =
    '^[^\\s@<>(),;:"[\\]\\\\]+@([^\\s\\0-,./:-@[-`{-\\x7f]+\\.)+[^\\s\\0-,./:-@[-`{-\\x7f]{2,}$';
  /** Letters of any script, with the marks that names hold. */
  readonly inputPattern = "^[\\p{L}\\p{M}][\\p{L}\\p{M} .'’\\-]*$";

  /** Texts that any part of the app announces, such as "Internet Off" and "reset language". */
  readonly eventAnnouced$ = new Subject<string>();

  constructor() {
    reactive(
      this,
      'isMSTeams',
      'MSTeamspage',
      'MSTeamsclientType',
      'isOnline',
      'DataDownloadOnMobile',
      'offlinestoragepath',
      'version',
      'domainUrl',
      'domainProtoCol',
      'isCompleteVersion',
      'brProjectLogo',
      'brProjectLogoForTp',
      'brTopLeftLogo',
      'brProjectLogoForCoupon',
      'isMenuHide',
      'isSignupPoupDisplay',
      'domainStatus',
      'domainStatus_txt',
    );
  }

  // Where the app runs

  isMobile(): boolean {
    return this.device.isPhone;
  }

  isElectron(): boolean {
    return this.device.isDesktopShell;
  }

  /** Is it worth asking the server? Browsers, whose word on `isOnline` means little, always try. */
  isOnLine(): boolean {
    return !this.isMobile() || this.isOnline;
  }

  onlyforIos(): boolean {
    return this.isMobile() && (this.device.isIos || !this.device.isAndroid);
  }

  /** True in a browser of a phone or a tablet too. */
  mobileAndTabletCheck(): boolean {
    return this.device.isPhone || this.device.isIos || this.device.isAndroid;
  }

  DeviceDetails(): BrowserRecord | undefined {
    return this.browser ?? pageGlobals.deviceSpec;
  }

  /** The browser's name. */
  platform(): string {
    return this.DeviceDetails()?.browser ?? '';
  }

  getVersion(): string {
    return this.version;
  }

  // Start-up

  private watchesDevice = false;

  /** Looks where the app runs and follows the network. Page frames call it again. */
  init(): void {
    this.browser = pageGlobals.deviceSpec;
    this.devicePlatform = this.device.isIos
      ? 'iOS'
      : this.device.isAndroid
        ? 'Android'
        : 'Web Browser';
    if (!this.watchesDevice) {
      this.watchesDevice = true;
      this.device.app.paused.subscribe(() => (this.isApprunning = false));
      this.device.app.resumed.subscribe(() => (this.isApprunning = true));
      this.device.network.lost.subscribe(() => this.networkChanged('offline'));
      this.device.network.regained.subscribe(() => this.networkChanged('online'));
    }
    void this.readTeamsContext();
    void this.readDeviceFacts();
  }

  /** Asks Microsoft Teams which of its tabs the app is; true when it is one. */
  async readTeamsContext(): Promise<boolean> {
    const tab = await teamsTab();
    this.MSTeamspage = tab?.pageId ?? '/index';
    this.MSTeamsSubpage = tab?.subPageId ?? '';
    this.MSTeamsLoginHint = tab?.loginHint ?? '';
    this.MSTeamsclientType = tab?.clientType ?? 'web';
    this.isMSTeams = tab !== null;
    localStorage.setItem(StoredKeys.teamsPage, this.MSTeamspage);
    return this.isMSTeams;
  }

  /** The page that the tab of Microsoft Teams stands for. */
  get teamsAddress(): string {
    return [this.MSTeamspage, this.MSTeamsSubpage].filter(Boolean).join('/');
  }

  private async readDeviceFacts(): Promise<void> {
    this.isOnline = isConnected(await this.device.network.connectionType());
    // What a learner does who starts without network is sent when it comes.
    if (!this.isOnline && this.session.hasDomain()) this.previousStatus = 'offline';
    if (!this.isMobile()) return;
    this.userType = environment.userType;
    const { appVersion, appId } = await this.device.app.facts();
    this.version = appVersion;
    this.packageName = appId;

    await this.isAppInitialized();
    const allows = (key: SwitchKey) => !readDenial(this.switches.value(key));
    this.DataDownloadOnMobile = allows('rbtAllowDataDownloadInMobileApp');
    this.TemplateDownloadOnMobile = allows('rbtAllowTemplateDownloadInMobileApp');
  }

  private networkChanged(status: 'online' | 'offline'): void {
    const isNews = this.previousStatus !== status;
    this.isOnline = status === 'online';
    this.previousStatus = status;
    if (!isNews || !this.isMobile()) return;
    if (status === 'online') {
      if (!this.isPlayingDownload) this.modal.success('YOUAREONLINE', false, 'network');
      this.events.publish('network:online');
      this.eventParam('sync ElearnLocal Data');
    } else {
      if (!this.isPlayingDownload) this.modal.error('YOUAREOFFLINE', false, 'network');
      this.events.publish('network:offline');
      this.eventParam('Internet Off');
    }
  }

  private readonly domainStored = new Subject<void>();

  /** Whoever has stored a domain's switches opens the gate with it. */
  announceDomain(): void {
    this.domainStored.next();
  }

  /** Waits until the domain's switches are stored and calls are signed for it; gives its id. */
  async isAppInitialized(): Promise<string> {
    while (!this.session.hasDomain()) {
      // Another window of the app can store them too.
      await firstValueFrom(merge(this.domainStored, fromEvent(window, 'storage')));
    }
    await this.switchEnvoirement();
    return this.session.domainId;
  }

  /** Has every further call signed for the stored domain. */
  switchEnvoirement(): Promise<true> {
    return this.api.SwitchEnvoirement(false);
  }

  eventParam(text: string): void {
    this.eventAnnouced$.next(text);
  }

  private revealing?: ReturnType<typeof setTimeout>;

  /** False when a screen starts, true when its data is there. */
  showMainUI(show: boolean): void {
    clearTimeout(this.revealing);
    hideFrameLoader();
    const signedIn = this.session.isSignedIn();
    if (!show || this.isContinueLoading) {
      coverWithLoader(signedIn);
      return;
    }
    this.revealing = setTimeout(() => {
      this.takeSite(signedIn);
      revealScreen(this.isCompleteVersion !== 'no');
    });
  }

  /** Before sign-in the files of a domain lie where its page does. */
  private takeSite(signedIn: boolean): void {
    const stored = this.session.text(enAppSession.domainUrl);
    if (stored && (signedIn || this.isMobile())) {
      this.domainUrl = stored;
      this.domainProtoCol = this.session.text(enAppSession.domainProtoCol);
      return;
    }
    const own = !this.isMobile() && !location.origin.includes('localhost');
    this.domainUrl = own ? location.origin : environment.appDomainbaseURL;
    this.domainProtoCol = `${this.domainUrl.split('/')[0]}//`;
  }

  async checkForNewVersion(): Promise<VersionReply> {
    const { isIos, isAndroid } = this.device;
    const phone = this.isMobile() ? await this.device.app.facts() : null;
    const path = withQuery(ApiConstant.common.appVersionValidity, {
      VersionCode: phone?.appVersion ?? this.version,
      BundleID: phone?.appId ?? this.packageName,
      PlatformName: phone && isIos ? 'ios' : phone && isAndroid ? 'android' : 'web',
      Ref_Domain_ID: phone ? environment.domainID : this.session.domainId,
    });
    return firstValueFrom(this.api.getImpersonal<VersionReply>(path));
  }

  /** On a phone: "update" on the first start after the app was updated. */
  async checkAppVersion(): Promise<'skip' | 'update'> {
    const { appVersion } = await this.device.app.facts();
    const before = localStorage.getItem(StoredKeys.phoneVersion);
    localStorage.setItem(StoredKeys.phoneVersion, appVersion);
    return before && before !== appVersion ? 'update' : 'skip';
  }

  checkDeviceValidity(
    domainID: string,
    deviceID: string,
    userCode: string,
  ): Observable<DeviceValidityReply> {
    return this.api.get(ApiConstant.common.deviceValidity, { deviceID, domainID, userCode });
  }

  /** Resolves true, or rejects with false. */
  async isfingerprintAvailable(): Promise<true> {
    if (await this.device.person.hasBiometrics().catch(() => false)) return true;
    throw false;
  }

  /** Resolves and rejects with a text that tells what happened. */
  async loginbyfingerprint(): Promise<string> {
    const { person } = this.device;
    const translate = this.translate();
    if (!(await person.hasBiometrics().catch(() => false))) {
      throw 'Fingerprint or Face Auth is not available';
    }
    const recognised = await person
      .checkBiometrics({
        title: translate.instant('Biometric Authentication'),
        subtitle: '',
        description: translate.instant('Please authenticate'),
        fallbackButton: translate.instant('Use Backup'),
      })
      .catch(() => false);
    if (!recognised) throw 'Fingerprint/Face was not successfully verified';
    return 'Fingerprint/Face was successfully verified';
  }

  /** Asks for a rating in the store when the app has been used often enough. */
  appRatingOnPlaystore(): void {
    const { app, isIos, person } = this.device;
    app
      .facts()
      .then((facts) => person.askForRating(ratingPrompt(facts, isIos, this.translate())))
      .catch((error: unknown) => console.error('No rating prompt', error));
  }

  private translate(): TranslateService {
    return this.injector.get(TranslateService);
  }

  // Addresses and files

  /** The absolute address of a path that the server sent; `base` is the domain's address. */
  getProcessedUrl(base: string, path: string): string {
    return processedUrl(this, base, path);
  }

  /** The same on the organisation's own site; an empty path names nothing there. */
  addressOnSite(path: string): string {
    const domainUrl = this.session.text(enAppSession.domainUrl);
    return path && atHostOf(location, this.getProcessedUrl(domainUrl, path));
  }

  /** The address of a picture, or of a stand-in where there is none. */
  getThumbnailUrl(path?: string | null): string {
    return thumbnailUrl(this, path, this.isMobile() ? '' : location.host);
  }

  getUrl(address: string): string {
    return cleanUrl(address);
  }

  /** On a phone without network, the local copy of a downloaded file. */
  pathbind(address: string, folder: string): string {
    if (this.isOnLine()) return address;
    const name = this.getFileNameFromPath(this.downloadUrlPrepare(address));
    return `${this.offlinestoragepath}${folder}/${name.replace(/\s/g, '')}`;
  }

  downloadUrlPrepare(address: string): string {
    return downloadUrl(address);
  }

  getFileNameFromPath(path: string): string {
    return fileName(path);
  }

  getMIMEtype(extension: string): string | undefined {
    return mimeType(extension);
  }

  convertbytetoMB(size: string | number): string {
    return fileSize(size);
  }

  async decryptUrl(record: { Value: string }): Promise<string> {
    record.Value = await this.decryptUrlString(record.Value);
    return record.Value;
  }

  /** Some domains send addresses in Base64, three times over. */
  async decryptUrlString(text: string): Promise<string> {
    if (!this.switches.isOn('rbtEncryptedurlinresponse')) return text;
    return base64ToText(base64ToText(base64ToText(text)));
  }

  // Values and identifiers

  /** The value of a query parameter of the page, or of the given address. */
  getQueryStringValue(name: string, text?: string): string {
    return queryValue(name, text || location.search);
  }

  guid(): string {
    return guid();
  }

  randomNumber(): number {
    return Math.floor(100_000 + 899_999 * randomFraction());
  }

  /** A cookie that only the server can read. */
  setCookie(name: string, value: string, minutes: number): void {
    const expires = Date.now() + minutes * 60_000;
    const sealed = this.storage.nodeEncrypt(`${value}|${Math.floor(expires / 1000)}`);
    const text = textToBase64(JSON.stringify(sealed));
    document.cookie = `${name}=${text};expires=${new Date(expires).toUTCString()};path=/`;
  }

  base64url(bytes: Uint8Array): string {
    return base64url(bytes);
  }

  signJWT(payload: object, key: string): string {
    return signJwt(payload, key);
  }

  getMessageFromError(error: { status?: number; message: string }): string {
    if (error.status === 401) return 'Unauthorized access';
    return error.status === 500 || error.status === 502 ? 'Network Disconnected' : error.message;
  }

  // Search-engine tags

  addSEOData(title?: string, keywords?: string, description?: string): void {
    const texts = { title, description, keywords };
    for (const [name, content] of Object.entries(texts)) {
      for (const tag of this.meta.getTags(`name="${name}"`)) tag.remove();
      if (content) this.meta.addTag({ name, content });
    }
    if (title) nameTab({ own: title });
  }

  addSEODataFromJSON(address: string): void {
    void this.getSEOJSON().then((data) => {
      this.SEODataJSON = data;
      const page = data?.[address.split('?')[0] ?? ''];
      if (page) this.addSEOData(page.title, page.keywords, page.description);
    });
  }

  /** The domain's search-engine file, where it has one. */
  async getSEOJSON(): Promise<SeoData | undefined> {
    if (this.SEODataJSON) return this.SEODataJSON;
    const site = this.session.text(enAppSession.domainUrl).replace(/^https?:\/\//, '');
    try {
      const answer = await fetch(`/assets/client/${site.replace(/\/?$/, '/')}seo.json`);
      return answer.status === 200 ? ((await answer.json()) as SeoData) : undefined;
    } catch {
      return undefined;
    }
  }

  // Small requests

  getUserModule(domainID: string): Observable<UserModuleEntry[]> {
    return this.api.get(ApiConstant.common.userModule, { DomainID: domainID });
  }

  getAdminModule(domainID: string): Observable<AdminModuleEntry[]> {
    return this.api.get(ApiConstant.common.adminModule, { DomainID: domainID });
  }

  getUserMenuRoles(domainID: string, pageID: string): Observable<RightsRow[]> {
    const path = ApiConstant.rightsManagement.UserFieldLevelRights;
    return this.api.get(path, { DomainID: domainID, PageID: pageID });
  }

  /** The partner of that name; an empty list when the domain has none. */
  checkForThirdParty(name: string): Observable<PartnerRecord[]> {
    return this.api.get(ApiConstant.b2cThirdParty.isThirdParty, {
      DoaminID: this.api.DomainID,
      ThirdParty: name,
    });
  }

  getIpAddress(): Observable<string> {
    return this.api.getImpersonal(ApiConstant.common.getipaddress);
  }

  getSearchHistory(domainID: string): Observable<SearchHistoryRow[]> {
    return this.api.get(ApiConstant.common.MostSearchedText, {
      DomianID: domainID,
      SearchedBy: "''",
    });
  }

  DomainSwitchValue(domainID: string, key: string): Observable<unknown> {
    return this.api.get(`${ApiConstant.multitenancy.domainSwitchValue}/${key}`, {
      DomainID: domainID,
    });
  }

  // Rights and menus

  async processedRolesObj(rights: RightsRow[]): Promise<PageRights> {
    try {
      const [first, ...more] = rights;
      return first ? pageRights([first, ...more]) : this.defaultPageRole;
    } catch {
      throw 'Error While Processing !!';
    }
  }

  getDefaultPageRole(): PageRights {
    return this.defaultPageRole;
  }

  setActiveAdminMenu(address: string): void {
    this.activeAdminMenuUrl = address;
  }

  getActiveClass(model: string, path: string): 'active' | '' {
    return isActiveEntry(location.pathname, model, path, this.activeAdminMenuUrl) ? 'active' : '';
  }

  // Trees, forms, lists and texts

  list_to_tree<T extends object>(list: T[], idKey: keyof T, parentKey: keyof T): Tree<T>[] {
    return listToTree(list, idKey, parentKey);
  }

  markFormGroupTouched(group: AbstractControl): void {
    group.markAllAsTouched();
  }

  getDropDownText<T extends object>(value: unknown, list: T[], key: keyof T): T | undefined {
    return list.find((entry) => String(entry[key]) === String(value));
  }

  joinArray<T>(...lists: T[][]): T[] {
    return lists.flat();
  }

  /** Keeps the first `start` and the last `end` characters readable. */
  maskMobileNO(start: number, end: number, number: string): string {
    return maskedNumber(start, end, number);
  }

  padStartData(text: string, width: number, padding: string): string {
    return this.generatePaddingData(padding, width - text.length) + text;
  }

  generatePaddingData(character: string, count: number): string {
    return character.repeat(Math.max(count, 0));
  }

  /** Markup for a page. */
  showPrice(price?: string | null): string {
    return priceMarkup(price);
  }

  getCurrentDateTime(): string {
    return utcDateTime();
  }

  AddZero(number: number): string {
    return number >= 0 && number < 10 ? `0${number}` : String(number);
  }

  /** The message that the learner has to acknowledge stays. */
  closeModalBackDrop(): void {
    this.layers.closeDialogs();
  }

  scroller(id: string, offset = 0, duration = 1000): void {
    setTimeout(() => scrollToElement(id, offset, duration), 50);
  }

  emailopen(address: string): void {
    // Mail programs want the "@" as it is.
    this.device.windows.openOutside(`mailto:${encodeURIComponent(address).replace('%40', '@')}`);
  }

  // What one screen leaves for the next

  private readonly platformFeedback = new Subject<boolean>();
  private readonly accomplishmentPoints = new Subject<void>();
  private feedbackData?: unknown[];
  private ratingData?: unknown[];
  /** The home page's widget shows it as soon as it is there. */
  private readonly upcomingTraining = signal<unknown[] | undefined>(undefined);
  private feedbackSplitEnabled?: boolean;
  private feedbackSplit?: FeedbackSplit;
  private backClicked?: boolean;
  bannerData?: unknown[];

  setFeedbackData(list: unknown[]): void {
    this.feedbackData = list;
  }
  getFeedbackData<T>(): T[] | undefined {
    return this.feedbackData as T[] | undefined;
  }
  setRatingData(list: unknown[]): void {
    this.ratingData = list;
  }
  getRatingData<T>(): T[] | undefined {
    return this.ratingData as T[] | undefined;
  }
  setUpcomingTraining(list: unknown[] | undefined): void {
    this.upcomingTraining.set(list);
  }
  getUpcomingTraining<T>(): T[] | undefined {
    return this.upcomingTraining() as T[] | undefined;
  }
  setFeedbackSliptEnable(enabled: boolean): void {
    this.feedbackSplitEnabled = enabled;
  }
  getFeedbackSliptEnable(): boolean | undefined {
    return this.feedbackSplitEnabled;
  }
  setFeedbackSliptData(split: FeedbackSplit): void {
    this.feedbackSplit = split;
  }
  getFeedbackSliptData(): FeedbackSplit | undefined {
    return this.feedbackSplit;
  }
  setBackClicked(clicked: boolean): void {
    this.backClicked = clicked;
  }
  getBackClicked(): boolean | undefined {
    return this.backClicked;
  }
  setBannerData(list: unknown[]): void {
    this.bannerData = list;
  }

  setPlatformFeedback(visible: boolean): void {
    this.platformFeedback.next(visible);
  }
  getPlatformFeedback(): Observable<boolean> {
    return this.platformFeedback;
  }
  changeaccomplishmentpoint(): void {
    this.accomplishmentPoints.next();
  }
  watchForaccomplishmentpoint(): Observable<void> {
    return this.accomplishmentPoints;
  }
}

const isConnected = (type: ConnectionType) => !['unknown', 'none', ''].includes(type);

/** What scripts of the host page leave for the app. */
const pageGlobals = globalThis as { deviceSpec?: BrowserRecord };
