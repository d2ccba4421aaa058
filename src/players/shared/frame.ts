import { environment } from '@/environments/environment';
import { readAddress, withoutWww } from '@/wire/address';
import { isVideoSite } from '@/wire/video-sites';
import { make, type Options } from '@/notes/elements';
import { question } from './notice';

const { apibaseURL, apiHosts, appDomainbaseURL, externalHosts, sharedHosts } = environment;
const addresses = [apibaseURL, appDomainbaseURL, ...Object.values(apiHosts)];
const known = [
  location.host,
  ...addresses.map((address) => readAddress(address)?.host),
  ...externalHosts,
  ...sharedHosts,
].map(withoutWww);

/**
 * The one way to show another page in this one. It fills a window that bears this site's address, and anybody can write
 * a link that names it: so a site that we don't know opens only when the learner wants it.
 */
export function pageFrame(options: Options<HTMLIFrameElement> & { src: string }): HTMLElement {
  const frame = make('iframe', options);
  const { host, hostname } = new URL(options.src, location.href);
  if (known.includes(withoutWww(host)) || isVideoSite(hostname)) return frame;
  const text = `This link shows a page of ${host}, which is not part of ${location.host}. Open it only if you expected that, and enter no password there.`;
  return question(text, `Open ${host}`, (asked) => asked.replaceWith(frame));
}
