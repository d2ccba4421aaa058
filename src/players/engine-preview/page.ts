import { contentAddress } from '../shared/addresses';
import { courseFrame } from '../shared/course-frame';
import { byId, removeLoader } from '../shared/elements';
import { notice } from '../shared/notice';
import { getQueryStrings } from '../shared/query';
import { showDeviceIcons } from '../shared/screen-sizes';

const nothingToShow =
  'The address of this preview leads to no course. Open the preview again from your course.';

function readAddress(): string | null {
  try {
    // Those who open this page encode the address twice, the first time with "%u" and Latin codes.
    const url = unescape(getQueryStrings()['url'] ?? '');
    console.log('url = ', url);
    return contentAddress(url);
  } catch (error) {
    console.warn(error);
    return null;
  }
}

document.addEventListener('DOMContentLoaded', () => {
  const src = readAddress();
  removeLoader();
  if (!src) {
    document.body.append(notice(nothingToShow));
    return;
  }
  showDeviceIcons(byId('deviceIcons'));
  byId('header').hidden = false;
  byId('url-wrapper').append(courseFrame(src));
});
