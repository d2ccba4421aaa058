import { contentAddress } from '../shared/addresses';
import { copyPageMenu, course, courseFrame, showPageInMenu } from '../shared/course-frame';
import { byId, removeLoader } from '../shared/elements';
import { notice } from '../shared/notice';
import { showDeviceIcons } from '../shared/screen-sizes';
import { launchParameter } from '../shared/session';
import { readReviewLaunch } from './launch';
import { ReviewPanel } from './review-panel';
import { ReviewRequests } from './review-requests';

const second = 1000;

function showHeader(): void {
  copyPageMenu(byId('pageMenu'));
  showDeviceIcons(byId('deviceIcons'));
  byId('togglecomments_btn').addEventListener('click', toggleFBPanel);
  byId('header').hidden = byId('reviewPanel').hidden = false;
}

function toggleFBPanel(): void {
  const panel = byId('reviewPanel');
  panel.inert = document.body.classList.toggle('panelOut');
  byId('togglecomments_btn').ariaExpanded = String(!panel.inert);
}

/** Follows the course from page to page, which it begins to tell once it has loaded. */
function watchPages(panel: ReviewPanel): void {
  let currentPageNo: string | undefined;
  setInterval(() => {
    const content = course();
    const page = content?.currentPageNo;
    if (!page || String(page) === currentPageNo) return;
    if (currentPageNo === undefined) showHeader();
    currentPageNo = String(page);
    showPageInMenu(page);
    panel.showPage(content.currentPageObj?.PageId ?? 'assessment');
  }, second);
}

function initParams(): void {
  const launch = readReviewLaunch(launchParameter());
  const address = contentAddress(launch.url);
  if (!address) throw new Error('The launch data names no course.');
  byId('url-wrapper').append(courseFrame(address));
  const panel = new ReviewPanel(launch, new ReviewRequests(launch));
  void panel.getComments();
  watchPages(panel);
}

document.addEventListener('DOMContentLoaded', () => {
  try {
    initParams();
  } catch (error) {
    console.warn(error);
    document.body.append(
      notice('This review could not be opened. Open it again from the list of your courses.'),
    );
  }
  removeLoader();
});
