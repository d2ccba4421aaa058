import type { LaunchData } from '@/wire/launch-data';
import { watchActivity } from '../shared/activity';
import { contentAddress } from '../shared/addresses';
import { byId, make, removeLoader } from '../shared/elements';
import { closingNotice } from '../shared/notice';
import { Requests } from '../shared/requests';
import { readCourseName, readSession } from '../shared/session';
import { chkLogoutScenario } from '../shared/sign-out';
import { hhmmssTOsec } from '../shared/times';
import { initMediaEvents } from './library-player';
import { mediaKind, vimeoAddress } from './media-kind';
import { MediaProgress } from './media-progress';
import { createVideoPlayer } from './video-player';
import { createVimeoPlayer } from './vimeo-player';

const nothingToPlay =
  'There is nothing to play here. Open the course again, or ask your training team for help.';

/** A recording or video with the browser's own controls. */
function playPlain(media: HTMLMediaElement, progress: MediaProgress): HTMLMediaElement {
  media.autoplay = media.controls = true;
  media.setAttribute('controlslist', 'nodownload');
  media.setAttribute('playsinline', '');
  media.addEventListener('timeupdate', () => {
    if (!progress.isCompleted) progress.savePlayheadPosition(media.currentTime);
  });
  media.addEventListener('ended', () => void progress.setCompletion());
  return media;
}

function initGlintor(address: string, launch: LaunchData, progress: MediaProgress): HTMLElement {
  const video = make('video', { id: 'videoHolder', src: address, preload: 'auto', autoplay: true });
  video.setAttribute('disablepictureinpicture', '');
  video.setAttribute('playsinline', '');
  const screen = make('div', { className: 'screen' }, video);
  const stage = make('div', { className: 'stage' }, screen);
  const { player, allowSeeking } = createVideoPlayer(video, stage);
  if (progress.isCompleted) allowSeeking();
  video.addEventListener('ended', allowSeeking);
  // Some senders put the planned duration here, as hh:mm:ss: nobody wants to start there.
  const resumeAt = Number(launch.p_TotalAccessTime) || 0;
  initMediaEvents({ player, progress, holder: screen, resumeAt, completed: () => undefined });
  return stage;
}

function initVimeo(address: string, launch: LaunchData, progress: MediaProgress): HTMLElement {
  const frame = make('iframe', {
    src: vimeoAddress(address, progress.isCompleted),
    title: readCourseName() || 'Video',
    allow: 'autoplay; encrypted-media; fullscreen',
  });
  const screen = make('div', { className: 'screen' }, frame);
  const time = launch.p_TotalAccessTime;
  // The library looks for its frame in the page.
  queueMicrotask(() =>
    initMediaEvents({
      player: createVimeoPlayer(frame),
      progress,
      holder: screen,
      resumeAt: time.indexOf(':') > 0 ? hhmmssTOsec(time) : 0,
      completed: () => (frame.src = vimeoAddress(address, true)),
    }),
  );
  return screen;
}

function contentOf(
  address: string | null,
  launch: LaunchData,
  progress: MediaProgress,
): HTMLElement | null {
  if (!address) return null;
  const title = readCourseName();
  switch (mediaKind(launch.coursetype, address)) {
    case 'audio':
      return playPlain(make('audio', { src: address }), progress);
    case 'glintor':
      return initGlintor(address, launch, progress);
    case 'vimeo':
      return initVimeo(address, launch, progress);
    case 'video': {
      const source = make('source', { src: address, type: 'video/mp4' });
      return playPlain(make('video', {}, source), progress);
    }
    case 'image':
      return make('img', { src: address, alt: title });
    case 'youtube':
      return make('iframe', {
        id: 'youtubeIframe',
        src: address,
        title: title || 'Video',
        allow: 'autoplay; encrypted-media; fullscreen',
      });
    case 'nothing':
      return null;
  }
}

function initParams(): void {
  const launch = readSession();
  if (!launch || launch.url.includes('null')) {
    window.close();
    return;
  }
  const progress = new MediaProgress(launch, new Requests(launch));
  const content = contentOf(contentAddress(launch.url), launch, progress);
  if (content) byId('mediaContainer').append(content);
  else document.body.append(closingNotice(nothingToPlay));
  watchActivity(window);
  if (launch.mobileApp === 'web') chkLogoutScenario();
}

document.addEventListener('DOMContentLoaded', () => {
  try {
    initParams();
  } finally {
    removeLoader();
  }
});
