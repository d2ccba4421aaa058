/*
 * Carries out the Device contract inside the phone shell by passing calls to Capacitor and Cordova
 * plugins and shaping their answers. Native events for pause, resume, network and back button are
 * hooked up once in the constructor and flow into subjects or the BackButton, which the groups
 * hand out. Push listeners wait until push is started or listened to. The Cordova globals are
 * reached through `page` at the time of a call, so `ready` has to resolve before they are used.
 */
import { inject, Injector } from '@angular/core';
import { BiometricAuth } from '@aparajita/capacitor-biometric-auth';
import { App } from '@capacitor/app';
import { Capacitor, CapacitorCookies } from '@capacitor/core';
import { Device as DeviceInfo } from '@capacitor/device';
import { Geolocation } from '@capacitor/geolocation';
import { Network } from '@capacitor/network';
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications';
import { ScreenOrientation } from '@capacitor/screen-orientation';
import { Share } from '@capacitor/share';
import { SplashScreen } from '@capacitor/splash-screen';
import { TextZoom } from '@capacitor/text-zoom';
import { TranslateService } from '@ngx-translate/core';
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings';
import type { OSNotification } from 'onesignal-cordova-plugin';
import { Observable, Subject } from 'rxjs';
import { BackButton } from '../back-button';
import type {
  ConnectionType,
  Device,
  DeviceAccounts,
  DeviceApp,
  DeviceNetwork,
  DevicePerson,
  DevicePush,
  DeviceSenses,
  DeviceWebView,
  DeviceWindows,
  PushMessage,
} from '../device';
import { openOwnWindow, playMedia } from '../own-window';
import { askForRating } from '../rating';
import { screenPicture } from '../screen-picture';
import { openBrowser, page } from './cordova';
import type { PhoneFiles } from './phone-files';
import { PhoneTracker } from './phone-tracker';

/** What the scanner's failure says when the person closed it. */
const scanCancelled = 'OS-PLUG-BARC-0006';

/**
 * Keeps only the fields that the app's listeners know; additionalData is cast, not checked.
 */
const messageOf = ({ title, body, additionalData }: OSNotification): PushMessage => ({
  title,
  body,
  additionalData: additionalData as Record<string, unknown> | undefined,
});

/** Some web views have no `origin` for addresses of the shell's own scheme. */
function isOwnPage(address: string): boolean {
  // A relative address takes the page's base, so "/b2b/library" counts as an own page. The host
  // includes the port, so another port is another site. An address that can't be parsed throws.
  const { protocol, host } = new URL(address, document.baseURI);
  return protocol === location.protocol && host === location.host;
}

/** The phone shell: each operation is handed to the plugin for it. */
export class PhoneDevice implements Device {
  readonly isPhone = true;
  readonly isDesktopShell = false;
  readonly isIos = Capacitor.getPlatform() === 'ios';
  readonly isAndroid = Capacitor.getPlatform() === 'android';
  readonly tracker = new PhoneTracker();

  /**
   * Calling inject works only while the device is being constructed, so the injector is kept for
   * lookups that come later.
   */
  private readonly injector = inject(Injector);
  /**
   * Fields are set up in the order they are written, and the groups below take these subjects as
   * they are built: they must stay above them. A subject replays nothing, so an event without a
   * listener is gone.
   */
  private readonly paused = new Subject<void>();
  private readonly resumed = new Subject<void>();
  private readonly lost = new Subject<void>();
  private readonly regained = new Subject<void>();
  private readonly arrived = new Subject<PushMessage>();
  private readonly tapped = new Subject<PushMessage>();
  private readonly backButton = new BackButton();
  private listensToPush = false;

  readonly network: DeviceNetwork;

  /** `files` must have found its folders. */
  constructor(
    readonly files: PhoneFiles,
    typeAtStart: ConnectionType,
  ) {
    // Set here because it needs the constructor's argument; the field initialisers have already
    // run, so the subjects exist.
    this.network = {
      typeAtStart,
      connectionType: async () => (await Network.getStatus()).connectionType,
      lost: this.lost,
      regained: this.regained,
    };
    void App.addListener('pause', () => this.paused.next());
    void App.addListener('resume', () => this.resumed.next());
    // Once an app listens to this event, Capacitor drops its default of going back in the web
    // view; what a press does is then up to BackButton alone.
    void App.addListener('backButton', () => this.backButton.press());
    void Network.addListener('networkStatusChange', ({ connected }) =>
      (connected ? this.regained : this.lost).next(),
    );
  }

