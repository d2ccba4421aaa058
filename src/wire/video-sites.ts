import { readAddress } from './address';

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

/** The same film in a player that answers questions, which YouTube's does only when its address says so. */
export function answering(film: string): string {
  const address = readAddress(film);
  if (!address || !youTube.test(address.hostname)) return film;
  if (address.searchParams.has('enablejsapi')) return film;
  address.searchParams.set('enablejsapi', '1');
  return address.href;
}

/** Asks a film in a frame to say how far it is, which it then does while it plays. */
export function askFilm(frame: HTMLIFrameElement): void {
  const address = answering(frame.src);
  if (address !== frame.src) {
    // It loads once more, and is asked then.
    frame.src = address;
    return;
  }
  const { hostname, origin } = new URL(address);
  const question = youTube.test(hostname)
    ? { event: 'listening' }
    : { method: 'addEventListener', value: 'timeupdate' };
  frame.contentWindow?.postMessage(JSON.stringify(question), origin);
}

/** Whether a message is the answer of a film that plays. */
export const saysThatItPlays = ({ origin, data }: MessageEvent<unknown>): boolean =>
  isVideoSite(readAddress(origin)?.hostname ?? '') &&
  /"currentTime"|"event":"timeupdate"/.test(typeof data === 'string' ? data : JSON.stringify(data));
