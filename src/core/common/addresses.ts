import { readAddress, withoutWww } from '@/wire/address';

/** Where the domain's files lie: its address, and the scheme of it with "//". */
export interface Site {
  domainUrl: string;
  domainProtoCol: string;
}

const startsWith = (text: string, start: string) => text.toLowerCase().startsWith(start);

/** The absolute address of a path that the server sent. */
export function processedUrl({ domainProtoCol }: Site, base: string, path: string): string {
  if (startsWith(path, 'http')) return path;
  // The organisation's logos are looked for before anything has told where its site lies.
  const withScheme = (domainProtoCol || (/^https?:\/\//.exec(base)?.[0] ?? '')) + path;
  if (withScheme.startsWith(base) || startsWith(path, 'www')) return withScheme;
  return `${base.replace(/\/$/, '')}/${path.replace(/^\//, '')}`;
}

/** The path of a file that somebody has named, as an address carries it: "Error #12.png", "50% done.txt". */
export const filePath = (path: string): string =>
  path
    .replace(/%(?![\da-f]{2})/gi, '%25')
    .replaceAll('#', '%23')
    .replaceAll('?', '%3F');

/** An address of this site at the page's own host, where only "www." tells the two apart. */
export function atHostOf(
  { host, origin }: Pick<Location, 'host' | 'origin'>,
  address: string,
): string {
  const found = readAddress(address);
  if (!found || found.host === host || withoutWww(found.host) !== withoutWww(host)) return address;
  return origin + found.pathname + found.search + found.hash;
}

const noPicture = 'assets/app/media/img/b2c/NoImg.jpg';

/** The address of a picture. `pageHost`: a path that is only the page's host names no picture. */
export function thumbnailUrl(site: Site, path: string | null | undefined, pageHost = ''): string {
  const { domainUrl, domainProtoCol } = site;
  if (!path || ['-', '', 'null', 'undefined', pageHost].includes(path.trim())) return noPicture;
  if (startsWith(path, 'http')) return path;
  const scheme = path.indexOf('http');
  if (!domainUrl || (scheme >= 0 && scheme < 6)) return '';

  const address = domainUrl.replace(domainProtoCol, '');
  const host = address.split('/')[0] ?? '';
  const onHost = host && path.startsWith(host) ? (path.split(host)[1] ?? '') : path;
  if (onHost.includes('http') || onHost.includes('./')) return onHost;
  if (onHost.toLowerCase().includes(address.toLowerCase())) {
    return encodeURI(domainProtoCol + onHost).replaceAll('#', '%23');
  }
  const whole = `${domainUrl.replace(/\/$/, '')}/${onHost.replace(/^\//, '')}`;
  return encodeURI(whole).replaceAll('#', '%23');
}

/** Repairs an address in which the path after the host begins with "//". */
export function cleanUrl(address: string): string {
  if (!startsWith(address, 'http')) return '';
  const hostEnd = address.indexOf('.com') + '.com'.length;
  if (!address.includes('.com')) return address;
  return address.slice(0, hostEnd) + address.slice(hostEnd).replace('//', '/');
}

export const downloadUrl = (address: string): string =>
  address.replaceAll('\\', '/').replaceAll(' ', '%20');

export function fileName(path: string): string {
  const name = path.slice(path.lastIndexOf('/') + 1);
  try {
    return decodeURI(name);
  } catch {
    return name;
  }
}

/** The last value of a query parameter, in any letter case; one of exactly that name wins. */
export function queryValue(name: string, text: string): string {
  const wanted = encodeURIComponent(name);
  const pairs = [...text.matchAll(/[?&](?=([^?&=]*)(?:=([^&]*))?)/g)];
  const found =
    pairs.findLast(([, key]) => key === wanted) ??
    pairs.findLast(([, key = '']) => key.toLowerCase() === wanted.toLowerCase());
  return decodeURIComponent(found?.[2] ?? '');
}
