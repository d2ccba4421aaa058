/** Is the page one of the back office? Only the path tells: a query is whatever somebody typed. */
export const inAdminArea = (path = location.pathname): boolean => path.includes('/admin');

/** Entry pages hand over to another page at once and load no more than that takes. */
export const onEntryPage = (path = location.pathname): boolean =>
  ['/sso', '/launchscorm', '/launchmedia', '/redirect'].some((page) => path.includes(page));

/** What the address of the page's start carried; the guards' first redirect drops it. */
export function startQuery(name: string): string | null {
  const [start] = performance.getEntriesByType?.('navigation') ?? [];
  return URL.parse(start?.name ?? location.href)?.searchParams.get(name) ?? null;
}

/**
 * The address with which somebody came to this page. The router takes each "+" in a query for a blank,
 * and writes the address anew.
 */
export function arrivalAddress(): string {
  const [start] = performance.getEntriesByType?.('navigation') ?? [];
  const isStart = start && URL.parse(start.name)?.pathname === location.pathname;
  return isStart ? start.name : location.href;
}
