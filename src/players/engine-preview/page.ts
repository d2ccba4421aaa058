/*
 * Puts the course named by the page's `url` parameter into a frame, with device icons above it and
 * signing out wired up; openPage gets this together with the text for an address that leads
 * nowhere.
 */
import { contentAddress } from '../shared/addresses';
import { courseFrame } from '../shared/course-frame';
import { byId } from '../shared/elements';
import { openPage } from '../shared/notice';
import { getQueryStrings } from '../shared/query';
import { showDeviceIcons } from '../shared/screen-sizes';
import { chkLogoutScenario, leaveContent } from '../shared/sign-out';

function showCourse(): void {
  // Those who open this page encode the address twice, the first time with "%u" and Latin codes.
  const url = unescape(getQueryStrings()['url'] ?? '');
  console.log('url = ', url);
  const src = contentAddress(url);
  // Thrown before anything on the page has changed, so the header stays hidden.
  if (!src) throw new Error('The address names no course.');
  showDeviceIcons(byId('deviceIcons'));
  byId('header').hidden = false;
  byId('url-wrapper').append(courseFrame(src));
  chkLogoutScenario(leaveContent);
}

openPage(
  showCourse,
  'The address of this preview leads to no course. Open the preview again from your course.',
);
