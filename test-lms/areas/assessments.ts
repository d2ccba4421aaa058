// Assessments: lists, questions, and attempts from the first save to the result.
import { refuse, type Call, type Calls } from '../call.ts';
import { encipher } from '../ciphers.ts';
import { dayText } from '../dates.ts';
import { siteOf } from '../domain.ts';
import { settings } from '../settings.ts';
import {
  type Assessment,
  assessmentsOf,
  attemptsUnder,
  availabilityOf,
  enrolledAssessmentsOf,
  findAssessment,
  lastAction,
  ownAttempts,
  type Question,
  standingIn,
} from './assessment-records.ts';
import { pathsThrough } from './path-records.ts';
import { topicRows } from './courses.ts';

/**
 * Defaults that configOf lays under an assessment's own config, so a record names just the
 * settings in which it differs. The markers in double braces stay as they are here; this code
 * fills in none of them. The lists are shared by all assessments that don't bring their own, so
 * nobody may change them in place.
 */
const usualConfig = {
  allowBack: true,
  allowReview: true,
  autoMove: false,
  duration: 10,
  pageSize: 1,
  showPager: true,
  shuffleQuestions: false,
  shuffleOptions: false,
  showClock: true,
  passingScore: 60,
  scoreDisplayType: 'Highest Score',
  attemptHistory: [],
  isShowReport: true,
  displayShowReport: true,
  LinearMode: false,
  skipQuestions: true,
  IsResume: true,
  displayResultType: '',
  resultDateAndTime: '',
  TimeBaseAssessment: 'no',
  assessmentQuestiontime: 30,
  categoryGrouping: false,
  showCategory: false,
  showCategoryCutOff: false,
  showComplexity: false,
  categories: [],
  instruction:
    '<p>Please read this first.</p><ul>' +
    '<li>The Assessment has {{assess_totalquestions}} questions.</li>' +
    '<li>The total duration of the Assessment is {{assess_duration}} minutes.</li>' +
    '<li>You need {{assess_passing_percentage}} % to pass.</li>' +
    '<li>You will be awarded with certificate on passing the Assessment.</li></ul>',
  assessmentPassFeedBack: '<p>Well done!</p>',
  assessmentFailFeedBack: '<p>Have another look at the course.</p>',
};

/**
 * Merges into a new object, which leaves the defaults untouched. The merge is shallow: a record
 * that gives categories replaces the whole list and adds nothing to the usual one.
 */
const configOf = ({ config }: Assessment) => {
  const all: Record<string, unknown> = { ...usualConfig, ...config };
  // These three texts are HTML and go out percent-encoded, "<p>" as "%3Cp%3E". Each call starts
  // again from the raw texts, so nothing is encoded twice.
  for (const name of ['instruction', 'assessmentPassFeedBack', 'assessmentFailFeedBack']) {
    all[name] = encodeURIComponent(String(all[name]));
  }
  // The cast takes the record's config at its word: a passingScore given as text would keep that
  // type.
  return all as typeof usualConfig;
};

/**
 * An assessment without the field counts as assigned; just an explicit false makes it depend on an
 * enrolment from the catalogue. Ids are compared strictly, so both sides must be numbers.
 */
const isEnrolled = ({ domain, user }: Call, { assigned, id }: Assessment) =>
  assigned !== false ||
  enrolledAssessmentsOf(domain).some((one) => one.user === user.UserCode && one.assessment === id);

