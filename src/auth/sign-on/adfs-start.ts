import * as StoredKeys from '@/core/session/stored-keys';

export const noteAdfsStart = (): void => localStorage.setItem(StoredKeys.adfsStart, 'yes');

/** Whether this browser has left for the company's sign-in server; true once for each start. */
export function takeAdfsStart(): boolean {
  const started = localStorage.getItem(StoredKeys.adfsStart) === 'yes';
  localStorage.removeItem(StoredKeys.adfsStart);
  return started;
}
