/*
 * Opens a course for review and ties the comments panel to it. The person has to be agreed on
 * before the course loads or a request for comments goes out. After that, each page change
 * reported by the course goes to the panel.
 */
import { contentAddress } from '../shared/addresses';
import { courseFrame, followPages } from '../shared/course-frame';
import { byId } from '../shared/elements';
import { openPage } from '../shared/notice';
import { showDeviceIcons } from '../shared/screen-sizes';
import { agreeOnPerson, launchParameter } from '../shared/session';
import { chkLogoutScenario, leaveContent } from '../shared/sign-out';
import { readReviewLaunch } from './launch';
import { ReviewPanel } from './review-panel';
import { ReviewRequests } from './review-requests';

/**
 * Runs at the first page report only, since it clears the hidden flag that the caller tests; a
 * second run would add the icons again.
 */
function showHeader(): void {
  showDeviceIcons(byId('deviceIcons'));
  byId('togglecomments_btn').addEventListener('click', toggleFBPanel);
  byId('header').hidden = byId('reviewPanel').hidden = false;
}

function toggleFBPanel(): void {
  const panel = byId('reviewPanel');
  // The toggle gives true when the class has just been added, so a panel that is out of view
  // cannot take the focus.
  panel.inert = document.body.classList.toggle('panelOut');
  byId('togglecomments_btn').ariaExpanded = String(!panel.inert);
}

async function initParams(): Promise<void> {
  const launch = readReviewLaunch(launchParameter());
  const address = contentAddress(launch.url);
  if (!address) throw new Error('The launch data names no course.');
  await agreeOnPerson(launch);
  byId('url-wrapper').append(courseFrame(address));
  chkLogoutScenario(leaveContent, launch);
  const panel = new ReviewPanel(launch, new ReviewRequests(launch));
  // Not awaited: comments and first page may come in either order, and the panel draws once it has
  // both.
  void panel.getComments();
  followPages(byId('pageMenu'), ({ currentPageObj }) => {
    if (byId('header').hidden) showHeader();
    panel.showPage(currentPageObj?.PageId ?? 'assessment');
  });
}

openPage(
  initParams,
  'This review could not be opened. Open it again from the list of your courses.',
);
