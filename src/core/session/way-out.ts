import { withQuery } from '../server/query';

/** Where this tab's session ends by itself. The next sign-in leads back to the page on show. */
export function wayOut(reason = ''): string {
  const { pathname, search } = location;
  return withQuery('/logout', { returnUrl: pathname + search, ...(reason && { reason }) });
}
