import { share, SharedKeys } from './storage-keys';

/** When somebody was last active, whose session that keeps, and for how many milliseconds: 0 for good. */
export interface Activity {
  at: number;
  lasts: number;
  person: string;
}

/** Null for none. Older pages of ours write the time alone. */
export function activityFrom(text: string | null | undefined): Activity | null {
  const [, at, lasts = '0', person = ''] = /^(\d+)(?: (\d+) (.*))?$/s.exec(text ?? '') ?? [];
  return at ? { at: Number(at), lasts: Number(lasts), person } : null;
}

/** Null when nobody has a session. */
export const readActivity = (store: Storage | null = localStorage): Activity | null =>
  activityFrom(store?.getItem(SharedKeys.lastActivity));

export const keepActivity = ({ at, lasts, person }: Activity, store?: Storage | null): void =>
  share('lastActivity', `${at} ${lasts} ${person}`, store);

export const isOver = ({ at, lasts }: Activity): boolean => lasts > 0 && Date.now() - at >= lasts;

/**
 * Somebody is active in a page of ours, which keeps the session if it is theirs. One that is over stays over: the first
 * movement after the machine has slept for hours comes too late.
 */
export function noteActivity(
  isTheirs: (last: Activity | null) => boolean,
  store: Storage | null = localStorage,
): void {
  const last = readActivity(store);
  if (!store || (last && (Math.abs(Date.now() - last.at) < 5000 || isOver(last)))) return;
  if (isTheirs(last)) keepActivity({ lasts: 0, person: '', ...last, at: Date.now() }, store);
}

/** A page of ours is open. Whoever has closed them all for ten seconds is signed out by the next one. */
export const noteOpen = (store?: Storage | null): void =>
  share('closeTime', String(new Date()), store);

const signs = [
  'pointerdown',
  'pointermove',
  'keydown',
  // Voice control and switches press and write without a mouse or a key.
  'click',
  'input',
  'wheel',
  'scroll',
  'touchmove',
  // A film or a sound that plays.
  'timeupdate',
];

/**
 * Tells the learner's input in a window and in the frames that content runs in, and the films that play there. Other
 * frames of another origin can not be watched.
 */
export function watchInput(target: Window, tell: () => void): void {
  const watchFrame = (frame: EventTarget | null) => {
    const { contentWindow, src = '' } = (frame ?? {}) as Partial<HTMLIFrameElement>;
    if (!contentWindow) return;
    watchInput(contentWindow, tell);
    if (/youtu|vimeo/.test(src)) {
      void import('./films').then((films) => films.watchFilm(frame as HTMLIFrameElement, tell));
    }
  };
  try {
    for (const sign of signs) {
      target.addEventListener(sign, tell, { capture: true, passive: true });
    }
    target.document.addEventListener('load', ({ target: frame }) => watchFrame(frame), true);
    target.document.querySelectorAll('iframe, frame').forEach(watchFrame);
  } catch {
    // Content from elsewhere.
  }
}
