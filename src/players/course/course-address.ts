import { contentAddress } from '../shared/addresses';

interface Place {
  origin: string;
  protocol: string;
  host: string;
}

/** Courses of the LMS's own engine run inside its page on the organisation's web server. */
const engineTypes = ['PLOMTICCOURSE', 'WENDRIXCOURSE'];

/** What the course frame opens, or null for an address that no course can have. */
export function courseAddress(url: string, type: string, place: Place = location): string | null {
  if (!url) return null;
  let address = url;
  // A course at another host than its page could not report back.
  if (place.host.startsWith('www.') && !url.includes('//www.')) {
    address = url.replace(/^([^/]*\/\/)/, '$1www.');
  }
  if (engineTypes.includes(type)) {
    const course = parseResolvePath(address, place);
    if (!contentAddress(course)) return null;
    address = `${place.origin}/Plomtic_Engine/index.html?resolvePath=${course}`;
  }
  return contentAddress(address);
}

/** Makes the address of an engine course absolute, as the engine wants it. */
export function parseResolvePath(path: string, { origin, protocol, host }: Place): string {
  let address = path;
  if (!path.includes(host)) {
    if (!path.startsWith('http')) address = `${origin}/${path}`;
  } else if (!path.includes('http')) {
    address = `${protocol}//${path}`;
  }
  return address.replace(/\/$/, '');
}
