/*
 * Holds a feedback form while the learner fills it in. `questionEntries` makes one blank entry for
 * each question, the answers are written into `rating` and `textValue`, `missing` tells whether
 * the form can go out, and `answers` packs the entries into two texts.
 */
import type { FeedbackQuestion, RatingOption } from '@/ui/feedback-question.component';
import type { FeedbackFormRecord } from './feedback-form-service';

/** A question, its options and what the learner has answered so far. */
export interface QuestionEntry {
  FeedbackForm: FeedbackQuestion;
  FeedbackRating: RatingOption[];
  rating: string;
  textValue: string;
}

/**
 * Options are sought only within the question's own record, with ids compared as text. A record
 * without questions adds no entry.
 */
export const questionEntries = (records: FeedbackFormRecord[]): QuestionEntry[] =>
  records.flatMap(({ FeedbackForm = [], FeedbackRating = [] }) =>
    FeedbackForm.map((question) => ({
      FeedbackForm: question,
      FeedbackRating: FeedbackRating.filter(
        ({ Ref_FQ_ID }) => String(Ref_FQ_ID) === String(question.Ref_FQ_ID),
      ),
      rating: '',
      textValue: '',
    })),
  );

const ofType = (entries: QuestionEntry[], type: FeedbackQuestion['QuestionType']) =>
  entries.filter(({ FeedbackForm }) => FeedbackForm.QuestionType === type);

/** The key of the text that says what the learner has left out. */
export function missing(entries: QuestionEntry[]): 'SELECTALLOPTIONS' | 'FILLALLFBTEXT' | null {
  const needed = entries.filter(({ FeedbackForm }) => FeedbackForm.IsMandatory);
  // '0' counts as unanswered because `answers` writes 0 for an empty rating. Options are checked
  // before texts, so their message comes first when both are missing.
  if (ofType(needed, 'Objective').some(({ rating }) => !rating || rating === '0')) {
    return 'SELECTALLOPTIONS';
  }
  return ofType(needed, 'Subjective').some(({ textValue }) => !textValue) ? 'FILLALLFBTEXT' : null;
}

/** Answers as the server reads them: "12#3#|15#1#|". */
export const answers = (entries: QuestionEntry[]) => ({
  ratingValue: ofType(entries, 'Objective')
    .map(({ FeedbackForm, rating }) => `${FeedbackForm.Ref_CQM_ID}#${rating || 0}#|`)
    .join(''),
  answerText: ofType(entries, 'Subjective')
    .map(({ FeedbackForm, textValue }) => `${FeedbackForm.Ref_CQM_ID}#${textValue}#|`)
    .join(''),
});
