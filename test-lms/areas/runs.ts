// What a course reports while it runs, and how that is kept.
import { accept, type Call, type Calls } from '../call.ts';
import { domainData } from '../domain.ts';
import { bestScore, runOf, runsOf, type Run } from './courses.ts';

const scormLogOf = domainData<unknown[]>('scormLog', () => []);
/**
 * Keyed by user code and game id with a space between, so a learner has one record for each game.
 */
const gameRecordsOf = domainData<Record<string, unknown>>('gameRecords', () => ({}));
const pointsOf = domainData<unknown[]>('points', () => []);

/**
 * The whole text must match, in any case: 'Completed' and 'PASSED' count, 'incomplete' does not.
 */
const isDone = (status: string) => /^(completed|passed)$/i.test(status);

/** Takes a status into the course list's own; what is completed stays so. */
export function takeStatus(run: Run, status: string, now: Date) {
  // 'not attempted' is ignored because the next line would turn it into In Progress. Any other
  // status that is not done, even 'failed', does count as In Progress.
  if (isDone(run.courseStatus) || /^not attempted$/i.test(status)) return;
  run.courseStatus = isDone(status) ? 'Completed' : 'In Progress';
  // Runs that are done have returned above, so the time of the first completion stays.
  if (isDone(status)) run.completed = now.toISOString();
}

/** Stores one value that the content set; elements that the LMS does not keep change nothing. */
export function takeElement(run: Run, visit: string, element: string, given: unknown, now: Date) {
  const value = String(given ?? '');
  switch (element) {
    case 'cmi.core.lesson_status':
      // A status that is done gives way only to 'passed', so 'completed' can rise to 'passed' but
      // neither falls back to 'incomplete' or 'failed'.
      if (!isDone(run.lesson_status) || /^passed$/i.test(value)) {
        run.lesson_status = value.toLowerCase();
      }
      // Gets the value as it was sent, since the course list's status follows its own rule and not
      // the lesson_status kept above.
      takeStatus(run, value, now);
      break;
    case 'cmi.core.score.raw':
      // The best score is worked out before raw is replaced, and only for a completed course.
      // After 90, a later 0 leaves best at 90 and sets raw to 0.
      if (isDone(run.courseStatus))
        run.best = String(Math.max(Number(bestScore(run)), Number(value)));
      run.raw = value;
      break;
    case 'cmi.suspend_data':
      run.suspend_data = value;
      break;
    case 'cmi.core.lesson_location':
      run.lesson_location = value;
      break;
    case 'cmi.core.session_time':
      // A visit that reports its time again replaces its earlier value; other visits keep theirs.
      run.times[visit] = value;
      break;
  }
}

const touch = (run: Run, now: Date) => {
  run.lastAccessed = now.toISOString();
};

function initialise({ domain, user, number, now }: Call) {
  const run = runOf(domain, user, number('CourseID'));
  touch(run, now);
  // Run 7 with two entries in times gets visit 7003. The number rests on the count of entries, so
  // removing one could give the same number twice.
  const visit = run.communicationid * 1000 + Object.keys(run.times).length + 1;
  // The empty entry reserves the number at once, so the next launch counts on even if this visit
  // never reports a time.
  run.times[visit] = '';
  return [
    {
      communicationid: run.communicationid,
      userCourseDetailsID: visit,
      lesson_status: run.lesson_status,
      raw: run.raw,
      suspend_data: run.suspend_data,
      lesson_location: run.lesson_location,
      credit: 'credit',
      assessmentAttempts: run.assessmentAttempts,
      templateFileUrl: '',
    },
  ];
}

/** The signer's own run with this id; nobody writes into another learner's. */
const ownRun = ({ domain, user, number }: Call) =>
  runsOf(domain).find(
    (run) => run.communicationid === number('communicationid') && run.user === user.UserCode,
  );

function storeValues(call: Call) {
  const run = ownRun(call);
  // The run must belong to the signer, and the user code in the body must be the signer's too;
  // otherwise nothing is stored and the answer is false.
  if (!run || call.text('userCode') !== call.user.UserCode) return false;
  const { obj = {} } = call.body as { obj?: Record<string, unknown> };
  // Elements are taken in the order in which they were sent. A score that follows 'completed' in
  // the same call already counts for the best score.
  for (const [element, value] of Object.entries(obj)) {
    takeElement(run, call.text('userCourseDetailsID'), element, value, call.now);
  }
  // 0 or a missing number keeps the count that the run has.
  run.assessmentAttempts = call.number('assessmentAttempts') || run.assessmentAttempts;
  touch(run, call.now);
  return true;
}

