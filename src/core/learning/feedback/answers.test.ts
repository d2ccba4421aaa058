/*
 * Follows one form from the server's records to the texts that are sent, filling in answers step
 * by step and asking after each what is still missing.
 */
import { answers, missing, questionEntries } from './answers';

const question = (id: number, type: 'Objective' | 'Subjective', IsMandatory: boolean) => ({
  Ref_FQ_ID: id,
  Ref_CQM_ID: id * 10,
  Question: '',
  QuestionType: type,
  IsMandatory,
});

it('a form goes out when all that must be answered is', () => {
  const entries = questionEntries([
    {
      FeedbackForm: [question(1, 'Subjective', true), question(2, 'Objective', true)],
      FeedbackRating: [
        { Ref_FQ_ID: '2', RatingShape: 'Star', RatingText: 'Good' },
        { Ref_FQ_ID: 3, RatingShape: 'Star', RatingText: 'Of another question' },
      ],
    },
    {},
    { FeedbackForm: [question(3, 'Objective', false)] },
  ]);
  // Question 3 gets no options, as its rating lies in another record than the question; '2' still
  // matches 2.
  expect(entries.map(({ FeedbackRating }) => FeedbackRating.length)).toEqual([0, 1, 0]);
  expect(missing(entries)).toBe('SELECTALLOPTIONS');
  entries[1]!.rating = '3';
  expect(missing(entries)).toBe('FILLALLFBTEXT');
  entries[0]!.textValue = 'More #videos';
  expect(missing(entries)).toBeNull();
  // The optional question 3 was left open and goes out as 0.
  expect(answers(entries)).toEqual({
    ratingValue: '20#3#|30#0#|',
    answerText: '10#More #videos#|',
  });
});
