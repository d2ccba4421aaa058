// The browser lets go of a page's locks when the page is gone, however it ended. Sites without https have
// no locks: there nobody knows which pages are open.
const locks = (): LockManager | undefined => ('locks' in navigator ? navigator.locks : undefined);

/** A page inside another site's may have none, either. */
const refused = () => undefined;

export const hasPageLocks = (): boolean => !!locks();

/** Holds the name until the page is gone or the returned function is called. */
export function holdName(name: string): () => void {
  let free = (): void => undefined;
  const isHeld = new Promise<void>((resolve) => (free = resolve));
  locks()
    ?.request(name, () => isHeld)
    .catch(refused);
  return free;
}

/** The names that pages of this browser hold now. */
export async function heldNames(): Promise<Set<string | undefined>> {
  const state = await locks()?.query().catch(refused);
  return new Set(state?.held?.map(({ name }) => name));
}

/**
 * Does the work once no other page of this browser is at something of that name. Where there are no locks, it begins at
 * once.
 */
export async function inTurn<T>(name: string, work: () => Promise<T>): Promise<T> {
  let done: Promise<T> | undefined;
  const begin = () => (done ??= work());
  await locks()?.request(name, begin).catch(refused);
  return begin();
}
