import * as StoredKeys from './stored-keys';

/** The page from which a learner was signed out, and the text that tells why; empty when they know. */
export interface LeftPage {
  page: string;
  reason: string;
}

/** Before a session ends by itself. It counts for this tab alone. */
export function keepPage(reason = ''): void {
  const { pathname, search } = location;
  const left: LeftPage = { page: pathname + search, reason };
  sessionStorage.setItem(StoredKeys.leftPage, JSON.stringify(left));
}