export const runs: Calls = {
  'POST v1/Scorm/InitializeUser {studentId, domainID, courseId}': ({ domain, user, number }) => [
    { communicationid: runOf(domain, user, number('courseId')).communicationid },
  ],
  'POST v2/Elearning/ScormInitialize {AssignmentID, DomainID, UserID, CourseID} in this order':
    accept(['launch'], initialise),
  // The H5P page may not know the two ids yet.
  'POST v2/Elearning/ScormKeyValues {domainid, userCode, courseID, communicationid?, userCourseDetailsID?, score, assessmentAttempts, oldCourseStatus, obj, interactionid}':
    accept(['signed', 'launch'], storeValues),
  'POST v1/Scorm/Parameter {domainid, communicationid, parameter, value, interactionid}': (
    call,
  ) => {
    const run = ownRun(call);
    // This route names no visit, so a session time sent here goes under one fixed key and replaces
    // the one before.
    if (run) takeElement(run, 'left behind', call.text('parameter'), call.text('value'), call.now);
    return !!run;
  },
  'POST v1/Scorm/UserScormLog {domainid, userId, courseId, logData}': accept(
    ['launch'],
    ({ domain, body }) => {
      scormLogOf(domain).push(body);
      return 'Success';
    },
  ),

  'POST v1/courses/Status {DomainID, CourseID, Course_Status?, LastAccessedDate?, TotalAccessTime?, AssignmentID?, Status?, AccessedTime?, LessonLocation?}':
    ({ domain, user, text, number, now }) => {
      const run = runOf(domain, user, number('CourseID'));
      // Course_Status wins if both are sent.
      const status = text('Course_Status') || text('Status');
      takeStatus(run, status, now);
      // The time is the course's planned one: it counts once, and only when the course is done.
      if (isDone(status) && text('TotalAccessTime')) run.times['planned'] = text('TotalAccessTime');
      touch(run, now);
      return 'Success';
    },
  'POST v2/Elearning/Status {AssignmentID?, DomainID, CourseID, Status, AccessedTime, LessonLocation?}':
    accept(['signed', 'launch'], (call) => {
      const { domain, user, text, number, now } = call;
      const run = runOf(domain, user, number('CourseID'));
      // A phone tells later, and says when the learner was there.
      const isMoment = /^\d+\/\d+\/\d{4} /.test(text('AccessedTime'));
      // "3/5/2021 10:15:00" is taken as the moment of completion, while a duration such as
      // "0:12:30" does not fit the pattern and the present time is used.
      takeStatus(run, text('Status'), isMoment ? new Date(text('AccessedTime')) : now);
      run.times['media'] = text('AccessedTime');
      // Only a plain duration is kept as the place to resume; a date with a time does not match
      // and becomes 00:00:00.
      const time = /^\d+:\d\d:\d\d$/.exec(text('AccessedTime'))?.[0] ?? '00:00:00';
      run.resumePoint = { AccessedTime: time, LessonLocation: text('LessonLocation') };
      touch(run, now);
      return 'Success';
    }),

  'GET v2/Game/Status?DomainID=&GameID=': accept(['signed', 'bare'], ({ domain, user, text }) => {
    const record = gameRecordsOf(domain)[`${user.UserCode} ${text('GameID')}`];
    // The answer is a list in either case, empty when the learner has no record for this game.
    return record ? [record] : [];
  }),
  'POST v2/Game/Status {DomainID, GameID, GameStatus, GameScore, QuizData, TotalAccessTime, LastAccessedDate, ...}':
    accept(['signed', 'bare'], ({ domain, user, text, body }) => {
      // The new body replaces the former record as a whole; nothing is merged.
      gameRecordsOf(domain)[`${user.UserCode} ${text('GameID')}`] = body;
      return 'Success';
    }),
  'POST v2/Game/UserPoints {DomainID, UserID, GameID, Points}': accept(
    ['launch'],
    ({ domain, user, body }) => {
      pointsOf(domain).push({ user: user.UserCode, ...(body as object) });
      return 'Success';
    },
  ),
};
