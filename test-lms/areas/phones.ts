// What phones fetch for the time without a network, and what they send when they are back.
import { encipher } from '../ciphers.ts';
import type { Call, Calls } from '../call.ts';
import { seconds, sumOfTimes, timeText } from '../dates.ts';
import { domainData, usersOf } from '../domain.ts';
import { settings } from '../settings.ts';
import {
  coursesOf,
  findRun,
  isInteractive,
  listOf,
  ownCourses,
  runOf,
  topicRows,
  type Course,
} from './courses.ts';
import { assignmentOf, reachedPaths } from './path-records.ts';
import { takeElement, takeStatus } from './runs.ts';

/**
 * Fields beyond these two are passed on to the phone as they stand, because library spreads the
 * whole document into its answer.
 */
interface LibraryDocument {
  id: number;
  Topic_ID: number;
  [field: string]: unknown;
}

const documentsOf = domainData<LibraryDocument[]>('documents', () => []);
const earnedPointsOf = domainData<unknown[]>('earnedPoints', () => []);

/** "03-07-2024", month first, as a sortable day. */
const dayOf = (text: string) => text.replace(/^(\d\d)-(\d\d)-(\d{4})$/, '$3-$1-$2');

/**
 * Picks those of the signer's courses that have at least one date on or after the last
 * synchronisation. Days and moments are compared as text, which works because year, month and day
 * stand in that order. An empty LastSyncDate lets everything through, as any text is at least as
 * great as an empty one.
 */
function latest(call: Call) {
  const { domain, user } = call;
  // "12-31-2026" becomes "2026-12-31". Text of another shape stays as it is and is compared like
  // that.
  const since = dayOf(call.text('LastSyncDate'));
  const own = ownCourses(call);
  const news = own.filter((course) => {
    const run = findRun(domain, user, course.id);
    const dates = [
      course.changed,
      course['courseUpdatedDate'],
      course.courseCreateDate,
      course.assignedOn,
      run?.enrolledOn,
      run?.lastAccessed,
    ];
    // A missing date counts as empty text and so lies before any day. A moment on the day itself,
    // such as "2027-01-01T08:00", is longer than "2027-01-01" and therefore greater, so changes
    // made on the day of the last synchronisation are sent again.
    return dates.some((date) => String(date ?? '') >= since);
  });
  // The ids cover all of the signer's courses, not just the news, so a course that is absent from
  // them no longer belongs to the learner.
  return { ...listOf(call, news, user), activeIds: own.map(({ id }) => ({ courseID: id })) };
}

/** "2027-03-07T09:05..." as phones write it, 03/07/2027 09:05. */
const stampOf = (moment: string) =>
  moment.replace(/^(\d{4})-(\d\d)-(\d\d)T(\d\d:\d\d).*$/s, '$2/$3/$1 $4');

/**
 * Makes one row of the table. Rows of the same course share one run and differ only in
 * AssignmentID.
 */
function tracking({ domain, user }: Call, course: Course, AssignmentID: number) {
  // A course without a run yields undefined here, and the row then falls back to 0 for the ids and
  // to empty texts.
  const run = findRun(domain, user, course.id) && runOf(domain, user, course.id);
  // A run that is "not attempted" is reported with an empty status, just like a course that has no
  // run.
  const status = run?.lesson_status ?? '';
  return {
    courseID: course.id,
    userID: user.id,
    AssignmentID,
    cmiID: run?.communicationid ?? 0,
    communicationID: run?.communicationid ?? 0,
    scormItemID: course.id,
    courseName: course.name,
    LessonStatus: status === 'not attempted' ? '' : status,
    LessonLocation: run?.lesson_location ?? '',
    SuspendData: run?.suspend_data ?? '',
    SessionTime: '',
    TotalTime: sumOfTimes(Object.values(run?.times ?? {})),
    RawScore: run?.raw ?? '',
    ExitType: '',
    Entry: '',
    MinScore: '',
    MaxScore: '',
    LessonMode: '',
    LastAccessed_Date: stampOf(run?.lastAccessed ?? ''),
    IsSyn: '1',
  };
}

