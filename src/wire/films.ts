import { readAddress } from './address';
import { isVideoSite } from './video-sites';

/** The same film in a player that answers questions, which YouTube's does only when its address says so. */
export function answering(film: string): string {
  const address = readAddress(film);
  if (!address?.hostname.includes('youtube') || address.searchParams.has('enablejsapi'))
    return film;
  address.searchParams.set('enablejsapi', '1');
  return address.href;
}

const questions = [{ event: 'listening' }, { method: 'addEventListener', value: 'timeupdate' }];

/** Tells while a film of another site plays in a frame: its player says how far it is, once it is asked. */
export function watchFilm(frame: HTMLIFrameElement, tell: () => void): void {
  const address = answering(frame.src);
  if (address !== frame.src) {
    // It loads once more, and is asked then.
    frame.src = address;
    return;
  }
  const { hostname, origin } = new URL(address);
  const player = frame.contentWindow;
  if (!player || !isVideoSite(hostname)) return;
  for (const question of questions) player.postMessage(JSON.stringify(question), origin);
  frame.ownerDocument.defaultView?.addEventListener('message', ({ source, data }) => {
    const text = typeof data === 'string' ? data : JSON.stringify(data);
    if (source === player && /"currentTime"|"event":"timeupdate"/.test(text)) tell();
  });
}
