import { decoded, webAddress } from '@/core/navigation/web-address';
import { youTubePlayer } from '@/wire/video-sites';

export interface Media {
  kind: 'picture' | 'sound' | 'film' | 'vimeo' | 'youtube';
  address: string;
}

/** What an address leads to, by its path: a host may be called anything. */
export function fileKind(address: string): 'pdf' | 'film' | 'sound' | 'picture' | 'other' {
  const path = address.toLowerCase().replace(/^https?:\/\/[^/?#]*/, '');
  if (path.includes('.pdf')) return 'pdf';
  if (/\.(mp4|mov|webm)/.test(path)) return 'film';
  if (path.includes('.mp3')) return 'sound';
  return /\.(jpe?g|gif|png|svg|webp)/.test(path) ? 'picture' : 'other';
}

/**
 * What a picture shows, as far as its file says so: "wet-floor.png" is a wet floor, "IMG_2031.jpg" nothing.
 */
export function pictureName(address: string): string {
  const [file = ''] = address.split(/[?#]/)[0]!.split('/').slice(-1);
  const name = decoded(file.replace(/\.\w+$/, '')).replace(/[-_\s]+/g, ' ');
  return /^(?!img\b|image\b|picture\b|photo\b)[\p{L}\p{M} ]{3,}$/iu.test(name) ? name : '';
}

/** How the picture, sound or film of a question or an option is shown. */
export function mediaOf(text: string | null | undefined): Media | null {
  const address = webAddress(text ?? '');
  if (!address) return null;
  const url = new URL(address);
  if (url.hostname === 'player.vimeo.com') {
    return { kind: 'vimeo', address: address.replace(/^http:/, 'https:') };
  }
  const film = youTubePlayer(url);
  if (film) {
    // It tells us that it plays.
    film.searchParams.set('enablejsapi', '1');
    film.searchParams.set('rel', '0');
    return { kind: 'youtube', address: film.href };
  }
  const kind = fileKind(address);
  return { kind: kind === 'film' || kind === 'sound' ? kind : 'picture', address };
}
