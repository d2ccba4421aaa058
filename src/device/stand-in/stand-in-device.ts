/*
 * Plays the part of a phone in a desktop browser. The settings object doubles as the control: the
 * constructor adds methods to it that feed subjects and the back button, which the app hears
 * through the same groups of functions as on a real phone. Answers such as position or biometrics
 * are read from it at each call, so a change takes effect while the app runs. Many requests to the
 * machine are only written to its list "asked", where a test can look them up.
 */
import { inject, Injector } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { BuildSettings } from '@/environments/settings';
import { BackButton } from '../back-button';
import type {
  CloudMessage,
  ConnectionType,
  Device,
  DeviceAccounts,
  DeviceApp,
  DeviceNetwork,
  DevicePerson,
  DevicePush,
  DeviceSenses,
  DeviceTracker,
  DeviceWebView,
  DeviceWindows,
  PhoneAccount,
  PushMessage,
} from '../device';
import { openOwnWindow, playMedia } from '../own-window';
import { askForRating } from '../rating';
import { screenPicture } from '../screen-picture';
import type { FileStore } from './file-store';
import { StandInFiles } from './stand-in-files';

/** What the phone is like; a test may change it while the app runs. */
export interface StandInSettings {
  /**
   * Anything but "ios", also a missing value, makes the device an Android one; it is read once, in
   * the constructor.
   */
  system?: 'android' | 'ios';
  connection?: ConnectionType;
  /**
   * "refused" means that the phone has biometrics but the check fails; a missing value counts as
   * "none".
   */
  biometrics?: 'recognised' | 'refused' | 'none';
  /** What the next scan reads; without one the person closes the scanner. */
  qrCode?: string;
  /** Without one, positioning is switched off. */
  position?: { latitude: number; longitude: number };
  /** Whom the phone signs in with Google or Facebook; without one the person gives up. */
  account?: PhoneAccount;
  appVersion?: string;
  /** How the app was built, where that differs from this build. */
  build?: Partial<BuildSettings>;
}

/** `globalThis.standInDevice` of a running app: what a person or the network would do to a phone. */
export interface StandIn extends StandInSettings {
  connect(connection: ConnectionType): void;
  pressBack(): void;
  pause(): void;
  resume(): void;
  push(message: PushMessage, tapped?: boolean): void;
  sendCloudMessage(message: CloudMessage): void;
  /** What the app asked of the machine, such as "exit" and "open tel:123". */
  readonly asked: string[];
}

/** The fingerprint that the test LMS tells of its certificate. */
const certificateOfTests = 'A0 A1 A2 A3 A4 A5 A6 A7 A8 A9 AA AB AC AD AE AF B0 B1 B2 B3';

/** A phone in a desktop browser, for tests and for work without one. */
export class StandInDevice implements Device {
  /**
   * inject works only in an injection context, so the device has to be built by a provider's
   * factory. The injector is kept for closeText, which needs the translator later.
   */
  private readonly injector = inject(Injector);
  private readonly paused = new Subject<void>();
  private readonly resumed = new Subject<void>();
  private readonly lost = new Subject<void>();
  private readonly regained = new Subject<void>();
  private readonly arrived = new Subject<PushMessage>();
  private readonly tapped = new Subject<PushMessage>();
  private readonly cloudMessages = new Subject<CloudMessage>();
  private readonly backButton = new BackButton();

  readonly control: StandIn;
  readonly isPhone = true;
  readonly isDesktopShell = false;
  readonly isIos: boolean;
  readonly isAndroid: boolean;
  readonly files: StandInFiles;
  readonly network: DeviceNetwork;

  constructor(settings: StandInSettings, store: FileStore) {
    // Object.assign changes and returns the settings object itself, so whoever holds that object
    // can change the phone or call these methods. The list of requests starts empty for each
    // device.
    const control: StandIn = Object.assign(settings, {
      asked: [],
      connect: (connection: ConnectionType) => {
        // Set before the signal, so that a listener asking for the connection type already gets
        // the new one.
        control.connection = connection;
        // Any type but "none" signals regained, also a change from one working connection to
        // another.
        (connection === 'none' ? this.lost : this.regained).next();
      },
      pressBack: () => this.backButton.press(),
      pause: () => this.paused.next(),
      resume: () => this.resumed.next(),
      push: (message: PushMessage, tapped = false) =>
        (tapped ? this.tapped : this.arrived).next(message),
      sendCloudMessage: (message: CloudMessage) => this.cloudMessages.next(message),
    });
    this.control = control;
    this.network = {
      typeAtStart: settings.connection ?? 'wifi',
      // Follows later changes, while typeAtStart keeps the value from construction.
      connectionType: () => Promise.resolve(control.connection ?? 'wifi'),
      lost: this.lost,
      regained: this.regained,
    };
    this.isIos = settings.system === 'ios';
    this.isAndroid = !this.isIos;
    // StandInFiles calls this from openWith, once it has made sure that the address is a file.
    this.files = new StandInFiles(store, (address) => {
      void this.note(`open ${address}`);
      window.open(address, '_blank');
    });
  }