/** One row for each topic. Nobody's in particular in the catalogue, but for the enrolment. */
function rowsOf(call: Call, assessment: Assessment, isOwn: boolean) {
  const { id, topicId, name, type = 'Blended' } = assessment;
  // The catalogue asks for id 0 in place of this assessment, which keeps the signer's own score
  // and attempts out of its rows.
  const standing = standingIn(call, isOwn ? id : 0);
  // Without a picture the field stays empty; otherwise the host is put in front of the path, with
  // no scheme.
  const picture = String(assessment['thumbnailURL'] ?? '');
  const row = {
    id,
    name,
    type,
    status: standing.status,
    availability: isOwn ? availabilityOf(call, assessment) : 'Launch',
    startDate: assessment.startDate ?? '2026-01-15',
    Date: dayText(standing.date),
    percentage: standing.percentage,
    downloadURL: '',
    thumbnailURL: picture && call.headers.host + picture,
    expiry_Comment: commentOf(call, id) ?? '-',
    LearningPathIDs: pathsThrough(call, 'ASSESSMENT', id),
    IsEnrolled: isEnrolled(call, assessment) ? 'YES' : 'NO',
    assessementAttempts: standing.count,
    score: standing.score,
    totalDuration: standing.totalDuration,
    dueDateTime: dayText(assessment.expires ?? ''),
  };
  // topicId may be one id or a list. 5 gives one row; [5, 8] gives two that differ in Topic_ID
  // alone, and an empty list gives none.
  return [topicId].flat().map((topic) => ({ ...row, Topic_ID: topic }));
}

/**
 * Makes the store on first use and keeps it in the organisation's data, so what is written through
 * the result is found by later calls.
 */
const comments = (domain: Call['domain']) =>
  (domain.data['expiryComments'] ??= {}) as Record<string, string>;
/**
 * The key is the user code, a space and the id, as in "ann 12". The ExpiryComment route writes
 * under the same form, so change both together.
 */
const commentOf = ({ domain, user }: Call, id: number) =>
  comments(domain)[`${user.UserCode} ${id}`];

/** Topics and rows, as lists and catalogue show them. */
export function assessmentList(call: Call, isOwn: boolean) {
  // The catalogue shows all assessments, the learner's own list those they are enrolled in.
  const listed = assessmentsOf(call.domain).filter((one) => !isOwn || isEnrolled(call, one));
  // Topics are gathered from all assessments, whether listed for this learner or not. flatMap
  // takes in single ids and lists alike.
  const topics = new Set(assessmentsOf(call.domain).flatMap(({ topicId }) => topicId));
  return {
    topics: topicRows(call.domain, (topic) => topics.has(topic)),
    assessmentList: listed.flatMap((one) => rowsOf(call, one, isOwn)),
  };
}

/** Ids are made of the assessment's own, so that a data file need not number anything. */
function questionRecord({ domain, headers }: Call, assessment: Assessment, place: number) {
  const question = assessment.questions[place]!;
  // For assessment 12 the first question is 12001, and its third option 120012. Ids stay apart as
  // long as an assessment has at most 1000 questions and a question at most ten options.
  const id = assessment.id * 1000 + place + 1;
  // Pictures get the full site address and attachments a "~" with the host. A missing path stays
  // empty in both, so no address is made that points at nothing.
  const media = (path: unknown) => (path ? siteOf(domain, headers.host) + String(path) : '');
  const attachment = (path: unknown) => (path ? `~${headers.host}${String(path)}` : '');
  const usual = { attachment: '', IsAllowDownload: false };
  // The order of the spreads decides who wins: defaults first, then the record's own fields, then
  // what is worked out here. An id or picture path in the data is therefore replaced, while a
  // score in the data beats the usual 1.
  return {
    columnType: '',
    questionAttachName: '',
    Question_time: 0,
    Question_minLength: 0,
    Question_maxLength: 0,
    categoryId: 0,
    complexityId: 0,
    shuffleOptions: true,
    score: 1,
    ...usual,
    ...question,
    id,
    questionimage: media(question['questionimage']),
    attachment: attachment(question['attachment']),
    options: question.options.map((option, index) => ({
      optionAttachName: '',
      isLeft: false,
      otherValue: '',
      ...usual,
      ...option,
      ...answerOf(question, option),
      id: id * 10 + index,
      questionId: id,
      imgUrl: media(option['imgUrl']),
      attachment: attachment(option['attachment']),
    })),
  };
}

/** On a matching question only the targets say that they want an answer. */
const answerOf = (question: Question, option: Question['options'][number]) =>
  question.questionTypeId === 4
    ? option.isLeft && { isAnswer: true }
    : { isAnswer: !!option.isAnswer };

/**
 * Three routes share this handler, so a change in the answer's shape reaches both versions of the
 * interface and the learning path view.
 */
