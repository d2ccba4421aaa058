import { inject } from '@angular/core';
import { type CanActivateFn, RedirectCommand, Router } from '@angular/router';
import { AppSessionObject } from '../session/app-session';
import { leadsTo } from './page-address';
import { decoded } from './web-address';

const name = 'returnUrl';

/**
 * The page of ours that an address names, with its query, as "/b2b/report?tab=2"; empty for none. Some ways encode it as
 * a whole.
 */
export function ownPage(address: string): string {
  const page = (address.includes('/') ? address : decoded(address)).replace(/^[/\\]+/, '');
  return page && `/${page}`;
}

/** The page that somebody has asked for who has to sign in first. The address says it, from the first page at the door on. */
export const askedPage = (router: Router): string =>
  ownPage(String(router.parseUrl(router.url).queryParams[name] ?? ''));

/** Takes it along to the next page at the door, whatever link leads there. Whoever signs out asks for nothing. */
export const keepsAskedPage: CanActivateFn = ({ queryParamMap }, { url }) => {
  const router = inject(Router);
  const asked = askedPage(router);
  const signsOut = leadsTo(['logout'], url) && inject(AppSessionObject).isSignedIn();
  if (!asked || signsOut || queryParamMap.has(name)) return true;
  const next = router.parseUrl(url);
  next.queryParams = { ...next.queryParams, [name]: asked };
  return new RedirectCommand(next, router.currentNavigation()?.extras);
};
