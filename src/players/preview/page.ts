/*
 * Shows one piece of course content without keeping any record of it. The run-time object goes
 * onto the window while the script loads, before a course frame exists that could look for it.
 * Once the document is ready, the launch texts become an address and a type. A SCORM or engine
 * course gets a frame, anything else goes through showMedia, and launch data that cannot be used
 * ends in a notice instead of the page.
 */
import Player from '@vimeo/player';
import { courseType, isEngineType, readLaunchTexts } from '@/wire/launch-data';
import { contentAddress, engineAddress, isMissing, lacksPart } from '../shared/addresses';
import { courseFrame } from '../shared/course-frame';
import { byId, make, removeLoader } from '../shared/elements';
import { mediaElement, mediaKind } from '../shared/media';
import { notice } from '../shared/notice';
import { launchParameter } from '../shared/session';
import { chkLogoutScenario, leaveContent } from '../shared/sign-out';

/** Courses find the same run-time object here as for learners, but it keeps nothing. */
const API = {
  LMSInitialize: () => 'true',
  LMSGetValue: (element: string) => (element === 'cmi.core.lesson_mode' ? 'review' : ''),
  LMSSetValue: () => 'true',
  LMSCommit: () => 'true',
  LMSFinish: () => 'true',
  LMSGetLastError: () => '0',
  LMSGetErrorString: () => '',
  LMSGetDiagnostic: () => '',
};
Object.assign(window, { API });

const noContent =
  'This course has no content that can be shown. Check its content, then open the preview again.';
const showNoContent = () => document.body.replaceChildren(notice(noContent));

function fail(message: string, help: string): void {
  alert(message);
  removeLoader();
  document.body.replaceChildren(notice(help));
}

function showMedia(type: string, address: string): void {
  const kind = mediaKind(type, address);
  const content = mediaElement(kind, address, 'Preview');
  // Error events do not bubble; capturing also hears one from an element inside the content.
  content?.addEventListener('error', showNoContent, { capture: true, once: true });
  byId('url-wrapper').replaceWith(
    content
      ? make('main', { id: 'mediaContainer' }, content)
      : notice('Content of this kind has no preview.'),
  );
  if (kind === 'vimeo') new Player(content as HTMLIFrameElement).play().catch(console.warn);
}

function initParams(): void {
  // Launch data that gives no texts falls back to an empty list, so it ends in the same branch as
  // data without a type.
  const [url = '', givenType] = readLaunchTexts(launchParameter()) ?? [];
  if (givenType === undefined) {
    fail(
      'Error with launch data.',
      'Close this window and open the preview again from your course.',
    );
    // Browsers close only windows that a script opened; in others the notice from fail stays
    // readable.
    window.close();
    return;
  }
  const type = courseType(givenType);
  const address = url && (isEngineType(type) ? engineAddress(url) : contentAddress(url));
  if (!address || lacksPart(url)) {
    fail('Error loading course URL!', noContent);
    return;
  }
  if (type === 'SCORMCOURSE' || isEngineType(type)) {
    byId('url-wrapper').append(courseFrame(address));
    // The check runs beside the loading frame, and the notice replaces the page only if the
    // content turns out to be gone.
    void isMissing(address).then((isGone) => isGone && showNoContent());
  } else {
    showMedia(type, address);
  }
  removeLoader();
  chkLogoutScenario(leaveContent);
}

document.addEventListener('DOMContentLoaded', initParams);
