import { readAddress } from '@/wire/address';

const pages = ['/home', '/redirect'];

/**
 * The page to which the company's server leads back, with a code or a refusal. It lies on the
 * organisation's own host; any other page may have "/home" in its address too.
 */
export function isCallback(address: string, callbackURL: string): boolean {
  const [page, expected] = [readAddress(address), readAddress(callbackURL)];
  return (
    !!page &&
    page.host === expected?.host &&
    pages.includes(page.pathname) &&
    ['code', 'error'].some((name) => page.searchParams.get(name))
  );
}
