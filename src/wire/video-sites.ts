const youTube = /^((www|m|music)\.)?youtube(-nocookie)?\.com$|^youtu\.be$/;

/** Whether we know the site as one that shows films. */
export const isVideoSite = (host: string): boolean =>
  host === 'player.vimeo.com' || youTube.test(host);

/**
 * The page that plays the film or the list of films that an address of YouTube names, in any of the forms that the
 * site hands out. Null for other sites.
 */
export function youTubePlayer({ hostname, pathname, searchParams }: URL): URL | null {
  if (!youTube.test(hostname)) return null;
  const [first, second] = pathname.slice(1).split('/');
  const film = searchParams.get('v') || (hostname === 'youtu.be' ? first : second);
  const list = searchParams.get('list');
  const shown = film || (list ? 'videoseries' : '');
  const player = new URL(`https://www.youtube.com/embed/${encodeURIComponent(shown)}`);
  if (list && shown === 'videoseries') player.searchParams.set('list', list);
  return player;
}
