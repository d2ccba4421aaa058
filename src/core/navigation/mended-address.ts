function readable(part: string): string {
  try {
    return decodeURIComponent(part) && part;
  } catch {
    return part.replace(/%/g, '%25');
  }
}

/**
 * Links get cut off on the way, perhaps within a "%2B", and the router opens nothing that it can't read. The
 * signs of such a part then stand for themselves, so that its page can say what is the matter.
 */
export const mendedAddress = (address: string): string => address.replace(/[^/?&#=]+/g, readable);
