/** The Microsoft Teams tab in which the app is shown. */
export interface TeamsTab {
  pageId: string;
  subPageId: string;
  clientType: string;
  /** The name by which Teams knows the person. */
  loginHint: string;
}

/** A page that is not Teams never answers. */
const silence = () =>
  new Promise<never>((_, reject) => setTimeout(() => reject(new Error('Not in Teams')), 2000));

/** Null outside Teams. Only a page inside another one can be a tab, so others load no library. */
export async function teamsTab(): Promise<TeamsTab | null> {
  if (window.parent === window && !('nativeInterface' in window)) return null;
  try {
    const { app } = await import('@microsoft/teams-js');
    const context = await Promise.race([app.initialize().then(() => app.getContext()), silence()]);
    return {
      pageId: context.page.id,
      subPageId: context.page.subPageId ?? '',
      clientType: context.app.host.clientType,
      loginHint: context.user?.loginHint ?? '',
    };
  } catch (error) {
    console.error('No answer from Microsoft Teams', error);
    return null;
  }
}