function questionList(call: Call) {
  const assessment = findAssessment(call.domain, call.text('AssestmentID'));
  if (!assessment) return refuse(404, 'There is no such assessment.');
  const quiz = {
    id: assessment.id,
    name: assessment.name,
    description: assessment['description'] ?? '',
    IsCertificate: !!assessment.IsCertificate,
    config: configOf(assessment),
    questions: assessment.questions.map((_, place) => questionRecord(call, assessment, place)),
  };
  // The client gets either the object itself or what encipher makes of its JSON text, depending on
  // the record's isPlain.
  return assessment.isPlain ? quiz : encipher(settings.assessmentKey, JSON.stringify(quiz));
}

/** The signer's attempts at the assessment that a call names, under its assignment. */
function attemptsAt(call: Call) {
  // Queries and bodies spell the name differently. A first name that is missing has to come out as
  // something falsy for the second to be tried.
  const id = call.number('AssestmentID') || call.number('assessmentId');
  const assessment = findAssessment(call.domain, id);
  if (!assessment) return refuse(404, 'There is no such assessment.');
  const assignment = call.number('assignmentId');
  return { assessment, attempts: attemptsUnder(call.domain, call.user, id, assignment) };
}

/** What comes next takes the place of the saved attempt. */
function forgetSaved(call: Call) {
  const found = attemptsAt(call);
  // Clears the signer's saved work at this assessment under all assignments, not just the one
  // named. That is what lets a learner have one saved attempt at a time.
  for (const one of ownAttempts(call.domain, call.user, found.assessment.id)) one.activity = '';
  return found;
}

function begin(call: Call) {
  const { assessment, attempts } = attemptsAt(call);
  // Whether another attempt may start has to be asked before the count goes up, or the attempt now
  // beginning would count against itself.
  const { ObjectAvailibility } = lastAction(call, assessment);
  if (ObjectAvailibility !== 'Launch') return { message: ObjectAvailibility };
  // The count rises at the start, so an attempt that is abandoned still counts.
  attempts.count++;
  // Without this, a new attempt that ends with the very same body as the last would be taken by
  // end for a repeat and not scored.
  attempts.lastBody = '';
  return { message: 'Success' };
}

const save = (call: Call) => {
  // The old work must go first; clearing after the next line would wipe what was just saved. An
  // empty activityjson leaves nothing saved.
  const { attempts } = forgetSaved(call);
  attempts.activity = call.text('activityjson');
  return 'Success';
};

/** A learner has one saved attempt at an assessment, whatever has led there. */
const saved = (call: Call) => {
  // Called for its check that the assessment exists; the attempt under the named assignment is not
  // needed here.
  const { assessment } = attemptsAt(call);
  const all = ownAttempts(call.domain, call.user, assessment.id);
  const { activity } = all.find((one) => one.activity) ?? {};
  return activity ? { activityjson: activity } : {};
};

/** "7|3#5,": category 7 has 3 marks of 5. */
const reachesCutOffs = (assessment: Assessment, scores: string) =>
  scores
    .split(',')
    .filter(Boolean)
    .every((text) => {
      // "7|3#5" gives id 7 and 60 %, which meets a cut-off of 60 but not of 61. Text of another
      // form gives NaN, and NaN reaches no cut-off, so it fails. No scores at all pass, as does a
      // category without a cut-off.
      const [, id, marks, outOf] = /^(.+)\|(.+)#(.+)$/.exec(text) ?? [];
      const categories: { id: number; cutOff?: number }[] = configOf(assessment).categories;
      const category = categories.find((one) => String(one.id) === id);
      return Math.round((100 * Number(marks)) / Number(outOf)) >= (category?.cutOff ?? 0);
    });

