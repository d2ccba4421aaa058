import { SharedKeys } from '@/wire/storage-keys';
import { readStored } from '@/wire/stored-value';
import { make } from './elements';
import { closingNotice } from './notice';

const session = () => localStorage.getItem(SharedKeys.hasLoggedIn);
const learner = () =>
  readStored(SharedKeys.hasLoggedIn) &&
  [SharedKeys.domainID, SharedKeys.UserCode].map(readStored).join();
const begun = { session: session(), learner: learner() };

/** Whoever signs in again goes on, although the session is written anew. */
const isSameSession = () =>
  session() === begun.session || (!!begun.learner && learner() === begun.learner);

/** Replaces all that the page shows. */
export function showErrorMsg(): void {
  const notice = closingNotice(
    'We noticed that you are logged out of the platform either by logging out or due to no activity.',
    make('br'),
    'Request you to quit this window and log into the platform again to access the course.',
  );
  notice.id = 'errorMsg';
  document.body.replaceChildren(notice);
}

/**
 * Takes the content away when the learner signs out in the app, or somebody else signs in. `isOfApp`: the app has
 * opened this window, and ends it when it is closed.
 */
export function chkLogoutScenario(takeAway = showErrorMsg, isOfApp = true): void {
  // In a frame, the page around this one is watched.
  if (window.parent !== window) return;
  const look = () => {
    const opener = window.opener as Window | null;
    const isAppOpen = !isOfApp || (!!opener && !opener.closed);
    if (isAppOpen && isSameSession()) return;
    clearInterval(watch);
    removeEventListener('storage', look);
    takeAway();
  };
  const watch = setInterval(look, 5000);
  // At once: what the next person does here must not count for the one before.
  addEventListener('storage', look);
}
