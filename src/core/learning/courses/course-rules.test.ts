/*
 * Pins down the rules that turn a course record into what the learner sees: status, type, start,
 * completion, the course to carry on with and the minutes spent. The tables mostly try one rule
 * against another, so a row often shows which of two wins.
 */
import type { CourseRecord } from './course-record';
import {
  courseToCarryOn,
  getCourseType,
  isAllDone,
  isFutureDate,
  minutesOf,
  standingOfCourse,
} from './course-rules';

/**
 * Fields that a case leaves out are undefined at run time, whatever the type says.
 */
const course = (more: Partial<CourseRecord>) => more as CourseRecord;

// The order of the checks shows here: a finished course stays finished though expired, and expiry
// wins over a course in progress. A Score of '-' is no number above 0, so the plain text remains.
// The start date is held against the real clock, hence the year 2999.
it.each<[Partial<CourseRecord>, string, string]>([
  [
    { courseStatus: 'completed', Score: 80, IsCourseExpired: 'yes' },
    'COMPLETED_WITH_SCORE',
    'good',
  ],
  [{ courseStatus: 'passed', Score: '-' }, 'PASSED', 'good'],
  [{ courseStatus: 'InProgress', IsCourseExpired: 'YES' }, 'EXPIRED', 'bad'],
  [{ courseStatus: 'In Progress', courseStartDate: null }, 'INPROGRESS', 'now'],
  [{ courseStartDate: '01/02/2999' }, 'STARTS_ON', 'wait'],
  [{ courseStatus: 'Sent back' }, 'Sent back', ''],
  [{}, 'NOTSTARTED', ''],
])('a course with %o reads "%s"', (more, text, look) =>
  expect(standingOfCourse(course(more))).toMatchObject({ text, look }),
);

it.each([
  ['SCORM Course', 'Interactive Course'],
  ['scormcourse', 'Interactive Course'],
  ['Video Course', 'VIDEOCOURSE'],
])('the type %s is called %s', (type, text) => expect(getCourseType(type)).toBe(text));

// The start counts from midnight, which lies before 9 o'clock. 01/02 is 1 February, as the day
// comes first; read as 2 January it would be past. A text that is no date falls back to `now`,
// which is not later than itself.
it('a course that starts today has started', () => {
  const now = new Date(2027, 0, 31, 9);
  expect(isFutureDate({ courseStartDate: '31/01/2027' }, now)).toBe(false);
  expect(isFutureDate({ courseStartDate: '01/02/2027' }, now)).toBe(true);
  expect(isFutureDate({ courseStartDate: 'soon' }, now)).toBe(false);
});

it.each<[string, Partial<CourseRecord>, boolean]>([
  ['with the course alone', {}, true],
  ['not before the first test', { PreAssessmentName: 'A', PreAssessmentstatus: '' }, false],
  ['with the first test', { PreAssessmentName: 'A', PreAssessmentstatus: 'Passed' }, true],
  ['not after a failed last test', { PostAssessmentName: 'B', PostAssessmentStatus: 'x' }, false],
])('all is done %s', (_, more, expected) =>
  expect(isAllDone(course({ courseStatus: 'passed', ...more }))).toBe(expected),
);

it('the learner carries on with the open course that they were last at', () => {
  const begun = (name: string, lastAccessedDate: string, more: Partial<CourseRecord> = {}) =>
    course({ name, lastAccessedDate, courseStatus: 'In Progress', ...more });
  // 12:20 AM is twenty past midnight; taken as 12:20 it would beat noon. The last two rows have
  // later times but are expired or done, so they are passed over.
  const courses = [
    begun('morning', '31/01/2027 09:05 AM'),
    begun('noon', '31/01/2027 12:10 PM'),
    begun('after midnight', '31/01/2027 12:20 AM'),
    begun('ended', '31/01/2027 08:00 PM', { IsCourseExpired: 'yes' }),
    begun('done', '01/02/2027 08:00 PM', { courseStatus: 'Completed' }),
  ];
  expect(courseToCarryOn(courses)?.name).toBe('noon');
  expect(courseToCarryOn(courses.slice(3))).toBeNull();
});

// 6 minutes and 12 seconds make 6.2, rounded up to 7. An empty time splits into one empty text,
// which counts as 0.
it.each([
  ['00:06:12', 7],
  ['01:00:00', 60],
  ['', 0],
  [null, 0],
])('%s is %s minutes', (time, minutes) => expect(minutesOf(time)).toBe(minutes));
