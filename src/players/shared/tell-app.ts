import { SharedKeys } from '@/wire/storage-keys';

/** What an app with the same storage reads there. */
const told = [SharedKeys.lastActivity, SharedKeys.shownContent, SharedKeys.shouldClose];

/** The app that has opened this window finds what it stores: neither lies at another address or in another site's frame. */
export function isStorageShared(): boolean {
  const app = window.opener as Window | null;
  try {
    return !app || app.closed || (!!app.localStorage && app.parent === app);
  } catch {
    return false;
  }
}

/** From now on, an app that has a storage of its own hears what this window stores for it. */
export function tellApp(): void {
  if (isStorageShared()) return;
  const last = new Map(told.map((key) => [key, localStorage.getItem(key)]));
  setInterval(() => {
    for (const key of told) {
      const value = localStorage.getItem(key);
      if (value === last.get(key)) continue;
      last.set(key, value);
      // Any site may have opened this window. Who is active is not for it.
      const said = key === SharedKeys.lastActivity ? '' : value;
      (window.opener as Window | null)?.postMessage({ key, value: said }, '*');
    }
  }, 300);
}
