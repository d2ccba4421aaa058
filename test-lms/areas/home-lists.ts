// The lists of the learning home: what was given, what expires, what was opened last, banners and ranks.
import { accept, answer, everybody, type Call, type Calls, type Pages } from '../call.ts';
import { domainData, usersOf, type Domain, type User } from '../domain.ts';
import { pdfPage } from '../pdf.ts';
import { attemptsOf, ownAttempts } from './assessment-records.ts';
import { runsOf } from './courses.ts';
import { departmentOf, ownCourses, ownTests } from './home.ts';
import { listRow, ownPaths } from './path-records.ts';

/**
 * Fields left out here are sent as empty texts, so the client gets the same four fields for each
 * banner. Language decides who sees a banner and isn't sent.
 */
interface Banner {
  /** The language's id; every language when left out. */
  language?: number;
  /**
   * Put straight behind the host name in the answer, so it has to begin with a slash.
   */
  picture: string;
  bannerText?: string;
  Banner_DocumentPath?: string;
  moduleURL?: string;
}

const bannersOf = domainData<Banner[]>('banners', () => []);

/** "31/01/2027" as a text that sorts. */
const sortable = (day: string) => day.split('/').reverse().join('-');
/**
 * The arguments are compared in reverse, which puts the newest first. It compares texts, so the
 * dates must be written with the year first, as ISO dates are.
 */
const latest = (one: string, other: string) => other.localeCompare(one);

/**
 * Keeps the rows that have a day which isn't over yet, soonest first. dayOf must give
 * day/month/year: on 2027-01-31, "31/01/2027" becomes "2027-01-31" and stays, while "30/01/2027"
 * drops out. Rows with an empty day never expire and are left out.
 */
function expiring<T>(call: Call, rows: T[], dayOf: (row: T) => string) {
  // This is the day in UTC, so around midnight it can differ from the learner's own date.
  const today = call.now.toISOString().slice(0, 10);
  return rows
    .filter((row) => dayOf(row) && sortable(dayOf(row)) >= today)
    .sort((one, other) => sortable(dayOf(one)).localeCompare(sortable(dayOf(other))));
}

/**
 * A course without a run, or with a run that has no access time, gets an empty text and is
 * filtered out before sorting.
 */
function openedCourses(call: Call) {
  const timeOf = (id: number) =>
    runsOf(call.domain).find((run) => run.user === call.user.UserCode && run.course === id)
      ?.lastAccessed ?? '';
  return ownCourses(call)
    .filter(({ id }) => timeOf(id))
    .sort((one, other) => latest(timeOf(one.id), timeOf(other.id)));
}

/**
 * The last attempt in the list is taken as the latest, so this relies on ownAttempts giving them
 * oldest first.
 */
function openedTests(call: Call) {
  const dateOf = (id: number) => ownAttempts(call.domain, call.user, id).at(-1)?.date ?? '';
  return ownTests(call)
    .filter(({ id }) => dateOf(id))
    .sort((one, other) => latest(dateOf(one.id), dateOf(other.id)));
}

/**
 * The routes spell the parameter in two ways, so the second spelling is tried when the first gives
 * nothing. A count of 0 gives an empty list here, unlike in ranked().
 */
const page = <T>(call: Call, rows: T[]) =>
  rows.slice(0, call.number('Count') || call.number('count'));

function recentPaths(call: Call) {
  return ownPaths(call)
    .slice(0, call.number('Count') + 1)
    .map((path) => {
      const row = listRow(call, path);
      return {
        REF_LP_ID: path.REF_LP_ID,
        assignmentId: row.assignmentId,
        LearningPath_Name: path.LearningPath_Name,
        percentage: row.percentage,
      };
    });
}