  readonly app: DeviceApp = {
    facts: async () => {
      // The three questions don't depend on each other and run side by side; if one fails, facts
      // fails as a whole.
      const [app, device, id] = await Promise.all([
        App.getInfo(),
        DeviceInfo.getInfo(),
        DeviceInfo.getId(),
      ]);
      return {
        appName: app.name,
        appId: app.id,
        appVersion: app.version,
        shellVersion: device.webViewVersion,
        model: device.model,
        osVersion: device.osVersion,
        id: id.identifier,
        // Phones no longer tell it to apps.
        serial: null,
      };
    },
    paused: this.paused,
    resumed: this.resumed,
    exit: () => void App.exitApp(),
  };

  readonly windows: DeviceWindows = {
    // The options reach only the separate browser; a window for an own page takes just the
    // address, target and button text.
    openInApp: (url, target = '_blank', options) =>
      isOwnPage(url)
        ? openOwnWindow(url, target, this.closeText())
        : openBrowser(url, target, options),
    openOutside: (url) => void page.cordova.InAppBrowser.open(url, '_system'),
    playMedia: async (address, options) => {
      // The screen is turned before the player opens, and a failing lock keeps it from opening.
      // The player's promise resolves on closing, so the lock holds for the whole playback.
      if (options.orientation) await this.person.lockOrientation(options.orientation);
      await playMedia(address, options, this.closeText());
      if (options.orientation) await this.person.unlockOrientation();
    },
  };

  readonly person: DevicePerson = {
    hasBiometrics: async () => (await BiometricAuth.checkBiometry()).isAvailable,
    // Any failure counts as false, whether the person gave up, wasn't recognised or the phone has
    // nothing set up. With allowDeviceCredential the phone's own code or pattern will do as well.
    checkBiometrics: ({ title, subtitle, description, fallbackButton }) =>
      BiometricAuth.authenticate({
        reason: description,
        androidTitle: title,
        androidSubtitle: subtitle,
        iosFallbackTitle: fallbackButton,
        allowDeviceCredential: true,
      }).then(
        () => true,
        () => false,
      ),
    // The box blocks the page until it is closed, so the promise is already settled when the
    // caller gets it.
    alert: (text) => Promise.resolve(window.alert(text)),
    confirm: (text) => Promise.resolve(window.confirm(text)),
    openStorePage: (appId) => {
      // Both schemes belong to the store apps, so the system has to open them, not a web view.
      this.windows.openOutside(
        this.isIos ? `itms-apps://itunes.apple.com/app/id${appId}` : `market://details?id=${appId}`,
      );
      return Promise.resolve();
    },
    askForRating: (prompt) => askForRating(prompt, this),
    share: async (content) => void (await Share.share(content)),
    screenPicture,
    lockOrientation: (orientation) => ScreenOrientation.lock({ orientation }),
    unlockOrientation: () => ScreenOrientation.unlock(),
    onBackButton: (priority, handler) => this.backButton.on(priority, handler),
  };

  readonly senses: DeviceSenses = {
    scanQrCode: async () => {
      // The scanner's code is loaded with the first scan, not with the app.
      const scanner = await import('@capacitor/barcode-scanner');
      try {
        const { ScanResult } = await scanner.CapacitorBarcodeScanner.scanBarcode({
          hint: scanner.CapacitorBarcodeScannerTypeHint.QR_CODE,
        });
        return { cancelled: false, text: ScanResult };
      } catch (error) {
        // Closing the scanner is an ordinary answer with an empty text; every other failure goes
        // on to the caller.
        if ((error as { code?: string }).code === scanCancelled) {
          return { cancelled: true, text: '' };
        }
        throw error;
      }
    },
    position: async (options) => (await Geolocation.getCurrentPosition(options)).coords,
    // The question about the permission fails while positioning is off.
    isPositionOn: () =>
      Geolocation.checkPermissions().then(
        () => true,
        () => false,
      ),
    openPositionSettings: async () => {
      await NativeSettings.open({
        optionAndroid: AndroidSettings.Location,
        optionIOS: IOSSettings.LocationServices,
      });
    },
  };

