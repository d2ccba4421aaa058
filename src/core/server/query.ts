export type QueryValue = string | number | boolean;

/** A path with its query: keys as they stand, in their order, each value encoded once. */
export function withQuery(path: string, values: Readonly<Record<string, QueryValue>>): string {
  const pairs = Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  if (pairs.length === 0) return path;
  return `${path}${path.includes('?') ? '&' : '?'}${pairs.join('&')}`;
}
