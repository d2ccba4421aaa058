import { SharedKeys } from '@/wire/storage-keys';
import { webAddress } from '../../navigation/web-address';
import { windowFeatures } from './launch-rules';
import type { Content, ContentWindow } from './launch-window';

/**
 * Opens a browser window and calls `ended` when it is gone or asks to be closed. Null when the browser
 * doesn't let a window open. It shows `waiting` as long as there is no address.
 */
export function openWebWindow(
  { address, id, outside = false, shown, size = {} }: Content,
  waiting: string,
  ended: () => void,
): ContentWindow | null {
  const isKnown = typeof address === 'string';
  const features = windowFeatures(size, screen);
  const opened = window.open(isKnown && !outside ? address : '', 'Course', features);
  if (!opened) return null;
  opened.focus();

  let launch = isKnown ? queryOf(address) : '';
  let isOthers = false;
  const look = (isSure = false) => {
    if (!timer) return;
    const asksToClose = localStorage.getItem(SharedKeys.shouldClose) === 'yes' && !isOthers;
    if (!opened.closed) {
      // Whose content asks is told a moment after the key has changed.
      if (asksToClose && !isSure) setTimeout(look, 300, true);
      if (!asksToClose || !isSure) return;
    }
    stop();
    ended();
  };
  /** Content that another tab of the app has opened speaks through the same key. */
  const hear = ({ key, newValue, url }: StorageEvent) => {
    if (key === SharedKeys.shownContent && newValue === id) shown?.();
    if (key === SharedKeys.shouldClose) {
      isOthers = /\bdata=/.test(url) && !(launch && url.endsWith(launch));
    }
    look(key === SharedKeys.shouldClose);
  };
  // What nobody has heard is of earlier content.
  takeTold(opened);
  const lookNow = () => {
    for (const event of takeTold(opened)) {
      localStorage.setItem(event.key!, event.newValue!);
      dispatchEvent(event);
    }
    look();
  };
  let timer: ReturnType<typeof setInterval> | undefined = setInterval(lookNow, 1000);
  // The timers of a covered page are slow; these come at once.
  window.addEventListener('storage', hear);
  window.addEventListener('focus', lookNow);
  document.addEventListener('visibilitychange', lookNow);
  const stop = () => {
    clearInterval(timer);
    timer = undefined;
    window.removeEventListener('storage', hear);
    window.removeEventListener('focus', lookNow);
    document.removeEventListener('visibilitychange', lookNow);
  };
  const close = () => {
    stop();
    if (!opened.closed) opened.close();
  };

  const show = (target: string) => {
    // Other content may have taken the window meanwhile.
    if (!timer) return;
    const page = webAddress(target);
    if (!page) return close();
    launch = queryOf(page);
    if (outside) opened.opener = null;
    opened.location.href = page;
  };
  if (!isKnown) {
    askToWait(opened, waiting);
    address.then(show, () => show(''));
  } else if (outside) {
    show(address);
  }
  return { leave: stop, close };
}

/**
 * Another site's frame, such as that of Teams, has a storage apart from that of the windows it opens. Takes what
 * content has told the app there, as the events that a shared storage has.
 */
function takeTold(opened: Window): StorageEvent[] {
  if (window.parent === window) return [];
  try {
    const { localStorage: store, location } = opened;
    return [SharedKeys.shownContent, SharedKeys.shouldClose].flatMap((key) => {
      const newValue = store.getItem(key);
      store.removeItem(key);
      return newValue ? new StorageEvent('storage', { key, newValue, url: location.href }) : [];
    });
  } catch {
    // It is gone, or shows somebody else's page.
    return [];
  }
}

const queryOf = (address: string): string => address.replace(/^[^?]*/, '');

/** The window may still show the content before, which must end by itself. */
function askToWait(opened: Window, text: string): void {
  try {
    if (opened.location.href === 'about:blank') opened.document.body.textContent = text;
  } catch {
    // It shows somebody else's page.
  }
}
