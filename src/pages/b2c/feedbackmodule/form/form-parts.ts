import type { FeedbackSplit } from '@/core/common/common-service';
import type { Id } from '@/core/learning/courses/course-record';
import { type QuestionEntry, questionEntries } from '@/core/learning/feedback/answers';
import type { FeedbackFormRecord } from '@/core/learning/feedback/feedback-form-service';
import type { PendingFeedbackItem } from '@/core/learning/feedback/feedback-list-service';

/** What goes to the server in one submission: the whole form, or what it asks about one trainer. */
export interface FormPart {
  /** The trainer or the venue; empty for the rest. */
  name: string;
  /** Whom or what a part is about; a form that goes out whole has none. */
  feedbackForID?: Id | null;
  questions: QuestionEntry[];
  /** The server has it. */
  isFBSubmitted: boolean;
}

/** A pending form with the further rows of the same training, one for each trainer and venue. */
export interface FoldedFeedbackItem extends PendingFeedbackItem {
  sameModuleId?: PendingFeedbackItem[];
}

const isGiven = (id: Id | null | undefined): id is Id => !!id && String(id) !== '0';

const once = <T>(rows: readonly T[], idOf: (row: T) => unknown): T[] =>
  rows.filter((row, at) => rows.findIndex((other) => idOf(other) === idOf(row)) === at);

/** How a training's form is split; null for a form that goes out whole. */
export function splitOf(item: FoldedFeedbackItem | null): FeedbackSplit | null {
  if (!item?.sameModuleId?.length) return null;
  const rows = [item, ...item.sameModuleId];
  return {
    isTrainnerviseSplit: rows.some(({ trainerID }) => isGiven(trainerID)),
    isVanueviseSplit: rows.some(({ venueID }) => isGiven(venueID)),
    trainerNameList: once(rows, ({ trainerID }) => trainerID).map(({ trainerID, UserName }) => ({
      trainerID: trainerID ?? 0,
      trainerName: UserName ?? '',
    })),
    venueNameList: once(rows, ({ venueID }) => venueID).map(({ venueID, VenueName }) => ({
      venueID: venueID ?? 0,
      venueName: VenueName ?? '',
    })),
  };
}

/** The form as it goes out. Each part has answers of its own. */
export function partsOf(records: FeedbackFormRecord[], split: FeedbackSplit | null): FormPart[] {
  if (!split) return [{ name: '', questions: questionEntries(records), isFBSubmitted: false }];
  const typeOf = ({ FeedbackForm }: QuestionEntry) => FeedbackForm.Feedback_CategoryType ?? '';
  const types = [...new Set(questionEntries(records).map(typeOf))];
  return types.flatMap((type) =>
    subjectsOf(type, split).map((subject) => ({
      ...subject,
      questions: questionEntries(records).filter((entry) => typeOf(entry) === type),
      isFBSubmitted: false,
    })),
  );
}

/** Each question with a name that it keeps when the form loads again. */
export const answersIn = (parts: readonly FormPart[]): [key: string, entry: QuestionEntry][] =>
  parts.flatMap(({ feedbackForID, questions }) =>
    questions.map((entry): [string, QuestionEntry] => [
      `${entry.FeedbackForm.Ref_FQ_ID} ${feedbackForID ?? ''}`,
      entry,
    ]),
  );

function subjectsOf(
  type: string,
  split: FeedbackSplit,
): Pick<FormPart, 'name' | 'feedbackForID'>[] {
  if (type === 'Trainer' && split.isTrainnerviseSplit) {
    return split.trainerNameList.map(({ trainerID, trainerName }) => ({
      name: trainerName,
      feedbackForID: trainerID,
    }));
  }
  if (type === 'Venue' && split.isVanueviseSplit) {
    return split.venueNameList.map(({ venueID, venueName }) => ({
      name: venueName,
      feedbackForID: venueID,
    }));
  }
  return [{ name: '', feedbackForID: ['Trainer', 'Venue'].includes(type) ? null : 0 }];
}

/**
 * What keeps an answer from being sent: every rating is asked for, and each text that isn't optional.
 * A question without options can't be answered, so it holds nobody up.
 */
export function gapIn({ FeedbackForm, FeedbackRating, rating, textValue }: QuestionEntry) {
  if (FeedbackForm.QuestionType !== 'Subjective') {
    const isOpen = FeedbackRating.length > 0 && (!rating || rating === '0');
    return isOpen ? 'SELECTALLOPTIONS' : null;
  }
  return FeedbackForm.IsMandatory && !textValue ? 'FILLALLFBTEXT' : null;
}

/** Questions of one category stand together under its name. */
export const categoryTitle = (questions: readonly QuestionEntry[], at: number): string => {
  const nameAt = (place: number) => questions[place]?.FeedbackForm.Feedback_CategoryName ?? '';
  return at === 0 || nameAt(at) !== nameAt(at - 1) ? nameAt(at) : '';
};
