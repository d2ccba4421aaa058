/*
 * Checks how the owed rows are split into own and team feedback, how the rows of one training fold
 * into one entry, and how the counts of a rating are matched with its options.
 */
import { givenRatings, ownFeedback, teamFeedback } from './pending';

const row = (moduleType: string, module_ID: number, trainerID = 0, FeedbackType = 'USER') => ({
  moduleType,
  module_ID,
  trainerID,
  FeedbackType,
  feedback_FromID: 5,
  ManagerFeedBackID: 0,
});

// The first row of training 36 becomes the entry, and the rows of trainers 2 and 3 go into its
// `sameModuleId`. The course 36 stays apart, since the type must match as well as the number.
it('a training stands in the list once, with all its trainers', () => {
  const rows = [
    row('ELEARN', 36),
    row('TRAINING', 36, 1),
    row('TRAINING', 36, 2),
    row('TRAINING', 37, 1),
    row('TRAINING', 36, 3),
    row('TRAINING', 36, 0, 'MANAGER'),
  ];
  const own = ownFeedback(rows);
  expect(
    own.map(({ moduleType, module_ID, sameModuleId }) => [
      moduleType,
      module_ID,
      sameModuleId?.map(({ trainerID }) => trainerID),
    ]),
  ).toEqual([
    ['ELEARN', 36, undefined],
    ['TRAINING', 36, [2, 3]],
    ['TRAINING', 37, undefined],
  ]);
  expect(teamFeedback(rows)).toEqual([rows[5]]);
  // Looked at again, the rows are what they were.
  expect(ownFeedback(rows)).toEqual(own);
});

it('the first of the counts belongs to the best rating', () => {
  const item = { ModuleID: 1, ModuleType: 'ELEARN', ModuleName: '', avgRating: 2.5 };
  const RatingOption = [1, 2].map((value) => ({
    OptionID: value,
    OptionValue: value,
    RatingShape: 'Thumbs',
    RatingIconCode: `<b>${value}</b>`,
  }));
  // Two counts give the places 2 - 0 = 2 and 2 - 1 = 1, whose options stand at the indexes 1 and
  // 0.
  const given = givenRatings({ ...item, AveRating: [{ up: '3', down: 1 }], RatingOption });
  expect(given).toMatchObject([
    { Rating: 2, Counts: '3', AVGRating: 2.5, RatingIconCode: '<b>2</b>' },
    { Rating: 1, Counts: 1, RatingIconCode: '<b>1</b>' },
  ]);
  expect(givenRatings(item)).toEqual([]);
});
