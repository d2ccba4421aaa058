import type {
  PendingFeedbackItem,
  PendingRatingItem,
} from '@/core/learning/feedback/feedback-list-service';
import { isOwn } from '@/core/learning/feedback/owed-feedback';
import type { RatingRow } from '@/core/learning/feedback/ratings';
import type { FoldedFeedbackItem } from '../form/form-parts';

/** What a learner owes, as the common service hands it from one page to the next. */
export interface Pending {
  feedback: readonly PendingFeedbackItem[];
  ratings: readonly PendingRatingItem[];
}

/** The learner's own forms. A training stands there once, however many trainers it had. */
export function ownFeedback(rows: readonly PendingFeedbackItem[]): FoldedFeedbackItem[] {
  const kept: FoldedFeedbackItem[] = [];
  for (const row of rows.filter(isOwn)) {
    const isTraining = row.moduleType.toUpperCase() === 'TRAINING';
    const first = kept.find(
      ({ module_ID, moduleType }) => module_ID === row.module_ID && moduleType === row.moduleType,
    );
    if (isTraining && first) (first.sameModuleId ??= []).push(row);
    else kept.push({ ...row });
  }
  return kept;
}

/** What a manager is asked about others. */
export const teamFeedback = (rows: readonly PendingFeedbackItem[]): PendingFeedbackItem[] =>
  rows.filter((row) => !isOwn(row));

export const isMandatory = (row: Pick<PendingFeedbackItem, 'isMandatory'>): boolean =>
  String(row.isMandatory) === '1';

/** How many gave which rating, from the best down. The record's values alone tell which is which. */
export function givenRatings({
  AveRating,
  avgRating,
  RatingOption,
}: PendingRatingItem): RatingRow[] {
  const counts = Object.values(AveRating?.[0] ?? {});
  return counts.map((Counts, at) => {
    const place = counts.length - at;
    const option = RatingOption?.[place - 1];
    return {
      Rating: place,
      Counts,
      AVGRating: avgRating ?? 0,
      RatingShape: option?.RatingShape,
      RatingIconCode: option?.RatingIconCode,
    };
  });
}
