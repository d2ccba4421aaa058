import { make, removeLoader } from './elements';

/** A browser may keep its storage from a page in another site's. In a window of its own the page mostly has one. */
function explain(): void {
  const text = "Your browser doesn't let this content open inside another site's page.";
  const address = { href: location.href, target: '_blank', rel: 'noopener' };
  const link = make('a', { className: 'btn main', ...address }, 'Open in a new window');
  removeLoader();
  document.body.append(
    make('main', { className: 'notice' }, make('p', { role: 'alert' }, text), link),
  );
}

try {
  localStorage.getItem('');
} catch (error) {
  document.addEventListener('DOMContentLoaded', explain);
  // Nothing else in the page's script works without.
  throw error;
}
