import { readAddress } from '@/wire/address';
import { decrypt } from '@/wire/stored-value';
import { mendedAddress } from './mended-address';
import { decoded } from './web-address';

/** Is the page one of the back office? Only the path's begin tells: the rest is whatever somebody typed. */
export const inAdminArea = (path = location.pathname): boolean => /^\/admin(?![^/;])/.test(path);

/**
 * Does the path lead to one of these pages, as "/sso", "/sso/17" and "/17/sso" lead to "sso"? Pages of the
 * portal may have any of the names further on.
 */
export function leadsTo(pages: readonly string[], path = location.pathname): boolean {
  const [first = '', second] = path
    .split('/', 3)
    .slice(1)
    .map((part) => part.split(';')[0]!);
  const isPortal = ['b2b', 'b2c', 'coaching', 'admin', 'approot'].includes(first);
  return (
    pages.some((page) => first.startsWith(page)) ||
    (second === 'sso' && !isPortal && pages.includes(second))
  );
}

/** Entry pages hand over to another page at once and load no more than that takes. */
export const onEntryPage = (path = location.pathname): boolean =>
  leadsTo(['sso', 'launchscorm', 'launchmedia', 'redirect'], path);

/** The address that the browser opened, where it can tell. */
const startAddress = () => performance.getEntriesByType?.('navigation')[0]?.name ?? location.href;

/** What the address of the page's start carried; the guards' first redirect drops it. */
export const startQuery = (name: string): string | null =>
  readAddress(startAddress())?.searchParams.get(name) ?? null;

/**
 * The address with which somebody came to this page. The router takes each "+" in a query for a blank,
 * and writes the address anew.
 */
export function arrivalAddress(): string {
  const start = startAddress();
  const isStart = readAddress(start)?.pathname === location.pathname;
  return mendedAddress(isStart ? start : location.href);
}

/** What an address says, without its query: the ids in it are enciphered anew each time. */
export function readableAddress(address: string): string {
  const read = (segment: string) => {
    try {
      return decrypt(segment) || segment;
    } catch {
      return segment;
    }
  };
  return address
    .split(/[?#]/)[0]!
    .split('/')
    .map((segment) => read(decoded(segment)))
    .join('/');
}
