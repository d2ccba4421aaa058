import type { NavigationExtras, Router } from '@angular/router';

/**
 * Opens an address as a new page, also when it is the one on show already: an empty page comes
 * in between, without a trace in the address bar or the history.
 */
export async function openAfresh(
  router: Router,
  area: string,
  target: string[],
  extras?: NavigationExtras,
): Promise<boolean> {
  const emptied = await router.navigate([`/${area}/clearhistory`], { skipLocationChange: true });
  return emptied && router.navigate(target, extras);
}
