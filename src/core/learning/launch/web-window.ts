import { SharedKeys } from '@/wire/storage-keys';
import { tryWindow } from '../../navigation/try-window';
import { webAddress } from '../../navigation/web-address';
import { windowFeatures } from './launch-rules';
import type { Content, ContentWindow } from './launch-window';

/** Nothing else from another storage gets into the app's. */
const told: string[] = [SharedKeys.shownContent, SharedKeys.shouldClose];

/**
 * Opens a browser window and calls `ended` when it is gone or asks to be closed. Null when the browser
 * doesn't let a window open. It shows `waiting` as long as there is no address.
 */
export function openWebWindow(
  { address, id, outside = false, shown, size = {} }: Content,
  waiting: string,
  /** The learner works in a window that has another storage. */
  active: () => void,
  ended: () => void,
): ContentWindow | null {
  const isKnown = typeof address === 'string';
  const known = isKnown && (!outside || webAddress(address)) ? address : '';
  const { opened, isOpen } = tryWindow(known, 'Course', windowFeatures(size, screen));
  // Where nobody gets hold of the window, it goes on by itself.
  if (!opened) return known && isOpen ? { leave: nothing, close: nothing } : null;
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
  const lookNow = () => look();
  /** A window that has another storage says what it writes there (`players/shared/tell-app.ts`). */
  const hearApart = ({ source, data }: MessageEvent<{ key: string; value: string } | null>) => {
    if (source !== opened || !data) return;
    const { key, value: newValue } = data;
    if (key === SharedKeys.lastActivity) active();
    if (!told.includes(key)) return;
    localStorage.setItem(key, newValue);
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  };
  let timer: ReturnType<typeof setInterval> | undefined = setInterval(lookNow, 1000);
  // The timers of a covered page are slow; these come at once.
  window.addEventListener('storage', hear);
  window.addEventListener('message', hearApart);
  window.addEventListener('focus', lookNow);
  document.addEventListener('visibilitychange', lookNow);
  const stop = () => {
    clearInterval(timer);
    timer = undefined;
    window.removeEventListener('storage', hear);
    window.removeEventListener('message', hearApart);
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
    opened.opener = null;
    if (!known) close();
  }
  return { leave: stop, close };
}

const nothing = () => undefined;

const queryOf = (address: string): string => address.replace(/^[^?]*/, '');

/** The window may still show the content before, which must end by itself. */
function askToWait(opened: Window, text: string): void {
  try {
    if (opened.location.href === 'about:blank') opened.document.body.textContent = text;
  } catch {
    // It shows somebody else's page.
  }
}
