const youTube = /^((www|m|music)\.)?youtube(-nocookie)?\.com$|^youtu\.be$/;

/** Whether we know the site as one that shows films. */
export const isVideoSite = (host: string): boolean =>
  host === 'player.vimeo.com' || youTube.test(host);

/** The film that an address of YouTube names, in any of the forms that the site hands out. Null for other sites. */
export function youTubeId({ hostname, pathname, searchParams }: URL): string | null {
  if (!youTube.test(hostname)) return null;
  const [first, second] = pathname.slice(1).split('/');
  return searchParams.get('v') ?? (hostname === 'youtu.be' ? first : second) ?? '';
}
