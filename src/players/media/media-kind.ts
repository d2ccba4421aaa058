export type MediaKind = 'audio' | 'glintor' | 'vimeo' | 'video' | 'image' | 'youtube' | 'nothing';

const isVimeo = (address: string): boolean => new URL(address).hostname === 'player.vimeo.com';

/** How a course's content is shown; `type` without blanks, in upper case. */
export function mediaKind(type: string, address: string): MediaKind {
  if (type === 'AUDIOCOURSE') return 'audio';
  if (type === 'GLINTOR') return 'glintor';
  if (type === 'VIDEOCOURSE') return isVimeo(address) ? 'vimeo' : 'video';
  if (/\.(jp|png|gif)/.test(address)) return 'image';
  return type === 'YOUTUBECOURSE' ? 'youtube' : 'nothing';
}

/** Without its controls a learner can not skip a part of the video. */
export function vimeoAddress(address: string, hasControls: boolean): string {
  const url = new URL(address);
  url.searchParams.set('controls', hasControls ? '1' : '0');
  return url.href;
}
