/*
 * Puts a control bar under a video element and wraps the same element as a LibraryPlayer. The
 * video itself holds all the state: the controls only change the video, and its events then redraw
 * the bar through one function. Changes made through the returned player therefore show up in the
 * bar as well.
 */
import { make } from '../shared/elements';
import { icon } from '@/notes/icons';
import type { LibraryPlayer } from './library-player';

const rates = [0.5, 1, 1.5, 2, 4];

/** 65 seconds as "1:05". */
const clock = (seconds: number): string => {
  // The length is NaN until the metadata is there, and counts as 0. Minutes are not split into
  // hours: 3725 seconds give "62:05".
  const whole = Math.floor(seconds || 0);
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
};

/**
 * A video with a control bar of our own. The part in which a learner moves through the video shows
 * only after `allowSeeking`.
 */
export function createVideoPlayer(video: HTMLVideoElement, stage: HTMLElement) {
  const play = make('button', { type: 'button', className: 'icon' });
  const time = make('span', { className: 'time' }, clock(0));
  const place = make('input', {
    type: 'range',
    min: '0',
    step: 'any',
    value: '0',
    hidden: true,
    ariaLabel: 'Position',
  });
  const speed = make(
    'select',
    { ariaLabel: 'Speed' },
    ...rates.map((rate) => new Option(`${rate}×`, String(rate), rate === 1, rate === 1)),
  );
  const sound = make('button', { type: 'button', className: 'icon' });
  const full = make(
    'button',
    { type: 'button', className: 'icon', ariaLabel: 'Full screen' },
    icon('fullScreen'),
  );
  // An iPhone fills its screen only with its own player, which lets people skip through the film.
  full.hidden = !document.fullscreenEnabled;
  const bar = make('div', { className: 'controls' }, play, time, place, speed, sound, full);

  const start = () => video.play().catch(console.warn);
  play.addEventListener('click', () => (video.paused ? void start() : video.pause()));
  place.addEventListener('input', () => (video.currentTime = Number(place.value)));
  speed.addEventListener('change', () => (video.playbackRate = Number(speed.value)));
  sound.addEventListener('click', () => (video.muted = !video.muted));
  // The stage fills the screen rather than the video, because the bar lies in the stage and would
  // otherwise be left behind.
  full.addEventListener('click', () => {
    const change = document.fullscreenElement
      ? document.exitFullscreen()
      : stage.requestFullscreen();
    change.catch(console.warn);
  });

  const show = () => {
    play.replaceChildren(icon(video.paused ? 'play' : 'pause'));
    play.ariaLabel = video.paused ? 'Play' : 'Pause';
    sound.replaceChildren(icon(video.muted ? 'silence' : 'sound'));
    sound.ariaLabel = video.muted ? 'Sound on' : 'Sound off';
    time.textContent = `${clock(video.currentTime)} / ${clock(video.duration)}`;
    // The maximum has to come before the value: a range input cuts its value to the current
    // maximum, so 250 would become 100 under the default one.
    place.max = String(video.duration || 0);
    // Setting the value from code fires no input event, so this does not seek in turn.
    place.value = String(video.currentTime);
  };
  // A change of muted also arrives as volumechange, and loadedmetadata brings the length.
  for (const event of ['play', 'pause', 'timeupdate', 'loadedmetadata', 'volumechange', 'ended']) {
    video.addEventListener(event, show);
  }
  show();
  stage.append(bar);

  const player: LibraryPlayer = {
    // A refused start is left to the caller here, while the bar's own button logs it.
    play: () => video.play(),
    pause: () => video.pause(),
    seek: (seconds) => (video.currentTime = seconds),
    listen(handlers) {
      for (const event of ['play', 'pause', 'timeupdate', 'ended'] as const) {
        video.addEventListener(event, () => handlers[event](video.currentTime, video.duration));
      }
    },
  };
  // Works in one direction: nothing here hides the position again.
  return { player, allowSeeking: () => (place.hidden = false) };
}
