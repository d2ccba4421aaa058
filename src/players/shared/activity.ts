import { noteActivity, watchInput } from '@/wire/activity';
import { storageOfApp } from './app-storage';

let person = '';

/** Whoever works here is not idle, although the app's own window sees nothing of it. */
export const tellActivity = (): void => noteActivity(person, storageOfApp());

/** Counts the learner's input in this window, and a film that plays, for the session of `whose`. */
export function watchActivity(whose = ''): void {
  person = whose;
  watchInput(window, tellActivity);
}
