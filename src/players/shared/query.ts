function ownQuery(): string {
  const own = location.search.slice(1);
  if (!own || own.includes('&data=')) return own;
  try {
    // In a frame, the page around this one has been launched.
    return parent.location.search.slice(1);
  } catch {
    return own;
  }
}

/** The parameters that this page was opened with. Fails on one that is badly encoded. */
export function getQueryStrings(): Record<string, string> {
  const read = (text = '') => decodeURIComponent(text.replaceAll('+', ' '));
  const pairs = ownQuery()
    .split('&')
    .map((pair) => pair.split('='));
  return Object.fromEntries(
    pairs
      .filter(({ length }) => length > 1)
      .map(([name, value]): [string, string] => [read(name), read(value)]),
  );
}
