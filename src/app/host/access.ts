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
