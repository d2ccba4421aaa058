/** The Microsoft Teams tab in which the app is shown. */
export interface TeamsTab {
  pageId: string;
  subPageId: string;
  clientType: string;
}

/** Null outside Teams. Only a page inside another one can be a tab, so others load no library. */
export async function teamsTab(): Promise<TeamsTab | null> {
  if (window.parent === window && !('nativeInterface' in window)) return null;
  try {
    const { app } = await import('@microsoft/teams-js');
    await app.initialize();
    const context = await app.getContext();
    return {
      pageId: context.page.id,
      subPageId: context.page.subPageId ?? '',
      clientType: context.app.host.clientType,
    };
  } catch (error) {
    console.error('No answer from Microsoft Teams', error);
    return null;
  }
}
