/*
 * Wraps a Vimeo frame as a LibraryPlayer: failed pauses and seeks are only logged, a failed play
 * reaches the caller, and each event passes on its position and length in seconds.
 */
import Player from '@vimeo/player';
import type { LibraryPlayer } from './library-player';

export function createVimeoPlayer(frame: HTMLIFrameElement): LibraryPlayer {
  const player = new Player(frame);
  return {
    play: () => player.play(),
    pause: () => void player.pause().catch(console.warn),
    seek: (seconds) => void player.setCurrentTime(seconds).catch(console.warn),
    listen(handlers) {
      for (const event of ['play', 'pause', 'timeupdate', 'ended'] as const) {
        player.on(event, ({ seconds, duration }) => handlers[event](seconds, duration));
      }
    },
  };
}
