function ownQuery(wanted: string): string {
  const own = location.search.slice(1);
  if (!own || own.includes(`&${wanted}=`)) return own;
  try {
    // In a frame, the page around this one has been launched.
    return parent.location.search.slice(1);
  } catch {
    return own;
  }
}

/**
 * The parameters that this page, or the page around it, was opened with; `wanted` tells whose they are.
 * Fails on one that is badly encoded.
 */
export function getQueryStrings(wanted = 'data'): Record<string, string> {
  const read = (text = '') => decodeURIComponent(text.replaceAll('+', ' '));
  const pairs = ownQuery(wanted)
    .split('&')
    .map((pair) => pair.split('='));
  return Object.fromEntries(
    pairs
      .filter(({ length }) => length > 1)
      .map(([name, value]): [string, string] => [read(name), read(value)]),
  );
}
