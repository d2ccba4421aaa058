import type { InAppWindow, InAppWindowEvent } from '../device';
import { Subject } from 'rxjs';
import type { OneSignalPlugin } from 'onesignal-cordova-plugin';

type BrowserEvent = 'loadstart' | 'loadstop' | 'loaderror' | 'exit';

interface Browser {
  addEventListener(type: BrowserEvent, listener: (event: InAppWindowEvent) => void): void;
  executeScript(script: { code: string }, done: (values: unknown[]) => void): void;
  close(): void;
}

/** What the Cordova plugins put into the page of the phone shell. */
export interface CordovaPage {
  cordova: { InAppBrowser: { open(url: string, target: string, options?: string): Browser } };
  CacheClear(success: () => void, error: (reason: string) => void): void;
  plugins: {
    /** The page's own `OneSignal` is the plugin's module, which only has its types. */
    OneSignal: OneSignalPlugin;
    sslCertificateChecker: {
      check(
        success: (message: string) => void,
        error: (message: string) => void,
        address: string,
        fingerprint: string,
      ): void;
    };
  };
}

export const page = globalThis as unknown as CordovaPage;

/** A window of the phone's in-app browser, which is a web view of its own. */
export function openBrowser(url: string, target: string, options?: string): InAppWindow {
  const browser = page.cordova.InAppBrowser.open(url, target, options);
  const streamOf = (type: BrowserEvent) => {
    const stream = new Subject<InAppWindowEvent>();
    browser.addEventListener(type, (event) => stream.next(event));
    return stream;
  };
  const loadstart = streamOf('loadstart');
  const loadstop = streamOf('loadstop');
  const loaderror = streamOf('loaderror');
  const exit = new Subject<void>();
  browser.addEventListener('exit', () => {
    exit.next();
    for (const stream of [loadstart, loadstop, loaderror, exit]) stream.complete();
  });
  return {
    loadstart,
    loadstop,
    loaderror,
    exit,
    close: () => browser.close(),
    executeScript: (code) =>
      new Promise((resolve) => browser.executeScript({ code }, ([value]) => resolve(value))),
  };
}
