import type { RatingRow } from '@/core/learning/feedback/ratings';

/** How many gave which stars. Rows without a star are none; each share is rounded for itself. */
export function starSummary(rows: readonly RatingRow[]) {
  const given = rows
    .map((row) => ({ Rating: Number(row.Rating), Counts: Number(row.Counts) || 0 }))
    .filter(({ Rating }) => Rating > 0);
  const totalCount = given.reduce((sum, { Counts }) => sum + Counts, 0);
  return {
    avgRating: Number(rows.find(({ Rating }) => Number(Rating) > 0)?.AVGRating) || 0,
    totalCount,
    lines: given.map((line) => ({
      ...line,
      share: totalCount > 0 ? Math.round((line.Counts / totalCount) * 100) : 0,
    })),
    countOf: (rating: number) => given.find(({ Rating }) => Rating === rating)?.Counts ?? 0,
  };
}
