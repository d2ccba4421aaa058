// Stands in index.html itself, where the build puts it (scripts/early.mjs), and runs before any other script
// has come. What the first page needs loads side by side from here on, and not one after the other.
import { languageTag } from '@/core/language/language-tag';
import * as StoredKeys from '@/core/session/stored-keys';
import { SharedKeys } from '@/wire/storage-keys';
import { firstQuestion } from './first-question';
import { type Pages, scriptsOf } from './page-scripts';

declare const pages: Pages;

function load(address: string, attributes: Record<string, string>): void {
  document.head.append(
    Object.assign(document.createElement('link'), { href: address }, attributes),
  );
}

const loadPage = (path: string, isSignedIn: boolean): void => {
  for (const script of scriptsOf(pages, path, isSignedIn)) load(script, { rel: 'modulepreload' });
};

function loadFirstPage(): void {
  loadPage(location.pathname, !!localStorage.getItem(SharedKeys.hasLoggedIn));
  const texts = `./assets/i18n/${languageTag(localStorage.getItem(StoredKeys.language)) || 'en'}.json`;
  load(texts, { rel: 'preload', as: 'fetch', crossOrigin: 'anonymous' });
}

// Without storage there is no sign-in; the app says so.
firstQuestion()
  .catch(() => undefined)
  .then(loadFirstPage)
  .catch(() => undefined);
// The way out of a long wait must work also when the app's own scripts are what doesn't come.
addEventListener('click', ({ target }) => {
  if (target instanceof Element && target.id === 'loadAgain') location.reload();
});
// The sign-in page uses it for what comes next.
Object.assign(globalThis, { loadPage });
