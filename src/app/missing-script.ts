import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';

const mark = 'openedAnew';

/** The browsers' words for a part of the app that they could not fetch. */
const isMissingScript = (error: unknown): boolean =>
  error instanceof Error && /dynamically imported module|module script/i.test(error.message);

/** Twice within a minute, the new page lacks the script too: then it is no matter of its age. */
function isFirstTry(): boolean {
  const last = Number(sessionStorage.getItem(mark));
  sessionStorage.setItem(mark, String(Date.now()));
  return Date.now() - last > 60_000;
}

/**
 * A page that was open during a release asks for scripts that the server has no more. The address that
 * it was about to open is then opened as a new page, which knows the new ones.
 */
export function openAnew(
  { error, url }: NavigationError,
  open = (address: string) => location.assign(address),
): void {
  if (!isMissingScript(error) || !isFirstTry()) return;
  // A page that only comes in between has no address of its own.
  const isBetween = inject(Router).currentNavigation()?.extras.skipLocationChange;
  const target = isBetween ? location.href : url;
  // Without a connection the open page is worth more than the browser's own about the failure.
  fetch('/', { method: 'HEAD', cache: 'no-store' }).then(
    () => open(target),
    () => undefined,
  );
}
