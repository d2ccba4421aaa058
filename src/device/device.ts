import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { WebDevice } from './web-device';

export { NotAvailableError } from './not-available';

export interface MachineFacts {
  appName: string;
  appId: string;
  appVersion: string;
  /** Version of the native shell that hosts the web view. */
  shellVersion: string | null;
  model: string | null;
  osVersion: string | null;
  id: string | null;
  serial: string | null;
}

export interface DeviceApp {
  /** What the machine tells about itself and the installed app; null where it tells nothing. */
  facts(): Promise<MachineFacts>;
  /** The app goes to the background, and comes back. */
  readonly paused: Observable<void>;
  readonly resumed: Observable<void>;
  exit(): void;
}

export type ConnectionType = 'wifi' | 'cellular' | 'unknown' | 'none';

export interface DeviceNetwork {
  /** As it was when the app started: the first page depends on it and can't wait. */
  readonly typeAtStart: ConnectionType;
  connectionType(): Promise<ConnectionType>;
  readonly lost: Observable<void>;
  readonly regained: Observable<void>;
}

export interface StoredFile {
  name: string;
  /** The file's address, which the page can load too. */
  nativeURL: string;
  /** Its path from the root of its file system, as a person would look for it. */
  fullPath: string;
}

export interface TransferProgress {
  loaded: number;
  total: number;
  lengthComputable: boolean;
}

/**
 * Addresses of files and folders have the form that the page can load as it stands (an image, a
 * frame, a request); those of folders end with "/". A name in an address is written as it is, not
 * percent-encoded.
 */
export interface DeviceFiles {
  /** The four places; known once `ready` has resolved, and empty where there is no file system. */
  readonly dataDirectory: string;
  readonly documentsDirectory: string;
  readonly externalRootDirectory: string;
  readonly applicationDirectory: string;
  kindOf(address: string): Promise<'file' | 'folder' | null>;
  /** Makes the folder with its parents; one that exists is fine. */
  makeFolder(address: string): Promise<void>;
  /** The files of a folder, and with `isDeep` those of its sub-folders. */
  list(folder: string, isDeep?: boolean): Promise<StoredFile[]>;
  readText(address: string): Promise<string>;
  readBytes(address: string): Promise<Uint8Array<ArrayBuffer>>;
  /** Writes the whole content of a file; its folder is made when it is missing. */
  write(address: string, data: string | Uint8Array<ArrayBuffer> | Blob): Promise<StoredFile>;
  remove(address: string): Promise<void>;
  removeTree(folder: string): Promise<void>;
  /** Moves a file; one that lies at the target is replaced. */
  move(from: string, to: string): Promise<void>;
  download(
    url: string,
    address: string,
    onProgress?: (progress: TransferProgress) => void,
  ): Promise<StoredFile>;
  /** Resolves with 0 when the whole archive lies in the folder, else with -1. */
  unzip(archive: string, folder: string): Promise<number>;
  /** Hands the file to the app that the machine has for its type. */
  openWith(address: string, mimeType: string): Promise<void>;
}

export interface InAppWindowEvent {
  url: string;
  /** Why a page did not load. */
  message?: string;
}

/** A window of the in-app browser. Its streams end with the window. */
export interface InAppWindow {
  readonly loadstart: Observable<InAppWindowEvent>;
  readonly loadstop: Observable<InAppWindowEvent>;
  readonly loaderror: Observable<InAppWindowEvent>;
  readonly exit: Observable<void>;
  /** Runs a script in the page that the window shows and gives the value of its last statement. */
  executeScript(code: string): Promise<unknown>;
  close(): void;
}

export interface MediaOptions {
  kind: 'audio' | 'video';
  background?: string;
  /** Picture behind an audio file. */
  picture?: string;
  orientation?: 'landscape' | 'portrait';
}

export interface DeviceWindows {
  /** Opens the in-app browser; `options` as "location=no,zoom=no". */
  openInApp(url: string, target?: string, options?: string): InAppWindow;
  /** Opens an address outside the app, `tel:` and `mailto:` too. */
  openOutside(url: string): void;
  /** Plays a stored media file over the whole screen; resolves when the learner closes it. */
  playMedia(address: string, options: MediaOptions): Promise<void>;
}

export interface BiometricPrompt {
  title: string;
  subtitle: string;
  description: string;
  fallbackButton: string;
}

export interface RatingPrompt {
  appName: string;
  usesUntilPrompt: number;
  /** As `openStorePage` takes it. */
  storeId: string;
  title: string;
  message: string;
  cancelButton: string;
  laterButton: string;
  rateButton: string;
  yesButton: string;
  noButton: string;
  firstQuestion: string;
  feedbackQuestion: string;
  feedbackMail: string;
}

