import { SharedKeys } from '@/wire/storage-keys';
import { make } from './elements';
import { closingNotice } from './notice';

const signedIn = localStorage.getItem(SharedKeys.hasLoggedIn);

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

/** Takes the content away when the learner signs out in the app, or somebody else signs in. */
export function chkLogoutScenario(): void {
  // In a frame, the page around this one is watched.
  if (window.parent !== window) return;
  const watch = setInterval(() => {
    const opener = window.opener as Window | null;
    const isSame = localStorage.getItem(SharedKeys.hasLoggedIn) === signedIn;
    if (opener && !opener.closed && isSame) return;
    clearInterval(watch);
    showErrorMsg();
  }, 5000);
}
