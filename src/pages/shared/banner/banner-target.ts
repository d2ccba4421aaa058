import { linkedPage } from '@/core/navigation/app-link';
import { linkAddress } from '@/core/navigation/web-address';
import type { BannerRecord } from './slider-service';

/**
 * Where a banner leads: out of the app, to a page of it, to one that the learner may not see, or nowhere. The name of
 * a page is a translation key.
 */
export type BannerTarget =
  | { kind: 'address'; address: string; name: string }
  | { kind: 'page'; page: string[]; name: string }
  | { kind: 'refused'; name: string }
  | { kind: 'none' };

const nowhere: BannerTarget = { kind: 'none' };

const lastPart = (path: string) => path.slice(path.lastIndexOf('/') + 1);

function toAddress(text: string, name?: string): BannerTarget {
  const address = linkAddress(text);
  return address ? { kind: 'address', address, name: name ?? new URL(address).host } : nowhere;
}

/** An outside address goes before a document, and both before a page. */
export function bannerTarget(
  { bannerText, Banner_DocumentPath: document, moduleURL }: BannerRecord,
  domainUrl: string,
  encrypt: (text: string) => string,
): BannerTarget {
  if (bannerText) return toAddress(bannerText);
  if (document) {
    const path = document.replace('..//', '/').replace(/^\/+/, '');
    return toAddress(`${domainUrl.replace(/\/+$/, '')}/${path}`, lastPart(path));
  }
  if (!moduleURL || ['/Forum', '/IMS'].includes(moduleURL)) return nowhere;
  if (moduleURL === 'Not Assigned') return { kind: 'refused', name: '' };
  const parts = moduleURL.split('/');
  const page = parts.length < 4 ? [moduleURL] : linkedPage(moduleURL, encrypt, 'banner');
  return page ? { kind: 'page', page, name: (parts[1] || moduleURL).toUpperCase() } : nowhere;
}
