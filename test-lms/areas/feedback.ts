// What learners think: the feedback that they still owe, and ratings of courses and learning paths.
import { accept, type Call, type Calls, everybody, refuse } from '../call.ts';
import { domainData, usersOf } from '../domain.ts';
import { hasPassedTests } from './assessment-records.ts';
import { attendanceInSessions, classesOf } from './classes.ts';
import { coursesOf, runsOf } from './courses.ts';
import {
  type Asked,
  type Counts,
  formsOf,
  isAnswered,
  ownRating,
  rate,
  ratings,
  submissionsOf,
} from './feedback-records.ts';
import { findPath, pathProgressOf, pathsOf } from './path-records.ts';

/**
 * These rows name no user: they are owed by everybody, visitors included.
 */
const platformFeedbackOf = domainData<Asked[]>('platformFeedback', () => []);
/** What doesn't come by itself: a manager's feedback on somebody, a survey, a document. */
const furtherFeedbackOf = domainData<(Asked & { user: string })[]>('pendingFeedback', () => []);

/**
 * One completed run of the learner is enough. The runs are only read here; asking through runOf
 * would begin one for each course.
 */
const finishedCourses = ({ domain, user }: Call) =>
  coursesOf(domain).filter((course) =>
    runsOf(domain).some(
      (run) =>
        run.user === user.UserCode && run.course === course.id && run.courseStatus === 'Completed',
    ),
  );

const finishedPaths = ({ domain, user }: Call) =>
  pathsOf(domain).filter(({ REF_LP_ID }) =>
    pathProgressOf(domain).some(
      (one) => one.user === user.UserCode && one.path === REF_LP_ID && one.completed,
    ),
  );

/** A class has a row for each of its trainers. */
function classRows({ domain, user }: Call) {
  // A single session without the mark "1" keeps the whole class out.
  const attended = classesOf(domain).filter(
    ({ id, isFeedbackOn }) =>
      isFeedbackOn && attendanceInSessions(domain, user, id).every((one) => one.Attended === '1'),
  );
  // Two trainers give two rows with the same module and form, told apart by trainerID when
  // isAnswered looks at a form about trainers. A class without a form gets 0 here, which remaining
  // drops.
  return attended.flatMap(({ id, name, feedbackForm = 0, trainers, venue }) =>
    trainers.map((trainer) => {
      // A trainer who is not among the users still gets a row, with id 0 and no name.
      const person = usersOf(domain).find(({ UserCode }) => UserCode === trainer.user);
      return {
        module_ID: id,
        moduleType: 'TRAINING',
        ModuleName: name,
        feedback_FromID: feedbackForm,
        trainerID: person?.id ?? 0,
        UserName: person ? `${person.FirstName} ${person.LastName}` : '',
        venueID: venue?.id ?? 0,
        VenueName: venue?.name ?? '',
      };
    }),
  );
}

function remaining(call: Call) {
  const { domain } = call;
  const platform = platformFeedbackOf(domain);
  // Visitors get the platform's rows just as they are stored, without the filter and the defaults
  // below.
  if (call.visitor) return platform;
  const { user } = call;
  const rows: Asked[] = [
    ...finishedCourses(call).map((course) => ({
      module_ID: course.id,
      moduleType: 'ELEARN',
      ModuleName: course.name,
      feedback_FromID: Number(course['FF_ID'] ?? 0),
    })),
    ...finishedPaths(call).map((path) => ({
      module_ID: path.REF_LP_ID,
      moduleType: 'LEARNINGPATH',
      ModuleName: path.LearningPath_Name,
      feedback_FromID: Number(path['Ref_FF_ID'] ?? 0),
    })),
    ...classRows(call),
    ...furtherFeedbackOf(domain)
      .filter((row) => row.user === user.UserCode)
      .map((row) => ({ ...row, user: undefined })),
    ...platform,
  ];
  // A form id of 0 means that there is no form to fill in, and NaN fails this comparison too. The
  // defaults stand before the row's own fields, so a class keeps its trainerID while a course gets
  // 0.
  return rows
    .filter((row) => row.feedback_FromID > 0 && !isAnswered(domain, user.UserCode, row))
    .map((row) => ({
      FeedbackType: 'USER',
      isMandatory: formsOf(domain)[row.feedback_FromID]?.isMandatory ? '1' : '0',
      ManagerFeedBackID: 0,
      trainerID: 0,
      UserName: '',
      venueID: 0,
      VenueName: '',
      ...row,
    }));
}

interface Option {
  OptionID: number;
  OptionValue: number;
  RatingShape: string;
  RatingIconCode: string;
}

const stars = [1, 2, 3, 4, 5].map((value) => ({
  OptionID: value,
  OptionValue: value,
  RatingShape: 'Star',
  RatingIconCode: '',
}));