  /**
   * This group and those below are field initialisers, which run before the constructor's body.
   * They can take the subjects declared above at once, but may read control, files and network
   * only inside functions that are called later.
   */
  readonly app: DeviceApp = {
    facts: () =>
      Promise.resolve({
        appName: document.title,
        appId: 'test.learner',
        appVersion: this.control.appVersion ?? '1.0.0',
        shellVersion: '1.0',
        model: 'Stand-in',
        osVersion: '1.0',
        id: 'stand-in-0001',
        serial: null,
      }),
    paused: this.paused,
    resumed: this.resumed,
    exit: () => void this.note('exit'),
  };

  readonly windows: DeviceWindows = {
    // Content lies on the organisation's site, which is another one than a phone app's.
    openInApp: (url, target = '_blank') =>
      openOwnWindow(url, target, this.closeText(), target === 'Course'),
    // Every address is noted, but only web addresses open a window: "tel:123" leaves just "open
    // tel:123" in the list.
    openOutside: (url) => {
      void this.note(`open ${url}`);
      if (/^https?:/i.test(url)) window.open(url, '_blank', 'noopener');
    },
    playMedia: (address, options) => playMedia(address, options, this.closeText()),
  };

  readonly person: DevicePerson = {
    // With "refused" this gives true and checkBiometrics false; with "none" both give false.
    hasBiometrics: () => Promise.resolve((this.control.biometrics ?? 'none') !== 'none'),
    checkBiometrics: () => Promise.resolve(this.control.biometrics === 'recognised'),
    alert: (text) => Promise.resolve(window.alert(text)),
    confirm: (text) => Promise.resolve(window.confirm(text)),
    openStorePage: (appId) => this.note(`open store page ${appId}`),
    askForRating: (prompt) => askForRating(prompt, this),
    share: (content) => this.note(`share ${JSON.stringify(content)}`),
    screenPicture,
    lockOrientation: (orientation) => this.note(`lock ${orientation}`),
    unlockOrientation: () => this.note('unlock orientation'),
    onBackButton: (priority, handler) => this.backButton.on(priority, handler),
  };

  readonly senses: DeviceSenses = {
    // Only a missing code counts as a closed scanner.
    scanQrCode: () => {
      const { qrCode } = this.control;
      return Promise.resolve({ cancelled: qrCode === undefined, text: qrCode ?? '' });
    },
    position: () =>
      this.control.position
        ? Promise.resolve(this.control.position)
        : Promise.reject(new Error('Positioning is switched off.')),
    isPositionOn: () => Promise.resolve(!!this.control.position),
    openPositionSettings: () => this.note('open position settings'),
  };

  /**
   * Nothing arrives by itself here: the three streams carry what a test sends through push and
   * sendCloudMessage on the control.
   */
  readonly push: DevicePush = {
    start: (pushAppId) => this.note(`start push ${pushAppId}`),
    askPermission: () => Promise.resolve(true),
    arrived: this.arrived,
    tapped: this.tapped,
    cloudMessages: this.cloudMessages,
    userId: () => Promise.resolve('stand-in-player'),
    token: () => Promise.resolve('stand-in-token'),
  };

  /**
   * Events are noted as one line with their parts joined, such as "track event quiz / start /
   * first"; debug mode and exception reports leave no trace.
   */
  readonly tracker: DeviceTracker = {
    start: (trackingId) => this.note(`track as ${trackingId}`),
    debugMode: () => Promise.resolve(),
    trackView: (screen) => this.note(`track view ${screen}`),
    setUserId: (id) => this.note(`track user ${id}`),
    reportUncaughtExceptions: () => Promise.resolve(),
    trackEvent: (...event) => this.note(`track event ${event.join(' / ')}`),
    trackTiming: (...timing) => this.note(`track timing ${timing.join(' / ')}`),
  };

  readonly webView: DeviceWebView = {
    clearCache: () => this.note('clear cache'),
    clearCookies: () => this.note('clear cookies'),
    hideSplashScreen: () => Promise.resolve(),
    ignoreTextZoom: () => Promise.resolve(),
  };

  readonly accounts: DeviceAccounts = {
    google: () => this.chooseAccount(),
    facebook: () => this.chooseAccount(),
  };

  ready(): Promise<void> {
    return Promise.resolve();
  }

  /**
   * The address plays no part, and the fingerprint must match letter for letter, including case
   * and spaces.
   */
  presentsCertificate(_address: string, fingerprint: string): Promise<boolean> {
    return Promise.resolve(fingerprint === certificateOfTests);
  }

  /**
   * Both sign-in services share this answer. Without an account it rejects, as when the person
   * gives up.
   */
  private chooseAccount(): Promise<PhoneAccount> {
    const { account } = this.control;
    return account ? Promise.resolve(account) : Promise.reject(new Error('User cancelled dialog'));
  }

  /**
   * Gives a settled promise, so that methods of the device can return it as their own answer.
   */
  private note(what: string): Promise<void> {
    this.control.asked.push(what);
    return Promise.resolve();
  }

  /**
   * Looked up whenever a window opens, so the label follows the language of that moment.
   */
  private closeText(): string {
    return this.injector.get(TranslateService).instant('CLOSE') as string;
  }
}
