import type { MediaProgress } from './media-progress';
import { PlayOverlay } from './play-overlay';

/** What a video player of our own or of somebody else must be able to do. */
export interface LibraryPlayer {
  /** Fails when the browser wants a click of the learner first. */
  play(): Promise<void>;
  pause(): void;
  seek(seconds: number): void;
  /** Each event comes with the position and the duration in seconds. */
  listen(handlers: Record<PlayerEvent, (position: number, duration: number) => void>): void;
}

export type PlayerEvent = 'play' | 'pause' | 'timeupdate' | 'ended';

interface Options {
  player: LibraryPlayer;
  progress: MediaProgress;
  /** Where the overlay goes that stands in for the player's controls until the course is done. */
  holder: HTMLElement;
  resumeAt: number;
  /** The server knows that the course is done. */
  completed: () => void;
}

/** Follows a player: time spent, position, end, and the learner who looks away. */
export function initMediaEvents({ player, progress, holder, resumeAt, completed }: Options): void {
  let isPaused = true;
  let isCurrentTimeSet = false;
  let isPausedOnBlur = false;

  const play = () =>
    player.play().catch((error: unknown) => {
      console.warn(error);
      overlay?.show(true);
    });
  const overlay = progress.isCompleted
    ? undefined
    : new PlayOverlay(holder, () => (isPaused ? void play() : player.pause()));

  player.listen({
    play() {
      isPaused = false;
      progress.resume();
      overlay?.setPaused(false);
    },
    pause() {
      isPaused = true;
      progress.pause();
      overlay?.setPaused(true);
    },
    timeupdate(position, duration) {
      if (isCurrentTimeSet) {
        progress.savePlayheadPosition(position);
        return;
      }
      isCurrentTimeSet = true;
      progress.begin();
      if (resumeAt > 0 && resumeAt < Math.floor(duration)) player.seek(resumeAt);
    },
    ended() {
      void progress.setCompletion().then((isTold) => {
        if (!isTold) return;
        overlay?.remove();
        completed();
      });
    },
  });

  addEventListener('blur', () => {
    // A click into the player's own frame is no looking away.
    if (isPaused || !isCurrentTimeSet || document.hasFocus()) return;
    isPausedOnBlur = true;
    player.pause();
  });
  addEventListener('focus', () => {
    if (isPausedOnBlur) void play();
    isPausedOnBlur = false;
  });
  void play();
}