function end(call: Call) {
  // Saved work is dropped before anything is decided, so it goes even when the attempt was not
  // completed or the body is a repeat.
  const { assessment, attempts } = forgetSaved(call);
  const body = JSON.stringify(call.body);
  // A client may send the same result twice. The repeat gets the same answer but changes no date,
  // score or status.
  if (body === attempts.lastBody) return 'Success';
  attempts.lastBody = body;
  attempts.totalDuration = call.text('totalDuration');
  attempts.date = call.now.toISOString();
  // Duration and date are kept for whatever status comes in; the result below needs a completed
  // attempt.
  if (call.text('status') !== 'Completed') return 'Success';
  const { displayResultType, resultDateAndTime } = configOf(assessment);
  // '9999' sorts after the ISO text of any present date, so such a result stays unreleased.
  // 'Delayed' takes its date from the config, and other types leave undefined, which also clears
  // an earlier value.
  attempts.releasedOn = { NORESULT: '9999', Delayed: resultDateAndTime }[displayResultType];
  const outOf = call.number('outOfMark');
  // 18 of 25 gives 72. With no marks to reach it is 0, and the check on outOf below keeps that
  // from passing even where the passing score is 0. Rounding comes first, so 119 of 200 is 59.5,
  // counts as 60 and passes at 60.
  const percentage = outOf > 0 ? Math.round((100 * call.number('score')) / outOf) : 0;
  const hasPassed =
    outOf > 0 &&
    percentage >= configOf(assessment).passingScore &&
    reachesCutOffs(assessment, call.text('categoryCutOff'));
  attempts.score = call.number('score');
  // The best percentage stays, while score is that of the latest completed attempt.
  attempts.percentage = Math.max(attempts.percentage, percentage);
  // A pass is kept: a later failed attempt does not take it back.
  if (attempts.status !== 'Passed') attempts.status = hasPassed ? 'Passed' : 'Failed';
  return 'Success';
}

const activity = '{domainId, assessmentId, activityjson, assignmentId}';
const attempt = `answers: [{questionId, answered, selectedOptionID, option}], assessmentId, status, score,
  domainID, totalDuration, outOfMark, assessmenttype, categoryCutOff, submitStatus`;

export const assessments: Calls = {
  'GET v1/assessment/assessmentlistwithtopic?domainID=': (call) => assessmentList(call, true),
  'GET v1/assessment/:id(\\d+)/?domainID=&AssignmentID=': (call) => {
    // An unknown id gives an empty list here, unlike the question routes, which refuse with 404.
    const assessment = findAssessment(call.domain, call.params['id']);
    return assessment ? rowsOf(call, assessment, true) : [];
  },
  'GET v2/assessment/AssessmentInfo?DomainID=&AssessmentID=': (call) => {
    const assessment = findAssessment(call.domain, call.text('AssessmentID'));
    if (!assessment) return [];
    const { duration, passingScore } = configOf(assessment);
    const { name, type = 'Blended', questions } = assessment;
    const description = assessment['description'] ?? '';
    return [{ name, type, description, questionCount: questions.length, duration, passingScore }];
  },
  'POST v1/assessment/ExpiryComment {domainId, assessmentId, expiryComment}': ({
    domain,
    user,
    text,
  }) => {
    // A second comment by the same person on the same assessment replaces the first.
    comments(domain)[`${user.UserCode} ${text('assessmentId')}`] = text('expiryComment');
    return { message: 'Success' };
  },
  'GET v1/assessment/AssessmentQuestionOption?domainId=&AssestmentID=': questionList,
  'GET v2/Assessment/QuestionOption?domainId=&AssestmentID=&AssignmentID=': questionList,
  'GET v1/assessment/learningpath/details?domainId=&AssestmentID=': questionList,
  'POST v1/assessment/Attempts?domainId=&AssestmentID= {}': begin,
  'GET v2/Assessment/Attempts?domainId=&AssestmentID=&AssignmentID=&totalquestionthrown=': begin,
  [`POST v1/assessment/UserActivity ${activity}`]: save,
  [`POST v2/Assessment/UserActivity ${activity}`]: save,
  'GET v1/assessment/UserActivity?domainId=&assestmentID=': saved,
  'GET v2/Assessment/UserActivity?domainId=&assestmentID=&assignmentID=': saved,
  // The single answers are acknowledged and not kept; the result rests on what the Status routes
  // receive.
  [`POST v1/assessment/UserAttemptTrack {${attempt}} in this order`]: () => 'Success',
  [`POST v2/Assessment/UserAttemptTrack {${attempt}, assignmentId} in this order`]: () => 'Success',
  [`POST v1/assessment/Status {${attempt}} in this order`]: end,
  [`POST v2/Assessment/Status {${attempt}, assignmentId} in this order`]: end,
};
