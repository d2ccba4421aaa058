/**
 * The whole address of content, or null for one that is missing, badly encoded or leads anywhere but to a
 * web page or, in a phone's own scheme, into the app: a script in an address would run with everything that
 * the learner may do.
 */
export function contentAddress(address: string): string | null {
  if (!address.trim() || address.includes('\uFFFD')) return null;
  try {
    const url = new URL(address, location.href);
    return ['http:', 'https:', location.protocol].includes(url.protocol) ? url.href : null;
  } catch {
    return null;
  }
}

/** Who lacks the end of an address or of a part writes "null" for it. A film about "null-tolerance" is there all the same. */
export const lacksPart = (address: string): boolean => /null([/?#]|$)/.test(address);

/** Nobody can ask for a course at another site, or at a server that answers only whole questions. */
export async function isMissing(address: string): Promise<boolean> {
  if (new URL(address).origin !== location.origin) return false;
  const answer = await fetch(address, { method: 'HEAD' }).catch(() => null);
  return answer?.status === 404 || answer?.status === 410;
}

export type Place = Pick<Location, 'origin' | 'protocol' | 'host'>;

/** Courses of the LMS's own engine run inside its page on the organisation's web server. */
export function engineAddress(path: string, place: Place = location): string | null {
  const course = parseResolvePath(path, place);
  return contentAddress(course)
    ? contentAddress(`${place.origin}/Plomtic_Engine/index.html?resolvePath=${course}`)
    : null;
}

/** Makes an address of the organisation's site whole. */
export function parseResolvePath(
  path: string,
  { origin, protocol, host }: Place = location,
): string {
  let address = path;
  if (!path.includes(host)) {
    if (!path.startsWith('http')) address = `${origin}/${path}`;
  } else if (!path.includes('http')) {
    address = `${protocol}//${path}`;
  }
  return address.replace(/\/$/, '');
}
