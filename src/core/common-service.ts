/* eslint-disable @typescript-eslint/no-unused-vars -- the bodies follow */
import { Injectable } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Subject, type Observable } from 'rxjs';
import { environment } from '@/environments/environment';
import type {
  AdminModuleEntry,
  BrowserRecord,
  DeviceValidityReply,
  PartnerRecord,
  RightsRow,
  SearchHistoryRow,
  UserModuleEntry,
  VersionReply,
} from './common/replies';
import { reactive } from './reactive';

const notYet = (): never => {
  throw new Error('This operation is still being written.');
};

export interface PageRights {
  menuStructureID: number;
  allowEdit: boolean;
  allowView: boolean;
  allowDelete: boolean;
}

export type SeoData = Record<string, { title: string; keywords: string; description: string }>;

/** Where the app runs, when it may start work, and what screens of every area share. */
@Injectable({ providedIn: 'root' })
export class CommonService {
  browser?: BrowserRecord;
  devicePlatform: 'iOS' | 'Android' | 'Web Browser' = 'Web Browser';
  isApprunning = true;
  /** Undefined until Microsoft Teams has answered whether the app is one of its tabs. */
  @reactive accessor isMSTeams: boolean | undefined = undefined;
  @reactive accessor MSTeamspage = '/index';
  MSTeamsSubpage = '';
  @reactive accessor MSTeamsclientType = 'web';
  @reactive accessor isOnline = true;
  /** The device folder, ending in "/", under which downloaded files lie. */
  @reactive accessor offlinestoragepath = '';
  @reactive accessor version = environment.version;
  packageName = environment.webBundleLabel;
  /** "OnlyAdmin" for a phone build meant for administrators alone; unset on the web. */
  userType?: string;
  DataDownloadOnMobile = true;
  TemplateDownloadOnMobile = true;
  /** While true, `showMainUI(true)` keeps the loader for the screen that opens next. */
  isContinueLoading = false;
  /** The domain's web address with its scheme, and that scheme with "//". */
  @reactive accessor domainUrl = '';
  @reactive accessor domainProtoCol = '';
  @reactive accessor isCompleteVersion = 'yes';

  @reactive accessor brProjectLogo = '';
  @reactive accessor brProjectLogoForTp = '';
  @reactive accessor brTopLeftLogo = '';
  @reactive accessor brProjectLogoForCoupon = '';

  @reactive accessor isMenuHide = false;
  @reactive accessor isSignupPoupDisplay = false;
  isLoginSuccess = false;
  isFeedbackShown = false;
  generatedCaptch = '';
  captchaInput = '';
  /** The domain refuses access from the phone app, and what it says about it (markup). */
  @reactive accessor domainStatus = false;
  @reactive accessor domainStatus_txt = '';
  ipAddress?: string;
  SEODataJSON?: SeoData;
  activeAdminMenuUrl = '';
  defaultPageRole: PageRights = {
    menuStructureID: 0,
    allowEdit: false,
    allowView: false,
    allowDelete: false,
  };
  readonly patternEmail = '^[A-Za-z0-9._%+\\-]+@([A-Za-z0-9\\-]+\\.)+[A-Za-z]{2,}$';
  /** Letters of any script, with the marks that names hold. */
  readonly inputPattern = "^[\\p{L}\\p{M}][\\p{L}\\p{M} .'’\\-]*$";

  /** Texts that any part of the app announces, such as "Internet Off" and "reset language". */
  readonly eventAnnouced$ = new Subject<string>();

  // Where the app runs

  isMobile(): boolean {
    return false;
  }

  isElectron(): boolean {
    return false;
  }

  isOnLine(): boolean {
    return !this.isMobile() || this.isOnline;
  }

  onlyforIos(): boolean {
    return false;
  }

  /** True in a browser of a phone or a tablet too. */
  mobileAndTabletCheck(): boolean {
    return false;
  }

  DeviceDetails(): BrowserRecord | undefined {
    return this.browser;
  }

  /** The browser's name. */
  platform(): string {
    return notYet();
  }

  getVersion(): string {
    return this.version;
  }

  // Start-up

  init(): void {
    notYet();
  }

  /** Waits until the domain's switches are stored and calls are signed for it; gives its id. */
  isAppInitialized(): Promise<string> {
    return notYet();
  }

  switchEnvoirement(): Promise<true> {
    return notYet();
  }

  eventParam(text: string): void {
    this.eventAnnouced$.next(text);
  }

  /** False when a screen starts, true when its data is there. */
  showMainUI(_show: boolean): void {
    notYet();
  }

  checkForNewVersion(): Promise<VersionReply> {
    return notYet();
  }

  checkAppVersion(): Promise<'skip' | 'update'> {
    return notYet();
  }

  checkDeviceValidity(
    _domainID: string,
    _deviceID: string,
    _userCode: string,
  ): Observable<DeviceValidityReply> {
    return notYet();
  }

  /** Resolves true, or rejects with false. */
  isfingerprintAvailable(): Promise<true> {
    return notYet();
  }

  /** Resolves and rejects with a text that tells what happened. */
  loginbyfingerprint(): Promise<string> {
    return notYet();
  }

