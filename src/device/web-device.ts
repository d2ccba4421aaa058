/*
 * Answers the `Device` interface with what a web page can do by itself: dialogs, links, sharing,
 * position and the online state. What a browser lacks is filled in one of three ways. Most such
 * calls go to `notAvailable`, streams of events are `EMPTY` and complete at once, and simple
 * questions get a fixed answer such as false or null. Presses of the back button come in as a
 * window event and are passed on to the handlers registered through `person`.
 */
import { EMPTY, fromEvent, map } from 'rxjs';
import { BackButton } from './back-button';
import type {
  Device,
  DeviceAccounts,
  DeviceApp,
  DeviceFiles,
  DeviceNetwork,
  DevicePerson,
  DevicePush,
  DeviceSenses,
  DeviceTracker,
  DeviceWebView,
  DeviceWindows,
  PositionOptions,
} from './device';
import { NotAvailableError, notAvailable } from './not-available';
import { screenPicture } from './screen-picture';

/** A browser, or the desktop shell, which is one with a few rights more. */
export class WebDevice implements Device {
  readonly isPhone = false;
  readonly isDesktopShell = isDesktopShell(globalThis);
  readonly isIos =
    /iPad|iPhone|iPod/.test(navigator.userAgent) ||
    // An iPad calls itself a Mac, but no Mac has a touch screen.
    (/Macintosh/.test(navigator.userAgent) && navigator.maxTouchPoints > 1);
  readonly isAndroid = /Android/i.test(navigator.userAgent);

  private readonly backButton = new BackButton();

  constructor() {
    // Browsers don't fire this event by themselves; other code has to dispatch it on the window.
    // The listener is never removed, so a second instance would react to the same press as well.
    addEventListener('browserback', () => this.backButton.press());
  }

  readonly app: DeviceApp = {
    facts: () =>
      Promise.resolve({
        appName: document.title,
        appId: '',
        appVersion: '',
        shellVersion: null,
        model: null,
        osVersion: null,
        id: null,
        serial: null,
      }),
    paused: EMPTY,
    resumed: EMPTY,
    // Browsers ignore this for a tab that no script has opened.
    exit: () => window.close(),
  };

  readonly network: DeviceNetwork = {
    typeAtStart: navigator.onLine ? 'wifi' : 'none',
    // The browser tells only whether there is a connection, so "wifi" also stands for cable and
    // mobile data. Unlike `typeAtStart`, this asks anew on each call.
    connectionType: () => Promise.resolve(navigator.onLine ? 'wifi' : 'none'),
    lost: fromEvent(window, 'offline').pipe(map(() => undefined)),
    regained: fromEvent(window, 'online').pipe(map(() => undefined)),
  };

  readonly files: DeviceFiles = {
    dataDirectory: '',
    documentsDirectory: '',
    externalRootDirectory: '',
    applicationDirectory: '',
    kindOf: notAvailable('files'),
    makeFolder: notAvailable('files'),
    list: notAvailable('files'),
    readText: notAvailable('files'),
    readBytes: notAvailable('files'),
    write: notAvailable('files'),
    remove: notAvailable('files'),
    removeTree: notAvailable('files'),
    move: notAvailable('files'),
    download: notAvailable('files'),
    unzip: notAvailable('files'),
    openWith: notAvailable('files'),
  };

  readonly windows: DeviceWindows = {
    // Throws at once instead of giving a rejected promise, so a `.catch` on the result would come
    // too late.
    openInApp: () => {
      throw new NotAvailableError('in-app browser');
    },
    openOutside: (url) => {
      // Phone and mail links go to the program that handles them while the page stays. `noopener`
      // keeps the opened page from reaching this one.
      if (/^(tel|mailto):/i.test(url)) location.href = url;
      else window.open(url, '_blank', 'noopener');
    },
    playMedia: notAvailable('media player'),
  };

  readonly person: DevicePerson = {
    hasBiometrics: () => Promise.resolve(false),
    checkBiometrics: notAvailable('biometric check'),
    // The browser's dialog blocks the page, so the promise is there only after it has been closed.
    alert: (text) => Promise.resolve(window.alert(text)),
    confirm: (text) => Promise.resolve(window.confirm(text)),
    openStorePage: notAvailable('store page'),
    askForRating: notAvailable('store rating'),
    // `notAvailable` makes a function, hence the second pair of brackets. The browser's own
    // `share` wants a recent click and rejects when the person closes the sheet.
    share: (content) =>
      'share' in navigator ? navigator.share(content) : notAvailable('share sheet')(),
    screenPicture,
    lockOrientation: notAvailable('orientation lock'),
    unlockOrientation: () => Promise.resolve(),
    onBackButton: (priority, handler) => this.backButton.on(priority, handler),
  };

  readonly senses: DeviceSenses = {
    scanQrCode: notAvailable('QR scanner'),
    position: browserPosition,
    // Tells that the browser has the interface, not that the person allows its use; a refusal
    // shows only when `position` rejects.
    isPositionOn: () => Promise.resolve('geolocation' in navigator),
    openPositionSettings: notAvailable('position settings'),
  };

  readonly push: DevicePush = {
    start: notAvailable('push'),
    askPermission: notAvailable('push'),
    arrived: EMPTY,
    tapped: EMPTY,
    cloudMessages: EMPTY,
    userId: () => Promise.resolve(null),
    token: notAvailable('push'),
  };

  readonly tracker: DeviceTracker = {
    start: notAvailable('tracker'),
    debugMode: notAvailable('tracker'),
    trackView: notAvailable('tracker'),
    setUserId: notAvailable('tracker'),
    reportUncaughtExceptions: notAvailable('tracker'),
    trackEvent: notAvailable('tracker'),
    trackTiming: notAvailable('tracker'),
  };

  readonly webView: DeviceWebView = {
    clearCache: notAvailable('cache clearing'),
    clearCookies: notAvailable('cookie clearing'),
    // Nothing has to be hidden here, so this succeeds, and callers need no case of their own for
    // browsers.
    hideSplashScreen: () => Promise.resolve(),
    ignoreTextZoom: () => Promise.resolve(),
  };

  readonly accounts: DeviceAccounts = {
    google: notAvailable('phone accounts'),
    facebook: notAvailable('phone accounts'),
  };

  ready(): Promise<void> {
    return Promise.resolve();
  }

  presentsCertificate = notAvailable('certificate check');
}

/**
 * One of the three signs is enough. A page without access to Node has no `process`, and then the
 * user agent decides.
 */
export function isDesktopShell(window: {
  process?: { type?: string; versions?: Record<string, string | undefined> };
  navigator: Navigator;
}): boolean {
  const { process } = window;
  return (
    process?.type === 'renderer' ||
    !!process?.versions?.electron ||
    /Electron/i.test(window.navigator.userAgent)
  );
}

/**
 * Turns the callbacks into a promise that rejects with the browser's position error. Without a
 * `timeout` in the options the browser sets no limit, so the promise can stay open for long.
 */
function browserPosition(
  options?: PositionOptions,
): Promise<{ latitude: number; longitude: number }> {
  return new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, options),
  );
}