  readonly push: DevicePush = {
    start: (pushAppId) => {
      // This runs on every start, with the id given then; only the listeners below are limited to
      // one registration.
      page.plugins.OneSignal.initialize(pushAppId);
      // Every sign-in starts it anew, and it would tell each listener.
      if (this.listensToPush) return Promise.resolve();
      this.listensToPush = true;
      // Nothing here calls preventDefault on the event, so OneSignal goes on to show the
      // notification.
      page.plugins.OneSignal.Notifications.addEventListener('foregroundWillDisplay', (event) =>
        this.arrived.next(messageOf(event.getNotification())),
      );
      page.plugins.OneSignal.Notifications.addEventListener('click', ({ notification }) =>
        this.tapped.next(messageOf(notification)),
      );
      return Promise.resolve();
    },
    // With true, a person who refused earlier is led to the phone's settings, since the system
    // won't ask again.
    askPermission: () => page.plugins.OneSignal.Notifications.requestPermission(true),
    arrived: this.arrived,
    tapped: this.tapped,
    cloudMessages: new Observable((subscriber) => {
      // The order decides who wins: the sender's data may replace messageType, title and body, so
      // a data field messageType "data" overrides "notification". The tap comes last and can't be
      // set by the sender; it is undefined for a message that came while the app was open.
      const pass = ({ title, body, data }: PushNotificationSchema, tap?: string) =>
        subscriber.next({ messageType: 'notification', title, body, ...data, tap });
      void PushNotifications.addListener('pushNotificationReceived', (message) => pass(message));
      void PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
        pass(notification, 'background'),
      );
      // Registering waits for the person's answer but doesn't look at it, so it follows a refusal
      // too.
      void PushNotifications.requestPermissions().then(() => PushNotifications.register());
    }),
    userId: () => page.plugins.OneSignal.User.pushSubscription.getIdAsync(),
    token: () =>
      new Promise((resolve, reject) => {
        // The token comes by this event, not from register, so both listeners are added before
        // that call. A value of digits and capitals A to F alone, such as "0A1F", is rejected; one
        // with any other character, such as "c0:A1", resolves. The first outcome settles the
        // promise.
        void PushNotifications.addListener('registration', ({ value }) => {
          // An iPhone without Firebase has Apple's token alone.
          if (/^[\dA-F]+$/.test(value)) reject(new Error('Firebase is not part of this app.'));
          else resolve(value);
        });
        void PushNotifications.addListener('registrationError', reject);
        PushNotifications.register().catch(reject);
      }),
  };

  readonly webView: DeviceWebView = {
    // It rejects with the plugin's reason, which is a plain string and no Error.
    clearCache: () => new Promise((resolve, reject) => page.CacheClear(resolve, reject)),
    clearCookies: () => CapacitorCookies.clearAllCookies(),
    hideSplashScreen: () => SplashScreen.hide(),
    // The value is a factor: 1 stands for 100 percent.
    ignoreTextZoom: () => TextZoom.set({ value: 1 }),
  };

  readonly accounts: DeviceAccounts = {
    google: async (webClientId) => {
      const { SocialLogin } = await import('@capgo/capacitor-social-login');
      // Online mode brings the profile straight to the app. The check of responseType below also
      // narrows the type, since the offline answer has no profile.
      await SocialLogin.initialize({ google: { webClientId, mode: 'online' } });
      const { result } = await SocialLogin.login({ provider: 'google', options: {} });
      if (result.responseType !== 'online') throw new Error('Google named nobody.');
      const { id, email, name } = result.profile;
      return { id: id ?? '', email: email ?? '', name: name ?? '' };
    },
    facebook: async (appId) => {
      const { SocialLogin } = await import('@capgo/capacitor-social-login');
      await SocialLogin.initialize({ facebook: { appId } });
      const { result } = await SocialLogin.login({
        provider: 'facebook',
        options: { permissions: ['public_profile', 'email'] },
      });
      const { userID: id, email, name } = result.profile;
      // Without an access token the && yields that missing token itself, which is the null that
      // callers check for.
      return result.accessToken && { id, email: email ?? '', name: name ?? '' };
    },
  };

  ready(): Promise<void> {
    // Cordova calls a listener at once when deviceready has already fired, so asking late or
    // repeatedly resolves as well.
    return new Promise((resolve) =>
      document.addEventListener('deviceready', () => resolve(), { once: true }),
    );
  }

  presentsCertificate(address: string, fingerprint: string): Promise<boolean> {
    // Any error from the plugin becomes false, so a server that can't be reached looks the same as
    // one with another certificate. The promise has no path for failure.
    return new Promise((resolve) =>
      page.plugins.sslCertificateChecker.check(
        () => resolve(true),
        () => resolve(false),
        address,
        fingerprint,
      ),
    );
  }

  private closeText(): string {
    // Looked up for each window, so the button follows the language in use at that moment. While
    // no translation is loaded, instant gives back the key "CLOSE".
    return this.injector.get(TranslateService).instant('CLOSE') as string;
  }
}
