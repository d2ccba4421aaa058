import { isPicture } from '@/wire/file-kinds';
import { answering } from '@/wire/films';
import { make } from './elements';
import { pageFrame } from './frame';

export type MediaKind = 'audio' | 'glintor' | 'vimeo' | 'video' | 'image' | 'youtube' | 'nothing';

/** How a course's content is shown; `type` without blanks, in upper case. */
export function mediaKind(type: string, address: string): MediaKind {
  const { hostname } = new URL(address);
  if (type === 'AUDIOCOURSE') return 'audio';
  if (type === 'GLINTOR') return 'glintor';
  if (type === 'VIDEOCOURSE') return hostname === 'player.vimeo.com' ? 'vimeo' : 'video';
  if (isPicture(address)) return 'image';
  return type === 'YOUTUBECOURSE' ? 'youtube' : 'nothing';
}

/** Without its controls a learner can not skip a part of the video. */
export function vimeoAddress(address: string, hasControls: boolean): string {
  const url = new URL(address);
  url.searchParams.set('controls', hasControls ? '1' : '0');
  return url.href;
}

const film = (title: string) => ({
  title: title || 'Video',
  allow: 'autoplay; encrypted-media; fullscreen',
});

/** The site is known to be Vimeo's. */
export const vimeoFrame = (address: string, title: string, hasControls: boolean) =>
  make('iframe', { ...film(title), src: vimeoAddress(address, hasControls) });

/** Content that needs nothing of ours to play. */
export function mediaElement(kind: MediaKind, src: string, title: string): HTMLElement | null {
  switch (kind) {
    case 'audio':
      return withControls(make('audio', { src }));
    case 'video':
      return withControls(make('video', {}, make('source', { src, type: 'video/mp4' })));
    case 'vimeo':
      return vimeoFrame(src, title, true);
    case 'image':
      return make('img', { src, alt: title });
    case 'youtube':
      return pageFrame({ ...film(title), id: 'youtubeIframe', src: answering(src) });
    default:
      return null;
  }
}

function withControls(media: HTMLMediaElement): HTMLMediaElement {
  media.autoplay = media.controls = true;
  media.setAttribute('controlslist', 'nodownload');
  media.setAttribute('playsinline', '');
  return media;
}
