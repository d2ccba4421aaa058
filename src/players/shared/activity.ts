import { watchInput } from '@/wire/activity';
import { share } from '@/wire/storage-keys';

let told = 0;

/** Whoever works here is not idle, although the app's own window sees nothing of it. */
export function tellActivity(): void {
  const now = Date.now();
  if (now - told < 5000) return;
  told = now;
  share('lastActivity', String(now));
}

/** Counts the learner's input in a window as activity, and in the frames of its content. */
export const watchActivity = (target: Window): void => watchInput(target, tellActivity);
