import { readAddress } from '@/wire/address';

/**
 * An address that the server or a setting names, made absolute; empty when there is none ("-") or
 * when it is no web page's (a script, say) and must not be opened.
 */
export function webAddress(address: string): string {
  const text = address.trim();
  const url = text && text !== '-' && readAddress(text, document.baseURI);
  return url && /^https?:$/.test(url.protocol) ? url.href : '';
}

/** The same for a site as people write it in a setting: "www.acme.example" is one, and "NA" is none. */
export function siteAddress(text: string): string {
  const site = text.trim();
  if (/^(https?:|\/)/i.test(site)) return webAddress(site);
  return /^[^\s/:?#.]+\.[^\s/]/.test(site) ? webAddress(`https://${site}`) : '';
}

/** Where a link leads as an author has written it: to a site, or else to a file of the organisation's own. */
export const linkAddress = (text: string): string => siteAddress(text) || webAddress(text);

/** What a percent-encoded text says; a text with a bare "%" stands for itself. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Files mostly come as host and path. What already says where it lies stays as it is. */
export function withProtocol(address: string | null | undefined, protocol: string): string {
  if (!address || /^([a-z][a-z\d+.-]*:\/\/|[./])/i.test(address)) return address ?? '';
  return protocol + address;
}
