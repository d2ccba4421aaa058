import { noteActivity, watchInput } from '@/wire/activity';
import { signedIn } from '@/wire/person';
import { storageOfApp } from './app-storage';

let person = '';

/** Whoever works here is not idle, although the app's own window sees nothing of it. */
export function tellActivity(): void {
  const app = storageOfApp();
  // A colleague's session goes on, or ends, without what is done here.
  noteActivity(() => ['', person].includes(signedIn(app!)), app);
}

/** Counts the learner's input in this window, and a film that plays, for the session of `whose`. */
export function watchActivity(whose = ''): void {
  person = whose;
  watchInput(window, tellActivity);
}
