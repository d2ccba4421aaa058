import * as StoredKeys from '@/core/session/stored-keys';

/** `asked`: the page that somebody gets who comes back signed in; empty for none. */
export const noteAdfsStart = (asked: string): void =>
  localStorage.setItem(StoredKeys.adfsStart, asked);

/** That page, once for each start. Null when this browser has not left for the company's sign-in server. */
export function takeAdfsStart(): string | null {
  const asked = localStorage.getItem(StoredKeys.adfsStart);
  localStorage.removeItem(StoredKeys.adfsStart);
  return asked;
}
