/** How a document counts when the learner closes it. */
export interface ReadDocument {
  currentpdfpage: number;
  status: 'Completed' | 'InProgress';
}

/** Read to the last page, or completed before. Without a known page count nobody can have read it. */
export const readingOf = (
  currentpdfpage: number,
  totalpdfpage: number | null,
  statusBefore: string,
): ReadDocument => ({
  currentpdfpage,
  status:
    statusBefore === 'Completed' || currentpdfpage === totalpdfpage ? 'Completed' : 'InProgress',
});

/** The sizes that the zoom buttons go through. */
export const zoomSteps = [0.1, 0.35, 0.75, 1, 3] as const;

/** The next size up or down from the one that shows, whatever has set that. */
export function nextZoom(factor: number, direction: 'plus' | 'minus'): number {
  const steps = direction === 'plus' ? zoomSteps : zoomSteps.toReversed();
  const isFurther = (step: number) =>
    direction === 'plus' ? step > factor + 0.01 : step < factor - 0.01;
  return steps.find(isFurther) ?? steps.at(-1)!;
}
