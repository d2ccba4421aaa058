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

/** The parameters that this page, or the page around it, was opened with; `wanted` tells whose they are. */
export const getQueryStrings = (wanted = 'data'): Record<string, string> =>
  Object.fromEntries(new URLSearchParams(ownQuery(wanted)));
