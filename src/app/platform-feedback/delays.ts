import type { RemainingFeedback } from '@/core/learning/feedback/feedback-form-service';

/** Seconds until the forms appear and until untouched ones go: the first entry that says so decides. */
export function delays(entries: RemainingFeedback[]): { appear: number; disappear: number } {
  const seconds = (key: 'appearAfter' | 'disappearAfter') => {
    const minutes = entries.map((entry) => Number(entry[key])).find((value) => value > 0);
    return minutes === undefined ? undefined : minutes * 60;
  };
  return { appear: seconds('appearAfter') ?? 0, disappear: seconds('disappearAfter') ?? Infinity };
}