/** What somebody has finished is worth points. */
function pointsOf(domain: Domain, { UserCode }: User) {
  const isOwn = ({ user }: { user: string }) => user === UserCode;
  const courses = runsOf(domain).filter((run) => isOwn(run) && run.courseStatus === 'Completed');
  const tests = attemptsOf(domain).filter((one) => isOwn(one) && one.status === 'Passed');
  // Counted by run and by passed attempt, so passing one test twice earns 50 points twice. Two
  // completed courses and three passed attempts make 350.
  return courses.length * 100 + tests.length * 50;
}

/**
 * Sorts by points first and numbers the rows afterwards. People with equal points still get
 * different ranks, in the order in which they were passed in, because the sort is stable.
 */
function ranked(call: Call, users: User[]) {
  const rows = users
    .map((user) => ({
      full_name: `${user.FirstName} ${user.LastName}`,
      Total_Point: pointsOf(call.domain, user),
    }))
    .sort((one, other) => other.Total_Point - one.Total_Point)
    .map((row, at) => ({ RankNo: at + 1, ...row }));
  // Count is optional in the leaderboard routes. Turning 0 into undefined makes slice return the
  // whole list instead of an empty one.
  return rows.slice(0, call.number('Count') || undefined);
}

/**
 * Ranks start again at 1 in each department, and Count limits each department by itself: with
 * Count 3, two departments give up to six rows. People without a department have an empty name and
 * are left out.
 */
function departments(call: Call) {
  const users = usersOf(call.domain);
  return [...new Set(users.map(departmentOf))].filter(Boolean).flatMap((name) =>
    ranked(
      call,
      users.filter((user) => departmentOf(user) === name),
    ).map((row) => ({ ...row, Master_Name: name })),
  );
}

const count = '?DomainID=&startIndex=&Count=';
const lowerCount = '?domainId=&startIndex=&count=';

export const homeLists: Calls = {
  [`GET v1/courses/RecentAssigned${count}&CoursesType=`]: (call) => {
    // Sorting in place is harmless because ownCourses builds a new array for each call. If it ever
    // returned a stored list, this would reorder the domain's data.
    const rows = ownCourses(call).sort((one, other) =>
      latest(String(one.courseCreateDate), String(other.courseCreateDate)),
    );
    return [{ RecentAssigned: page(call, rows) }];
  },
  [`GET v1/courses/upcomingexpiry${count}`]: (call) =>
    page(
      call,
      expiring(call, ownCourses(call), ({ CourseExpiredOn }) => CourseExpiredOn),
    ),
  [`GET v1/courses/RecentAccessed${count}`]: (call) => page(call, openedCourses(call)),
  [`GET v1/assessment/assigned/recent${lowerCount}`]: (call) =>
    page(
      call,
      ownTests(call).sort((one, other) => latest(one.startDate, other.startDate)),
    ),
  [`GET v1/assessment/upcomingexpiry${lowerCount}`]: (call) =>
    page(
      call,
      expiring(call, ownTests(call), ({ dueDateTime }) => dueDateTime),
    ),
  'GET v1/assessment/accessed/recent?domainId=&startIndex=&Count=': (call) =>
    page(call, openedTests(call)),
  [`GET v1/LearningPath/QuickRedirection${count}&Type=`]: recentPaths,
  'GET v1/leaderboard/OverallRanker?DomainID=&board_Name=&Count?=': (call) =>
    ranked(call, usersOf(call.domain)),
  'GET v1/leaderboard/MasterWiseRankers?DomainID=&MasterName=&Count?=': departments,
  'GET v1/banner?DomainID=&language_id=': accept(everybody, ({ domain, headers, number }) =>
    bannersOf(domain)
      .filter(({ language }) => !language || language === number('language_id'))
      .map(({ picture, bannerText = '', Banner_DocumentPath = '', moduleURL = '' }) => ({
        bannerFilePath: `${headers.host}${picture}`,
        bannerText,
        Banner_DocumentPath,
        moduleURL,
      })),
  ),
};

/** Documents of banners. */
export const documentPages: Pages = {
  '/docAttached/:name': ({ params }) =>
    answer(200, pdfPage([{ text: params['name'] ?? '', size: 30, y: 400 }]), 'application/pdf'),
};
