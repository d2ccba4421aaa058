/** Rejects when work takes longer than a learner should wait who can go on without it. It goes on by itself. */
export async function inTime<T>(work: Promise<T>, milliseconds = 8000): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The server takes long.')), milliseconds);
  });
  try {
    return await Promise.race([work, late]);
  } finally {
    clearTimeout(timer);
  }
}

/** Nothing is on the phone, and the server can't be asked. The text is a translation key, too. */
export const notStored = (cause?: unknown): Error =>
  new Error('Please connect to Internet and try again.', { cause });

/** What `renew` brings. Without that, or while it takes long, what the phone has `stored` will do. */
export async function newestOf<T>(stored: T | undefined, renew: () => Promise<T>): Promise<T> {
  try {
    return await (stored === undefined ? renew() : inTime(renew()));
  } catch (error) {
    if (stored === undefined) throw notStored(error);
    console.warn(error);
    return stored;
  }
}
