import { SharedKeys } from '@/wire/storage-keys';
import * as StoredKeys from './stored-keys';

/**
 * What learners did and the server lacks. It outlives every session, until whoever stored it has sent
 * it. An area that keeps such records adds their key here.
 */
const unsent: readonly string[] = [
  SharedKeys.UserKeyValues,
  'leftInWindow',
  // Tests that were handed in, and the last save of one whose window closed.
  'pendingAttempts',
  'lastQuizSave',
  // Courses and tests of which learning paths have still to hear.
  'stepNews',
  // What people have written and not sent.
  'leftWords',
];

/**
 * Empties the browser's storage, but for what the server lacks and the keys that the caller names.
 * What stays is never out of the storage, in case the window closes meanwhile, and other tabs hear of
 * a sign-out by the key that goes.
 */
export function clearBrowser(keep: readonly string[] = []): void {
  // A page that opens right now would take itself for the first. A change signs out once.
  const always = [...unsent, SharedKeys.closeTime, StoredKeys.followedChanges];
  const staying = new Set([...always, ...keep]);
  for (const key of Object.keys(localStorage)) {
    if (!staying.has(key)) localStorage.removeItem(key);
  }
  sessionStorage.clear();
}