/** Where the signer stands in all that a phone can play, for each of the ways that lead there. */
function trackingTable(call: Call) {
  // Only ELEARNING steps count, as their ModuleID is taken for the id of a course. Each carries
  // the assignment of its path.
  const steps = reachedPaths(call).flatMap((path) =>
    path.steps
      .filter(({ Step }) => Step === 'ELEARNING')
      .map(({ ModuleID }) => ({ id: ModuleID, assignment: assignmentOf(call, path.REF_LP_ID) })),
  );
  // Assignment 0 marks the direct way to a course. Nothing removes duplicates: a course that is
  // the learner's own and also a step of path 7 gets two rows, [5, 0] and [5, 1007] in the tests.
  const own = ownCourses(call).map(({ id }) => ({ id, assignment: 0 }));
  // The empty list drops a step whose course does not exist, and also courses that are not
  // interactive, such as videos.
  return [...own, ...steps].flatMap(({ id, assignment }) => {
    const course = coursesOf(call.domain).find((one) => one.id === id);
    return course && isInteractive(course) ? [tracking(call, course, assignment)] : [];
  });
}

/** "03/07/2027 09:05", month first and in UTC, as the moment that it names; undefined for any other text. */
function momentOf(stamp: unknown): Date | undefined {
  // The pattern is tied to the start only, so seconds or other text after the minutes are ignored.
  // "03/07/2027 09:05" gives 2027-03-07T09:05Z. Without a match all five names are undefined, and
  // year stands for them all below.
  const [, month, day, year, time] =
    /^(\d\d)\/(\d\d)\/(\d{4}) (\d\d:\d\d)/.exec(String(stamp)) ?? [];
  return year ? new Date(`${year}-${month}-${day}T${time}Z`) : undefined;
}

type Element = Record<string, unknown> & { CourseDetails: Record<string, unknown>[] };

/**
 * Works in two passes: it first looks up the learner and course of each element, then writes.
 * Merging the passes would leave half of a refused call stored. The answer is the signer's own
 * table, read after the writing, even when the results belong to others.
 */
function takeResults(call: Call) {
  const { domain } = call;
  const { Communication } = call.body as { Communication: Element[] };
  const found = Communication.map((element) => ({
    element,
    user: usersOf(domain).find(({ id }) => id === Number(element['UserID'])),
    course: coursesOf(domain).find(({ id }) => id === Number(element['CourseID'])),
  }));
  // Nothing of a refused call is kept, and its answer looks like any other's.
  if (found.some(({ user, course }) => !user || !course)) return 'Unknown learner or course.';
  for (const { element, user, course } of found) {
    // The check above has already ruled this out; the line narrows the types for what follows.
    if (!user || !course) continue;
    const run = runOf(domain, user, course.id);
    // It may have been done days ago.
    const now = momentOf(element.CourseDetails[0]?.['CourseCompletion_Date']) ?? call.now;
    // The name "phone" is also the key under which the time is added up below.
    const take = (name: string, value: unknown) => takeElement(run, 'phone', name, value, now);
    const { LessonStatus, RawScore, SuspendData, LessonLocation, TotalTime } = element;
    // An empty status leaves the stored one alone. The same goes for an empty score, but a score
    // of 0 is a real result and needs its own test, being falsy. Suspend data and location are
    // handed on even when empty.
    if (LessonStatus) take('cmi.core.lesson_status', LessonStatus);
    if (RawScore || RawScore === 0) take('cmi.core.score.raw', RawScore);
    take('cmi.suspend_data', SuspendData);
    take('cmi.core.lesson_location', LessonLocation);
    // The phone reports a total, not an increase, so only what exceeds the known sum is added.
    // With 00:05:00 known, a report of 00:08:00 adds 180 seconds, and the same report sent again
    // adds none. A smaller total never takes time away.
    const more = seconds(String(TotalTime)) - seconds(sumOfTimes(Object.values(run.times)));
    if (more > 0) run.times['phone'] = timeText(seconds(run.times['phone'] ?? '') + more);
    for (const details of element.CourseDetails) {
      takeStatus(run, String(details['Course_Status']), now);
      // The greater number wins, so a repeated or older report neither adds attempts nor lowers
      // them. Anything that is not a number counts as 0.
      const attempts = Number(details['AssessmentAttempts']) || 0;
      run.assessmentAttempts = Math.max(run.assessmentAttempts, attempts);
    }
    // This is the time of arrival and not of the learning. latest compares it with LastSyncDate,
    // so work done offline days ago still turns up as news on the learner's other devices.
    run.lastAccessed = call.now.toISOString();
  }
  return trackingTable(call);
}

