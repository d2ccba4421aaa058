/** Replaces the whole page: the organisation lets nobody in from this network. */
export function AccessNotAllowed(message: string): void {
  for (const covered of [
    document.querySelector<HTMLElement>('.maincontainer'),
    document.getElementById('mainloader'),
  ]) {
    if (!covered) continue;
    covered.style.display = 'none';
    covered.style.visibility = 'hidden';
  }
  const notice = document.getElementById('AccessNotAllowed');
  if (!notice) return;
  notice.querySelector('p')!.textContent =
    message || 'Access restricted: Please connect via office network / VPN / mobile app';
  notice.style.display = 'flex';
}

/** Browsers may keep their storage from a page, most of all from one that stands in another site's. */
export function mayStore(): boolean {
  try {
    return !!localStorage;
  } catch {
    return false;
  }
}

/** Without storage nobody can sign in; in a window of its own the page mostly has one. */
export function explainMissingStorage(isFramed = window.parent !== window): void {
  if (!isFramed) {
    AccessNotAllowed(
      "Your browser doesn't let this site store anything, so you can't sign in. " +
        'Allow cookies and site data for it, then reload the page.',
    );
    return;
  }
  AccessNotAllowed("Your browser doesn't let you sign in inside another site's page.");
  const link = document.createElement('a');
  Object.assign(link, { href: location.href, target: '_blank', rel: 'noopener' });
  link.className = 'btn main';
  link.textContent = 'Open in a new window';
  document.getElementById('AccessNotAllowed')?.append(link);
}
