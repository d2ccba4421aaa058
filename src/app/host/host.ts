import type { BrowserRecord } from '@/core/common/replies';
import { hostFunctions } from '@/logging/host-functions';
import { SharedKeys } from '@/wire/storage-keys';
import { deviceSpecOf } from './device-spec';
import { AccessNotAllowed, explainMissingStorage, mayStore } from './access';
import { accordionService } from './accordion';
import { onmousemoves, validateLastCloseTime } from './close-time';
import { everySecond } from '@/wire/heartbeat';
import { followOtherTabs } from './other-tabs';
import { mendedAddress } from '@/core/navigation/mended-address';

declare global {
  interface Window {
    AccessNotAllowed: (message: string) => void;
    deviceSpec: BrowserRecord;
    accordionService: typeof accordionService;
  }
}

/**
 * The browser's "back" never leaves the page: every step back is answered with one forward. What lies
 * over the page hears of it, and closes.
 */
function blockBack(): void {
  // What a page has kept with its address outlives a reload.
  history.pushState(history.state, '', location.href);
  let wentBack: boolean | undefined = false;
  addEventListener(
    'popstate',
    (event) => {
      // The router must not follow.
      event.stopImmediatePropagation();
      // The step forward comes here, too. Not every browser can tell the two apart. What closes may lead to another page,
      // so it hears of it only then: the address would go to the place before.
      const isBack = globalThis.navigation?.canGoForward;
      if (wentBack && !isBack) dispatchEvent(new Event('browserback'));
      wentBack = isBack;
      history.forward();
    },
    { capture: true },
  );
}

/**
 * Pages can outlive their learner's session: in another tab, and when the browser brings one that
 * was left back out of its memory. Then they start anew.
 */
function renewAfterSignOut(): void {
  const session = () => localStorage.getItem(SharedKeys.hasLoggedIn);
  let left: string | null = null;
  addEventListener('pagehide', () => (left = session()));
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted && session() !== left) location.reload();
  });
  followOtherTabs((reason) => {
    // Without a network it can't be loaded anew.
    if (navigator.onLine && !reason) location.reload();
    else dispatchEvent(new CustomEvent('signedout', { detail: reason }));
  });
}

/** What the page does before the app starts, and what it offers to the app. */
function back_block(): void {
  const address = mendedAddress(location.href);
  if (address !== location.href) history.replaceState(history.state, '', address);
  if (location.protocol !== 'file:') {
    blockBack();
    validateLastCloseTime();
  }
  renewAfterSignOut();
  // At once as well: a page that opened within this second would find no time.
  onmousemoves();
  everySecond(onmousemoves);
  addEventListener('beforeunload', onmousemoves);
}

Object.assign(window, {
  ...hostFunctions,
  AccessNotAllowed,
  accordionService,
  deviceSpec: deviceSpecOf(navigator, screen),
});
if (!mayStore()) {
  explainMissingStorage();
  // Nothing after this can work: the app isn't started.
  throw new Error('The browser keeps its storage from this page.');
}
back_block();
// The page's own script does the same earlier, where a policy lets it run.
document.getElementById('loadAgain')?.addEventListener('click', () => location.reload());