/**
 * Goes into the key of the synchronisation route twice, for the details of a course and for the
 * history inside them.
 */
const historyFields =
  'AssignmentID?, CourseID, DomainID, UserID, Course_Status, Assessment_Status, AssessmentAttempts, ' +
  'RawScore, TotalTime, Suspend_Data, CourseCompletion_Date, LastAccessed_Date';

/**
 * Fills in defaults and then spreads the document over them, so a field that the document has
 * itself wins. Document 3 without ratings gets courseID 3 and rating_1 to rating_5 at 0.
 */
function library({ domain }: Call) {
  const documents = documentsOf(domain);
  const given = documents.map((document) => ({
    type: 'pdf',
    name: '',
    description: '',
    downloadurl: '',
    LastVersionDate: '2026-01-15',
    createdAt: '2026-01-15',
    RatingOption: [],
    AvgRating: Object.fromEntries([
      ['courseID', document.id],
      ...[1, 2, 3, 4, 5].map((value) => [`rating_${value}`, 0]),
    ]),
    ...document,
  }));
  // Tells topicRows whether at least one document belongs to a topic.
  const isFilled = (topic: number) => documents.some(({ Topic_ID }) => Topic_ID === topic);
  const lists = { topicList: topicRows(domain, isFilled), documentList: given };
  // The answer is a single enciphered text and not an object, so a phone has to decipher it with
  // the same key before it can parse the JSON.
  return encipher(settings.libraryKey, JSON.stringify(lists));
}

/**
 * Synced and TimeSpent only confirm and store nothing; the times of a run grow through
 * takeResults.
 */
export const phones: Calls = {
  'GET v1/courses/GetLatest?DomainID=&CourseID=&LastSyncDate=': latest,
  'POST v1/courses/Synced?DomainID=&CourseID=': () => 'Success',
  'GET v1/Scorm/OfflineInitialize?Domain_ID=': trackingTable,
  'GET v1/Document/v2/DocumentWithTopic?DomainID=&startIndex=&Count=&DocumentType=&TopicID=':
    library,

  [`POST v1/Synchronization/ScormCourse {Communication: [{AssignmentID?, CourseID, ScormItemID,
    DomainID, UserID, LessonStatus, CourseName, Entry, TotalTime: null, SessionTime, ExitType,
    SuspendData, LessonLocation, MinScore, MaxScore, RawScore, LessonMode, LastAccessed_Date,
    CourseDetails: [{${historyFields}, CourseHistory: [{${historyFields}, ScreenTime?}]}]}]}`]:
    takeResults,
  'POST v2/Elearning/TimeSpent {DomainID, AssignmentID, UserID, CourseID, SessionTime}': () =>
    'Success',
  'POST v1/Synchronization/Points {Ref_User_ID, Ref_Module_ID, Ref_Domain_ID, ModuleType, ModuleStatus, CREATED_DATETIME, Massage}':
    ({ domain, body }) => {
      earnedPointsOf(domain).push(body);
      return 'Success';
    },
};
