/*
 * Checks how a training's rows split its form into parts and which unanswered questions hold a
 * part back. Rows go through `splitOf` and its result through `partsOf`, as in the form component,
 * while `gapIn` is run over the questions that come out.
 */
import type { FeedbackQuestion } from '@/ui/feedback-question.component';
import { gapIn, partsOf, splitOf } from './form-parts';

const question = (id: number, type: string, more: Partial<FeedbackQuestion> = {}) => ({
  Ref_FQ_ID: id,
  Ref_CQM_ID: id * 10,
  Question: '',
  QuestionType: 'Objective' as const,
  IsMandatory: false,
  Feedback_CategoryType: type,
  ...more,
});
/**
 * Gives the question with the same id one option. Without any, `gapIn` would never ask for a
 * rating.
 */
const star = (id: number) => ({ Ref_FQ_ID: id, RatingShape: 'Star', RatingText: '' });
const form = [
  {
    FeedbackForm: [question(1, 'Trainer'), question(2, 'Day'), question(3, 'Venue')],
    FeedbackRating: [star(1), star(2), star(3)],
  },
];
/**
 * An id of 0 means that the row names no trainer or no venue.
 */
const row = (trainerID: number, venueID: number) => ({
  moduleType: 'TRAINING',
  FeedbackType: 'USER',
  feedback_FromID: 5,
  ManagerFeedBackID: 0,
  module_ID: 36,
  trainerID,
  UserName: trainerID ? `Trainer ${trainerID}` : '-',
  venueID,
  VenueName: venueID ? `Room ${venueID}` : '',
});
/**
 * The first row carries the others in `sameModuleId`. A single row leaves that list empty, so
 * `splitOf` returns null and the form stays whole.
 */
const sent = (...rows: ReturnType<typeof row>[]) =>
  partsOf(form, splitOf({ ...rows[0]!, sameModuleId: rows.slice(1) })).map(
    ({ name, feedbackForID, questions }) => [
      name,
      feedbackForID,
      questions.map(({ FeedbackForm }) => FeedbackForm.Ref_FQ_ID),
    ],
  );

it('asks about each trainer and each place, and about all else once', () => {
  // Both rows name venue 4, which is kept once, so three categories give four parts. "Day" belongs
  // to no subject and gets 0.
  expect(sent(row(7, 4), row(8, 4))).toEqual([
    ['Trainer 7', 7, [1]],
    ['Trainer 8', 8, [1]],
    ['', 0, [2]],
    ['Room 4', 4, [3]],
  ]);
  // With no venue in any row, the venue questions stay one part, marked null and not 0. A whole
  // form has undefined there.
  expect(sent(row(7, 0), row(8, 0)).at(-1)).toEqual(['', null, [3]]);
  expect(sent(row(7, 4))).toEqual([['', undefined, [1, 2, 3]]]);
});

it('keeps the answers about one trainer apart from those about the other', () => {
  // `partsOf` builds new entries for each subject. If the parts shared them, the 3 given to
  // trainer 7 would show up for trainer 8 too.
  const [first, second] = partsOf(form, splitOf({ ...row(7, 4), sameModuleId: [row(8, 4)] }));
  first!.questions[0]!.rating = '3';
  expect(second!.questions[0]!.rating).toBe('');
});

it('wants every rating and the texts that must be there', () => {
  const [{ questions }] = partsOf(
    [
      {
        FeedbackForm: [
          question(1, ''),
          question(2, ''),
          question(3, '', { QuestionType: 'Subjective' }),
          question(4, '', { QuestionType: 'Subjective', IsMandatory: true }),
        ],
        FeedbackRating: [star(1)],
      },
    ],
    null,
  ) as [ReturnType<typeof partsOf>[0]];
  // The second has nothing to choose from.
  expect(questions.map(gapIn)).toEqual(['SELECTALLOPTIONS', null, null, 'FILLALLFBTEXT']);
  // Filling the first and the fourth is enough, as the other two were no gaps.
  questions[0]!.rating = '2';
  questions[3]!.textValue = 'More #videos';
  expect(questions.some(gapIn)).toBe(false);
});
