import type { LeftPage } from './left-page';
import * as StoredKeys from './stored-keys';

const reason = 'signOutReason';

/** Where this tab was when its session ended by itself, until the learner is on the way back. */
export function leftPage(): LeftPage {
  const stored = sessionStorage.getItem(StoredKeys.leftPage);
  return stored ? (JSON.parse(stored) as LeftPage) : { page: '', reason: '' };
}

/**
 * After a sign-out has emptied the browser. The learner's other tabs end with this one and tell why, too; and where
 * they sign out at the same moment, each has the others load again.
 */
export function rememberEnd(left: LeftPage): void {
  if (left.page) sessionStorage.setItem(StoredKeys.leftPage, JSON.stringify(left));
  if (left.reason) localStorage.setItem(reason, left.reason);
}

export const forgetLeftPage = (): void => sessionStorage.removeItem(StoredKeys.leftPage);

/** Why the last session ended; empty when its learner knows. */
export const sharedReason = (): string => localStorage.getItem(reason) ?? '';
