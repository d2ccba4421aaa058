/** In another site's frame, as in Teams, the app has a storage apart from that of the windows it opens. */
function framedStorage(): Storage | null {
  const app = window.opener as Window | null;
  try {
    return app && app.parent !== app ? app.localStorage : null;
  } catch {
    // It is gone, or shows somebody else's page.
    return null;
  }
}

/** The app finds nothing of what this window keeps. */
export const isApart = !!framedStorage();

/** Null once an app with a storage of its own is gone. */
export const storageOfApp = (): Storage | null => (isApart ? framedStorage() : localStorage);