/** What can be given to a course or a learning path, and what was. */
function standing({ domain }: Call, type: string, id: number) {
  // Case doesn't matter here, and whatever is not a learning path is looked up as a course.
  const isPath = type.toUpperCase() === 'LEARNINGPATH';
  const course = coursesOf(domain).find((one) => one.id === id);
  const rated = (isPath ? findPath(domain, id) : course) ?? refuse(404, 'There is no such thing.');
  const options = isPath ? ((rated['RatingOption'] ?? []) as Option[]) : stars;
  // Best first: options of 1 to 5 give 5, 4, 3, 2, 1. The counts follow this order while the
  // options keep their own, so the two must not be paired by position. toReversed makes a new
  // array and leaves the options alone.
  const values = options.map(({ OptionValue }) => OptionValue).toReversed();
  const found = ratings(domain, type, id, rated['allRatings'] as Counts | undefined, values);
  // The first option's shape speaks for all. Thumbs and smileys show whole averages: one rating of
  // 3 and one of 2 make 2.5, which goes out as 3, while stars keep 2.5.
  const isWhole = /^(thumbs|smiley)$/i.test(options[0]?.RatingShape ?? '');
  return { ...found, options, average: isWhole ? Math.round(found.average) : found.average };
}

/** A row for each option, the best first. */
function rows(call: Call, type: string, id: number) {
  const { values, counts, average } = standing(call, type, id);
  return values.map((Rating, at) => ({ AVGRating: average, Rating, Counts: counts[at] }));
}

function remainingRatings(call: Call) {
  // A course can be rated once its tests are passed too, a path only when it has options to choose
  // from.
  const finished = [
    ...finishedCourses(call)
      .filter((course) => hasPassedTests(call, course))
      .map(({ id, name }) => ({ type: 'ELEARN', id, name })),
    ...finishedPaths(call)
      .filter((path) => (path['RatingOption'] as Option[] | undefined)?.length)
      .map((path) => ({
        type: 'LEARNINGPATH',
        id: path.REF_LP_ID,
        name: path.LearningPath_Name,
      })),
  ];
  // ownRating gives 0 for a thing not yet rated, so whatever has a rating drops out.
  return finished
    .filter(({ type, id }) => !ownRating(call.domain, call.user, type, id))
    .map(({ type, id, name }) => {
      // AveRating turns the pairs into one object, so a 5 given twice becomes rating_5: 2.
      const { values, counts, average, options } = standing(call, type, id);
      return {
        ModuleID: id,
        ModuleType: type,
        ModuleName: name,
        isMandatory: '0',
        avgRating: average,
        AveRating: [Object.fromEntries(values.map((value, at) => [`rating_${value}`, counts[at]]))],
        RatingOption: options,
      };
    });
}

export const feedback: Calls = {
  'GET v1/FeedBack/Remaining?DomainID=&ModuleType=&FeedbackStatus=': accept(everybody, remaining),
  'GET v1/FeedBack/Form?DomainID=&FeedbackID=': accept(everybody, ({ domain, text }) => {
    // An unknown form gives an empty list, a known one a list of one.
    const form = formsOf(domain)[text('FeedbackID')];
    return form ? [{ ...form, isMandatory: undefined }] : [];
  }),
  'POST v1/FeedBack/Form {feedBackID, managerFeedBackID, domainID, moduleID, moduleType, reporteeCode?, ratingValue, answerText, feedbackType, feedbackComment, feedbackForID?: null}':
    accept(everybody, (call) => {
      // The body is kept whole because isAnswered later reads the form, the module and what the
      // answer is about from it. Renaming those fields would make answered forms come up again.
      submissionsOf(call.domain).push({
        time: call.now.toISOString(),
        user: call.visitor ? '' : call.user.UserCode,
        body: call.body as Record<string, unknown>,
      });
      return 'Success';
    }),
  'GET v1/FeedBack/RemainingRating?DomainID=&ModuleType=&RatingStatus=': remainingRatings,
  'GET v1/FeedBack/AvgRating?DomainID=&UserID=&ObjectType=&ObjectID=': (call) => {
    if (call.number('UserID') !== call.user.id) refuse(400, 'This is somebody else.');
    const found = standing(call, call.text('ObjectType'), call.number('ObjectID'));
    // The count is looked up by value because the orders differ: the first star option has the
    // value 1, which stands at index 4 of the values.
    const RatingOption = found.options.map((option, at) => ({
      OptionID: option.OptionID,
      OptionValue: option.OptionValue,
      OptionShape: option.RatingShape,
      OptionIconCode: option.RatingIconCode,
      OptionSequence: at + 1,
      UserCount: found.counts[found.values.indexOf(option.OptionValue)],
    }));
    return [{ AvgRating: found.average, RatingOption }];
  },
  'POST v1/FeedBack/Rating {DomainID, ModuleID, OptionID, ModuleType}': (call) => {
    const [type, id] = [call.text('ModuleType'), call.number('ModuleID')];
    const value = call.number('OptionID');
    // Only a value that this course or path offers is taken; standing has already refused an
    // unknown id.
    if (!standing(call, type, id).values.includes(value)) refuse(400, 'There is no such rating.');
    // Must run before rows, so that the counts include the new rating. A second rating changes
    // nothing, and only Response tells so.
    const Response = rate(call.domain, call.user, type, id, value);
    return rows(call, type, id).map((row) => ({ Response, ...row }));
  },
  'POST v1/User/Rating?DomainID=&ModuleID=&Rating=&ModuleType=': accept(everybody, (call) => {
    const [type, id] = [call.text('ModuleType'), call.number('ModuleID')];
    const value = call.number('Rating');
    // A rating of 0, or a call by a visitor, stores nothing and just reads the present counts.
    if (value && !call.visitor) rate(call.domain, call.user, type, id, value);
    return rows(call, type, id);
  }),
};
