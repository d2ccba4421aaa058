import { H5P as Player } from 'h5p-standalone';
import { readAddress } from '@/wire/address';
import { wait } from '@/wire/wait';
import { contentAddress, lacksPart } from '../shared/addresses';
import { deliverEarlier } from '../shared/earlier-results';
import { byId, removeLoader } from '../shared/elements';
import { closingNotice } from '../shared/notice';
import { Requests } from '../shared/requests';
import { readCourseName, readSession } from '../shared/session';
import { chkLogoutScenario, leaveContent, showErrorMsg } from '../shared/sign-out';
import { H5pResults, type XapiStatement } from './h5p-results';

declare global {
  interface Window {
    /** Comes with the player. */
    H5P: {
      externalDispatcher: {
        on(type: 'xAPI', listener: (event: { data: { statement: XapiStatement } }) => void): void;
      };
    };
  }
}

/** How long the content waits for the visit to begin. After that, its results wait instead. */
const patience = 10_000;

/**
 * The path of the package. It brings scripts that run as this page, with all that the learner may
 * do, so it must lie on this site.
 */
function packagePath(url: string): string | null {
  const address = lacksPart(url) ? null : readAddress(contentAddress(url) ?? '');
  // Of "//host/path" the player would make another site.
  if (address?.origin !== location.origin || address.pathname.startsWith('//')) return null;
  return address.pathname.replace(/\/$/, '');
}

async function initParams(): Promise<void> {
  const launch = await readSession();
  if (!launch) {
    window.close();
    // One that comes from the browser's history may not close itself.
    showErrorMsg();
    return;
  }
  const path = packagePath(launch.url);
  if (!path) {
    alert(`Error loading h5pFile - ${launch.url}`);
    window.close();
    return;
  }

  const requests = new Requests(launch);
  const results = new H5pResults(launch, requests);
  const begun = deliverEarlier(launch, requests).then(() => results.begin());
  const holdEarly = (event: Event) => {
    if (results.hasEarly) event.preventDefault();
  };
  addEventListener('beforeunload', holdEarly);
  const end = () => {
    showErrorMsg();
    removeEventListener('beforeunload', holdEarly);
    // A score from before the visit has begun is kept once it has.
    void Promise.race([begun, wait(patience)]).then(leaveContent);
  };
  chkLogoutScenario(end, launch);
  try {
    await new Player(byId('h5p-container'), {
      id: launch.course_id,
      h5pJsonPath: path,
      frameJs: new URL('dist/frame.bundle.js', location.href).pathname,
      frameCss: new URL('dist/styles/h5p.css', location.href).pathname,
    });
  } catch (error) {
    console.warn(error);
    removeLoader();
    document.body.append(
      closingNotice('This content could not be loaded. Open it again in a while.'),
    );
    return;
  }
  const frame = document.querySelector('iframe');
  if (frame) frame.title = readCourseName() || 'Content';
  window.H5P.externalDispatcher.on('xAPI', ({ data }) => results.take(data.statement));
  // Nothing that is done here would count.
  void begun.then((isSignedIn) => isSignedIn || showErrorMsg());
  await Promise.race([begun, wait(patience)]);
  removeLoader();
}

document.addEventListener('DOMContentLoaded', () => void initParams());
