import './needs-storage';
import { noteOpen } from '@/wire/activity';
import { everySecond } from '@/wire/heartbeat';
import { isAppOpen, type Person, personOf, signedIn } from '@/wire/person';
import { SharedKeys } from '@/wire/storage-keys';
import { watchActivity } from './activity';
import { storageOfApp } from './app-storage';
import { make } from './elements';
import { closingNotice } from './notice';

const session = (app: Storage | null) => app?.getItem(SharedKeys.hasLoggedIn);
// A window that no page of the app has opened has nothing to do with the session that somebody left here.
const begun = { session: session(storageOfApp()), person: isAppOpen() ? signedIn() : '' };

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
 * Scripts of the content may have changed this page, even `window.close`, and listen to whoever comes next. They end
 * only with the page: the empty course player takes its place, and closes.
 */
export const leaveContent = (): void => location.replace('../SCORM/Launch');

/**
 * Each page that shows content belongs to the session of its learner. Work here keeps it, as an open window does, and
 * the page ends with it: when they sign out in the app, or somebody else signs in. Whoever signs in again goes on,
 * although the session is written anew.
 */
export function chkLogoutScenario(
  takeAway: () => void,
  learner?: Person,
  canGoOn = () => true,
): void {
  const person = learner ? personOf(learner) : begun.person;
  // In a frame, the page around this one is watched.
  if (!person || window.parent !== window) return;
  watchActivity(person);
  const isIn = (app = storageOfApp()) => !!app && signedIn(app) === person;
  const tellOpen = () => isIn() && noteOpen(storageOfApp());
  let isOver = false;
  const look = () => {
    const app = storageOfApp();
    if (isOver || (canGoOn() && (!app || session(app) === begun.session || isIn(app)))) return;
    isOver = true;
    takeAway();
  };
  everySecond(() => {
    tellOpen();
    look();
  });
  // Whoever loads the page again has not closed the browser, although the app may be closed.
  addEventListener('pagehide', tellOpen);
  // At once: what the next person does here must not count for the one before.
  addEventListener('storage', look);
}