export interface DevicePerson {
  hasBiometrics(): Promise<boolean>;
  /** True when the person was recognised, false when not or when they gave up. */
  checkBiometrics(prompt: BiometricPrompt): Promise<boolean>;
  /** The system's own message boxes. */
  alert(text: string): Promise<void>;
  confirm(text: string): Promise<boolean>;
  /** Opens the app's page in the store: by package name, or by store id on iOS. */
  openStorePage(appId: string): Promise<void>;
  /** Asks for a rating when the app has been used often enough; "%@" in a text is the app's name. */
  askForRating(prompt: RatingPrompt): Promise<void>;
  share(content: { title?: string; text?: string; url?: string }): Promise<void>;
  /** A picture of what the screen shows, as a data address. */
  screenPicture(): Promise<string>;
  lockOrientation(orientation: 'landscape' | 'portrait'): Promise<void>;
  unlockOrientation(): Promise<void>;
  /**
   * Answers the back button, the phone's or the browser's, while it has the highest priority of all;
   * among equals the latest wins. Gives the function that ends it.
   */
  onBackButton(priority: number, handler: () => void): () => void;
}

export interface PositionOptions {
  timeout?: number;
  enableHighAccuracy?: boolean;
  maximumAge?: number;
}

export interface DeviceSenses {
  scanQrCode(): Promise<{ cancelled: boolean; text: string }>;
  position(options?: PositionOptions): Promise<{ latitude: number; longitude: number }>;
  /** Is the machine's positioning switched on. */
  isPositionOn(): Promise<boolean>;
  openPositionSettings(): Promise<void>;
}

export interface PushMessage {
  title?: string;
  body?: string;
  additionalData?: Record<string, unknown>;
}

/** A message of the phone's own messaging system, as its sender filled it in. */
export interface CloudMessage {
  /** "notification" or "data". */
  messageType: string;
  title?: string;
  body?: string;
  /** "background" when the app was opened by tapping the message. */
  tap?: string;
  customPayload?: string;
  show_notification?: string;
}

export interface DevicePush {
  start(pushAppId: string): Promise<void>;
  askPermission(): Promise<boolean>;
  /** A message came while the app was open; it is still shown. */
  readonly arrived: Observable<PushMessage>;
  readonly tapped: Observable<PushMessage>;
  /** What comes straight from the phone's messaging system. Listening asks for permission. */
  readonly cloudMessages: Observable<CloudMessage>;
  /** The push service's id for this device. */
  userId(): Promise<string | null>;
  /** The messaging system's registration token. */
  token(): Promise<string>;
}

/** The native analytics tracker. */
export interface DeviceTracker {
  start(trackingId: string): Promise<void>;
  debugMode(): Promise<void>;
  trackView(screen: string): Promise<void>;
  setUserId(id: string): Promise<void>;
  reportUncaughtExceptions(on: boolean): Promise<void>;
  trackEvent(category: string, action: string, label: string): Promise<void>;
  trackTiming(category: string, ms: number, variable: string, label: string): Promise<void>;
}

export interface PhoneAccount {
  id: string;
  email: string;
  name: string;
}

/** Accounts that the phone itself signs in. Both fail when the person gives up. */
export interface DeviceAccounts {
  google(clientId: string): Promise<PhoneAccount>;
  /** Null when Facebook gives no access. */
  facebook(appId: string): Promise<PhoneAccount | null>;
}

export interface DeviceWebView {
  /** Empties the web view's cache; local storage stays. Fails where there is no such cache. */
  clearCache(): Promise<void>;
  clearCookies(): Promise<void>;
  hideSplashScreen(): Promise<void>;
  /** Shows texts in the app's own size, whatever the phone prefers. */
  ignoreTextZoom(): Promise<void>;
}

/**
 * The machine that the client runs on. What many ask at once is a field; the rest stands in groups.
 * Where a machine lacks something, the operation fails with `NotAvailableError`.
 */
@Injectable({ providedIn: 'root', useFactory: () => new WebDevice() })
export abstract class Device {
  /** The app runs inside the phone shell. No address can make a browser a phone. */
  abstract readonly isPhone: boolean;
  abstract readonly isDesktopShell: boolean;
  /** The operating system, for a browser on a phone or tablet too. */
  abstract readonly isIos: boolean;
  abstract readonly isAndroid: boolean;

  abstract readonly app: DeviceApp;
  abstract readonly network: DeviceNetwork;
  abstract readonly files: DeviceFiles;
  abstract readonly windows: DeviceWindows;
  abstract readonly person: DevicePerson;
  abstract readonly senses: DeviceSenses;
  abstract readonly push: DevicePush;
  abstract readonly tracker: DeviceTracker;
  abstract readonly webView: DeviceWebView;
  abstract readonly accounts: DeviceAccounts;

  /** Resolves when the machine's services answer. */
  abstract ready(): Promise<void>;
  /** Does the server at this address present the certificate with this fingerprint? */
  abstract presentsCertificate(address: string, fingerprint: string): Promise<boolean>;
}
