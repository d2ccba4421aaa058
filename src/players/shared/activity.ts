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

/** Counts the learner's input in a window as activity; one of another origin can not be watched. */
export function watchActivity(target: Window | null): void {
  try {
    for (const sign of signs) {
      target?.addEventListener(sign, tellActivity, { capture: true, passive: true });
    }
  } catch {
    // Content from elsewhere.
  }
}
