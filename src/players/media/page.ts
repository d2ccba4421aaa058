/*
 * Builds the page that plays online course content and ties it to the recording of progress. It
 * reads the session first, and without a usable address it tries to close the window. Otherwise
 * one MediaProgress is made and handed to whichever element suits the media kind. The listeners
 * for loading and failure are on the container before the content goes in, so that no event is
 * missed. The sign-out check and the notes panel come last.
 */
import type { LaunchData } from '@/wire/launch-data';
import { share } from '@/wire/storage-keys';
import { hhmmssTOsec } from '@/wire/times';
import { wait } from '@/wire/wait';
import { contentAddress, lacksPart } from '../shared/addresses';
import { deliverEarlier } from '../shared/earlier-results';
import { byId, make } from '../shared/elements';
import { mediaElement, mediaKind, vimeoAddress, vimeoFrame } from '../shared/media';
import { closingNotice, openPage } from '../shared/notice';
import type { PanelHost } from '@/notes/panel';
import { initSuggestionParam } from '../shared/notes-panel';
import { secondsToHms } from '@/notes/panel-entries';
import { Requests } from '../shared/requests';
import { readCourseName, readSession } from '../shared/session';
import { chkLogoutScenario, showErrorMsg } from '../shared/sign-out';
import { tellApp } from '../shared/tell-app';
import { initMediaEvents } from './library-player';
import { MediaProgress } from './media-progress';
import { createVideoPlayer } from './video-player';
import { createVimeoPlayer } from './vimeo-player';

const nothingToPlay =
  'There is nothing to play here. Open the course again, or ask your training team for help.';
const notLoaded = 'This content could not be loaded. Open it again in a while.';

/**
 * For plain audio and video elements. Once the course is completed, playing it again no longer
 * moves the stored position, though reaching the end still calls setCompletion.
 */
function follow(media: HTMLMediaElement, progress: MediaProgress): void {
  media.addEventListener('timeupdate', () => {
    if (!progress.isCompleted) progress.savePlayheadPosition(media.currentTime);
  });
  media.addEventListener('ended', () => void progress.setCompletion());
}

/**
 * Seeking is open from the start for a completed course, otherwise from the first time the video
 * ends. The resume time must be a plain number of seconds: "125" resumes at 125, while "00:10:00"
 * is not a number and gives 0.
 */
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

/**
 * Here the resume time counts only in the form with colons: "00:01:05" gives 65, while a plain
 * "65" starts at 0. This is the reverse of initGlintor.
 */
function initVimeo(address: string, launch: LaunchData, progress: MediaProgress): HTMLElement {
  const frame = vimeoFrame(address, readCourseName(), progress.isCompleted);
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
  // The caller appends this element in the same synchronous run, so the microtask above finds the
  // frame in the page. An await between the two would break that.
  return screen;
}

function contentOf(
  address: string | null,
  launch: LaunchData,
  progress: MediaProgress,
): HTMLElement | null {
  if (!address) return null;
  const kind = mediaKind(launch.coursetype, address);
  if (kind === 'glintor') return initGlintor(address, launch, progress);
  if (kind === 'vimeo') return initVimeo(address, launch, progress);
  const content = mediaElement(kind, address, readCourseName());
  // Images and other elements without a timeline are returned unfollowed. The two branches above
  // connect their own players to the progress.
  if (content instanceof HTMLMediaElement) follow(content, progress);
  return content;
}

/** Notes keep the second at which they were written. */
function panelHost(type: string): PanelHost {
  // Other course types give undefined here, and their notes carry no time.
  const player = { AUDIOCOURSE: 'audio', VIDEOCOURSE: 'video' }[type];
  return {
    separator: '#)@$#',
    // Looked up at each call, so it gives the current second. A video course shown in a Vimeo
    // frame has no video element and gives an empty text.
    place() {
      const media = player && byId('mediaContainer').querySelector<HTMLMediaElement>(player);
      return media ? secondsToHms(media.currentTime) : '';
    },
    placeLabels: { note: ' | : ', suggestion: ' | ' },
    ready: wait(1000),
  };
}

async function initParams(): Promise<void> {
  const launch = await readSession();
  if (!launch || lacksPart(launch.url)) {
    window.close();
    // One that comes from the browser's history may not close itself.
    if (launch) document.body.append(closingNotice(nothingToPlay));
    else showErrorMsg();
    return;
  }
  const requests = new Requests(launch);
  // Not awaited: the content does not wait for earlier results to be delivered.
  void deliverEarlier(launch, requests);
  const progress = new MediaProgress(launch, requests);
  const container = byId('mediaContainer');
  const fail = () => {
    container.replaceChildren();
    document.body.append(closingNotice(notLoaded));
  };
  // Error and load events do not bubble, so the container hears those of its children only in the
  // capture phase.
  container.addEventListener('error', fail, { capture: true, once: true });
  // Emptied first, so the course id stands there only after this content has really loaded.
  share('shownContent', '');
  tellApp();
  const tellShown = () => share('shownContent', launch.course_id);
  // Images and frames fire load, audio and video fire loadeddata.
  for (const event of ['load', 'loadeddata']) {
    container.addEventListener(event, tellShown, { capture: true, once: true });
  }
  const content = contentOf(contentAddress(launch.url), launch, progress);
  const name = readCourseName();
  // The course name is visible only above an audio player; elsewhere it is left to screen readers.
  const className = content instanceof HTMLAudioElement ? '' : 'sr-only';
  if (name) container.append(make('h1', { className }, name));
  if (content) container.append(content);
  else document.body.append(closingNotice(nothingToPlay));
  chkLogoutScenario(showErrorMsg, launch);
  // The host is passed as a function, so its wait of one second starts when the panel asks for it,
  // not here.
  initSuggestionParam(launch, requests, () => panelHost(launch.coursetype));
}

openPage(initParams, nothingToPlay);
