const key = 'adfsStart';

/** This browser has left for the company's sign-in server, and waits for it to send somebody back. */
export const noteAdfsStart = (): void => localStorage.setItem(key, 'yes');

/** Whether it did; true once for each start. */
export function takeAdfsStart(): boolean {
  const started = localStorage.getItem(key) === 'yes';
  localStorage.removeItem(key);
  return started;
}
