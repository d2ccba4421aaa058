import { share } from '@/wire/storage-keys';

const signs = ['pointerdown', 'pointermove', 'keydown', 'wheel', 'scroll', 'touchmove'];
let told = 0;

/** Whoever works here is not idle, although the app's own window sees nothing of it. */
export function tellActivity(): void {
  const now = Date.now();
  if (now - told < 5000) return;
  told = now;
  share('lastActivity', String(now));
}

/**
 * Counts the learner's input in a window as activity, and in the frames that content runs in. Those of
 * another origin can not be watched.
 */
export function watchActivity(target: Window): void {
  try {
    for (const sign of signs) {
      target.addEventListener(sign, tellActivity, { capture: true, passive: true });
    }
    target.document.addEventListener('load', ({ target: frame }) => watchFrame(frame), true);
    target.document.querySelectorAll('iframe, frame').forEach(watchFrame);
  } catch {
    // Content from elsewhere.
  }
}

function watchFrame(frame: EventTarget | null): void {
  const content = (frame as Partial<HTMLIFrameElement> | null)?.contentWindow;
  if (content) watchActivity(content);
}
