import { environment } from '@/environments/environment';

/** The kind of client, as the analytics services get it. */
export type PlatformLabel = 'iOS' | 'Android' | 'browser';

/** The part of the web push service's script that is used. It takes functions to run once it is ready. */
export interface WebPush {
  push(whenReady: () => unknown): void;
  init(options: {
    appId: string;
    autoResubscribe: boolean;
    notifyButton: { enable: boolean };
    /** From the site's root. */
    serviceWorkerPath: string;
    serviceWorkerParam: { scope: string };
  }): Promise<void>;
  showNativePrompt(): Promise<void>;
  isPushNotificationsEnabled(): Promise<boolean>;
  getUserId(): Promise<string | null>;
  on(event: 'notificationPermissionChange', handler: () => void): void;
}

interface HostFunctions {
  loadGAScript(trackingId: string): void;
  loadGTMScript(containerId: string, platform: PlatformLabel): void;
  loadMatomoScript(siteId: string): void;
  sendDataToMatomo(
    userId: string,
    category: string,
    action: string,
    name: string,
    value: string,
  ): void;
  loadHotjarScript(siteId: string): void;
  /** Resolves once `OneSignal` is there, or there is none to be had. */
  loadOneSignalScript(): Promise<void>;
}

type QueueingFunction = ((...command: unknown[]) => void) & { q?: unknown[] };

declare global {
  interface Window extends Partial<HostFunctions> {
    dataLayer?: unknown[];
    gtag?: (...command: unknown[]) => void;
    /** A list until the tracker has loaded, then the tracker itself. */
    _paq?: { push(command: unknown[]): unknown };
    _mtm?: unknown[];
    hj?: QueueingFunction;
    _hjSettings?: { hjid: string; hjsv: number };
    isGTMInitialized?: boolean;
    OneSignal?: WebPush;
  }
}

/** Adds an outside script before the first one of the page. */
function load(address: string, isDeferred = false): HTMLScriptElement {
  const script = document.createElement('script');
  script.async = true;
  script.defer = isDeferred;
  script.src = address;
  const first = document.querySelector('script');
  if (first) first.before(script);
  else document.head.append(script);
  return script;
}

const isLocalFile = () => location.protocol === 'file:';

const services = environment.outsideServices;

/**
 * What the page offers for loading outside analytics and push services. None of it is called until
 * an organisation has an id for the service.
 */
export const hostFunctions: HostFunctions = {
  loadGAScript(trackingId) {
    if (isLocalFile()) return;
    load(`${services.googleTags}/gtag/js?id=${encodeURIComponent(trackingId)}`);
    const dataLayer = (window.dataLayer ??= []);
    window.gtag = function () {
      // eslint-disable-next-line prefer-rest-params -- Google's script takes no array for a command.
      dataLayer.push(arguments);
    };
    window.gtag('js', new Date());
    window.gtag('config', trackingId);
  },

  loadGTMScript(containerId, platform) {
    if (window.isGTMInitialized) return;
    window.isGTMInitialized = true;
    (window.dataLayer ??= []).push({ 'gtm.start': Date.now(), event: 'gtm.js' });
    load(`${services.googleTags}/gtm.js?id=${encodeURIComponent(containerId)}`);

    const scripts = services.engagementScripts;
    const ownScript = platform === 'browser' ? scripts.hosts[location.hostname] : undefined;
    const engagementScript = ownScript ?? scripts[platform];
    if (!engagementScript) return;
    (window._mtm ??= []).push({ 'mtm.startTime': Date.now(), event: 'mtm.Start' });
    load(engagementScript, true);
  },

  loadMatomoScript(siteId) {
    if (isLocalFile() || !services.matomo) return;
    const tracker = (window._paq ??= [] as unknown[][]);
    tracker.push(['trackPageView']);
    tracker.push(['enableLinkTracking']);
    tracker.push(['setTrackerUrl', `${services.matomo}matomo.php`]);
    tracker.push(['setSiteId', siteId]);
    load(`${services.matomo}matomo.js`);
  },

  sendDataToMatomo(userId, category, action, name, value) {
    if (isLocalFile() || !services.matomo) return;
    const tracker = (window._paq ??= [] as unknown[][]);
    if (userId) tracker.push(['setUserId', userId]);
    tracker.push(['trackEvent', category, action, name, value]);
    tracker.push(['trackPageView']);
  },

  loadHotjarScript(siteId) {
    if (isLocalFile()) return;
    const queue: QueueingFunction = function () {
      // eslint-disable-next-line prefer-rest-params -- Hotjar's script reads each call's arguments.
      (queue.q ??= []).push(arguments);
    };
    window.hj ??= queue;
    window._hjSettings = { hjid: siteId, hjsv: 6 };
    load(`${services.hotjar}/c/hotjar-${encodeURIComponent(siteId)}.js?sv=6`);
  },

  async loadOneSignalScript() {
    const address = '/sdks/OneSignalSDK.js';
    // A site without the file answers with the app's page.
    const answer = await fetch(address, { method: 'HEAD' }).catch(() => null);
    if (!answer?.ok || !answer.headers.get('content-type')?.includes('javascript')) return;
    const script = load(address);
    await new Promise((resolve) => (script.onload = script.onerror = resolve));
  },
};
