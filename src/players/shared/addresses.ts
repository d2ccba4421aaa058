/**
 * The whole address of content, or null for one that is missing or leads anywhere but to a web
 * page: a script in an address would run with everything that the learner may do.
 */
export function contentAddress(address: string): string | null {
  if (!address.trim()) return null;
  try {
    const url = new URL(address, location.href);
    return ['http:', 'https:'].includes(url.protocol) ? url.href : null;
  } catch {
    return null;
  }
}
