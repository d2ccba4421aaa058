/*
 * Plays one downloaded file, named with its course type in the page's query. It shares a completed
 * status when the file has played to its end, and replaces the content with a notice when loading
 * fails.
 */
import { share } from '@/wire/storage-keys';
import { watchActivity } from '../shared/activity';
import { contentAddress } from '../shared/addresses';
import { byId } from '../shared/elements';
import { mediaElement, mediaKind } from '../shared/media';
import { notice, openPage } from '../shared/notice';
import { getQueryStrings } from '../shared/query';

const notLoaded = 'This file could not be played. Close this window and download it again.';

/** Plays a file that lies on the phone. */
function play(): void {
  // A missing parameter becomes an empty text.
  const { _coursetype: type = '', _url: url = '' } = getQueryStrings('_url');
  const address = contentAddress(url);
  const content = address && mediaElement(mediaKind(type, address), address, '');
  if (!content) throw new Error('The address names nothing to play.');
  // An image fires no ended event, so showing one never shares this status.
  content.addEventListener('ended', () => share('singlefilestatus', 'completed'));
  const container = byId('mediaContainer');
  const fail = () => {
    container.replaceChildren();
    document.body.append(notice(notLoaded));
  };
  // Set before the content is appended, and in the capture phase because media errors do not
  // bubble.
  container.addEventListener('error', fail, { capture: true, once: true });
  container.append(content);
  watchActivity();
}

openPage(play, 'There is nothing to play here. Close this window and open the course again.');
