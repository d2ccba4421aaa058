/**
 * How many of a hundred each count stands for, in whole numbers. Together they make 100: the largest
 * (the last of several) takes what rounding has left over. Nobody has counted: none.
 */
export function percentages(counts: readonly number[]): number[] {
  const total = counts.reduce((sum, count) => sum + count, 0);
  if (total === 0) return [];
  const shares = counts.map((count) => Math.round((count / total) * 100));
  const largest = shares.lastIndexOf(Math.max(...shares));
  const others = shares.reduce((sum, share, at) => (at === largest ? sum : sum + share), 0);
  return shares.with(largest, 100 - others);
}