  appRatingOnPlaystore(): void {
    notYet();
  }

  // Addresses and files

  getProcessedUrl(_base: string, _path: string): string {
    return notYet();
  }

  getThumbnailUrl(_path?: string | null): string {
    return notYet();
  }

  getUrl(_address: string): string {
    return notYet();
  }

  /** On a phone without network, the local copy of a downloaded file. */
  pathbind(_address: string, _folder: string): string {
    return notYet();
  }

  downloadUrlPrepare(_address: string): string {
    return notYet();
  }

  getFileNameFromPath(_path: string): string {
    return notYet();
  }

  getMIMEtype(_extension: string): string | undefined {
    return notYet();
  }

  convertbytetoMB(_size: string | number): string {
    return notYet();
  }

  decryptUrl(_record: { Value: string }): Promise<string> {
    return notYet();
  }

  decryptUrlString(_text: string): Promise<string> {
    return notYet();
  }

  // Values and identifiers

  getQueryStringValue(_name: string, _text?: string): string {
    return notYet();
  }

  guid(): string {
    return notYet();
  }

  randomNumber(): number {
    return notYet();
  }

  setCookie(_name: string, _value: string, _minutes: number): void {
    notYet();
  }

  base64url(_bytes: Uint8Array): string {
    return notYet();
  }

  signJWT(_payload: object, _key: string): string {
    return notYet();
  }

  getMessageFromError(_error: { status?: number; message: string }): string {
    return notYet();
  }

  // Search-engine tags

  addSEOData(_title?: string, _keywords?: string, _description?: string): void {
    notYet();
  }

  addSEODataFromJSON(_address: string): void {
    notYet();
  }

  getSEOJSON(): Promise<SeoData | undefined> {
    return notYet();
  }

  // Small requests

  getUserModule(_domainID: string): Observable<UserModuleEntry[]> {
    return notYet();
  }

  getAdminModule(_domainID: string): Observable<AdminModuleEntry[]> {
    return notYet();
  }

  getUserMenuRoles(_domainID: string, _pageID: string): Observable<RightsRow[]> {
    return notYet();
  }

  checkForThirdParty(_name: string): Observable<PartnerRecord[]> {
    return notYet();
  }

  getIpAddress(): Observable<string> {
    return notYet();
  }

  getSearchHistory(_domainID: string): Observable<SearchHistoryRow[]> {
    return notYet();
  }

  DomainSwitchValue(_domainID: string, _key: string): Observable<unknown> {
    return notYet();
  }

  // Rights and menus

  processedRolesObj(_rights: RightsRow[]): Promise<PageRights> {
    return notYet();
  }

  getDefaultPageRole(): PageRights {
    return this.defaultPageRole;
  }

  setActiveAdminMenu(address: string): void {
    this.activeAdminMenuUrl = address;
  }

  getActiveClass(_model: string, _path: string): 'active' | '' {
    return notYet();
  }

  // Trees, forms, lists and texts

  list_to_tree<T extends object>(
    _list: T[],
    _idKey: keyof T,
    _parentKey: keyof T,
  ): (T & { children: T[] })[] {
    return notYet();
  }

  markFormGroupTouched(_group: AbstractControl): void {
    notYet();
  }

  getDropDownText<T extends object>(_value: unknown, _list: T[], _key: keyof T): T | undefined {
    return notYet();
  }

  joinArray<T>(...lists: T[][]): T[] {
    return lists.flat();
  }

  maskMobileNO(_start: number, _end: number, _number: string): string {
    return notYet();
  }

  padStartData(_text: string, _width: number, _padding: string): string {
    return notYet();
  }

  generatePaddingData(_character: string, _count: number): string {
    return notYet();
  }

  /** Markup for a page. */
  showPrice(_price?: string | null): string {
    return notYet();
  }

  getCurrentDateTime(): string {
    return notYet();
  }

  AddZero(_number: number): string {
    return notYet();
  }

  closeModalBackDrop(): void {
    notYet();
  }

  scroller(_id: string, _offset = 0, _duration = 1000): void {
    notYet();
  }

  emailopen(_address: string): void {
    notYet();
  }

  // What one screen leaves for the next

  private readonly platformFeedback = new Subject<boolean>();
  private readonly accomplishmentPoints = new Subject<void>();
  private feedbackData?: unknown[];
  private ratingData?: unknown[];
  private upcomingTraining?: unknown[];
  private feedbackSplitEnabled?: boolean;
  private feedbackSplit?: FeedbackSplit;
  private backClicked?: boolean;
  private bannerData?: unknown[];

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
  setUpcomingTraining(list: unknown[]): void {
    this.upcomingTraining = list;
  }
  getUpcomingTraining<T>(): T[] | undefined {
    return this.upcomingTraining as T[] | undefined;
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
  getBannerData<T>(): T[] | undefined {
    return this.bannerData as T[] | undefined;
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

/** How a training's feedback form is split. */
export interface FeedbackSplit {
  isTrainnerviseSplit: boolean;
  isVanueviseSplit: boolean;
  trainerNameList: unknown[];
  venueNameList: unknown[];
}
