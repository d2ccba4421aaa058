/** The path of `address` below `root`, or null when it does not lie there. */
export function pathBelow(root: string, address: string): string | null {
  if (!root || !address.startsWith(root)) return null;
  const path = address.slice(root.length).replace(/\/+/g, '/').replace(/\/$/, '');
  // Names come from servers and archives: none of them leads out of its folder.
  return path.split('/').some((part) => part === '..') ? null : path;
}

export const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
