// Topics, courses and the learner's standing in them, as the course pages read them.
import type { Call, Calls } from '../call.ts';
import { dayText, momentText, sumOfTimes } from '../dates.ts';
import { domainData, type Domain, type User } from '../domain.ts';
import { testsOfCourse } from './assessment-records.ts';
import { ownRating, ratings, type Counts } from './feedback-records.ts';
import { pathsThrough } from './path-records.ts';

export interface Topic {
  Topic_ID: number;
  ParentID: number;
  Topic_Name: string;
  Topic_Description?: string;
}

/** A course as a data file or a test gives it; what it leaves out gets a usual value. */
export interface Course {
  id: number;
  /** A course may lie in several topics. */
  topicId: number | number[];
  name: string;
  /** "SCORM Course", "Video Course" and so on. */
  type: string;
  /** Days as "yyyy-mm-dd". */
  courseStartDate?: string;
  courseCreateDate?: string;
  expires?: string;
  /** False: not in everybody's list; a learner enrols in it from the catalogue. */
  assigned?: boolean;
  /** The day on which it came into everybody's list, when that was later than its making. */
  assignedOn?: string;
  /** The day of an editor's last change; else it never changed. */
  changed?: string;
  courseStatus?: string;
  downloadURL?: string;
  /** Further fields of the server's record, as they go out. */
  [field: string]: unknown;
}

/** One learner's standing in one course. */
export interface Run {
  user: string;
  course: number;
  communicationid: number;
  enrolled: boolean;
  /** When the learner did that. */
  enrolledOn: string;
  courseStatus: string;
  /** What the content itself stored last. */
  lesson_status: string;
  raw: string;
  /** What lists and certificates say: of a completed course the best score, whatever came later. */
  best?: string;
  suspend_data: string;
  lesson_location: string;
  assessmentAttempts: number;
  /** Time spent, by the id of each visit. */
  times: Record<string, string>;
  lastAccessed: string;
  completed: string;
  /** Where a film or a document was left. */
  resumePoint?: { AccessedTime: string; LessonLocation: string };
}

const topicsOf = domainData<Topic[]>('topics', () => []);
export const coursesOf = domainData<Course[]>('courses', () => []);
export const runsOf = domainData<Run[]>('runs', () => []);

export const findRun = (domain: Domain, user: User | undefined, course: number) =>
  runsOf(domain).find((run) => run.user === user?.UserCode && run.course === course);

/** The learner's run of a course, begun when there is none yet. */
export function runOf(domain: Domain, user: User, course: number): Run {
  const known = findRun(domain, user, course);
  const listed = coursesOf(domain).find(({ id }) => id === course);
  const run: Run = {
    user: user.UserCode,
    course,
    communicationid: 7000 + runsOf(domain).length + 1,
    enrolled: false,
    enrolledOn: '',
    courseStatus: listed?.courseStatus ?? 'NOTSTARTED',
    lesson_status: 'not attempted',
    raw: '',
    suspend_data: '',
    lesson_location: '',
    assessmentAttempts: 0,
    times: {},
    lastAccessed: '',
    completed: '',
  };
  if (!known) runsOf(domain).push(run);
  // A data file may name only what matters to it.
  return known ? Object.assign(known, { ...run, ...known }) : run;
}

export const bestScore = ({ best, raw }: Pick<Run, 'best' | 'raw'>) => best ?? raw;

const standing = (run: Run) => ({
  courseStatus: run.courseStatus,
  Score: bestScore(run) || '-',
  assessmentAttempts: run.assessmentAttempts,
  lastAccessedDate: momentText(run.lastAccessed),
  CourseCompletionDate: dayText(run.completed),
  Total_AccessTime: sumOfTimes(Object.values(run.times)),
});

const usual = {
  description: '',
  shortDescription: '',
  longDescription: '',
  thumbnailURL: '',
  courseLevel: 'Beginner',
  courseStatus: 'NOTSTARTED',
  Score: '-',
  PreAssessmentName: '',
  PreAssessmentstatus: '',
  PostAssessmentName: '',
  PostAssessmentStatus: '',
  launchURL: '',
  courseStartFile: 'index.html',
  Course_Time: 15,
  Course_Width: '',
  Course_Height: '',
  CourseOrientations: '',
  CourseCompletionDate: '',
  Total_AccessTime: '00:00:00',
  lastAccessedDate: '',
  assessmentAttempts: 0,
  assessmentStatus: '',
  FF_ID: 0,
  feedback_Form: '',
  isMobileCompatible: 'Yes',
  RatingOption: 'Yes',
  IsPackageUpdate: 0,
};

function ratingFields(domain: Domain, { id, allRatings }: Course, user?: User) {
  const { values, counts, average } = ratings(domain, 'ELEARN', id, allRatings as Counts);
  const perValue = values.map((value, at) => [`rating_${value}`, counts[at]]);
  return {
    rating: ownRating(domain, user, 'ELEARN', id),
    avgRating: average,
    allRatings: { courseID: id, ...Object.fromEntries(perValue) },
  };
}

/** Addresses that go out as host and path, without a scheme. */
const hostPaths = [
  'downloadURL',
  'assessmentDownloadURL',
  'pre_assessmentLaunchURL',
  'post_assessmentLaunchURL',
];

/** What a run time plays, and a phone can take along as a package. */
export const isInteractive = ({ type }: Course) => /^(scorm|microlearning) ?course$/i.test(type);

/** The file of a course, for an interactive one its package (see files.ts). */
export const fileOf = (course: Course) => {
  const [, folder] = /^\/Courses\/([\w-]+)$/.exec(String(course['launchURL'])) ?? [];
  const isPacked = course.downloadURL === undefined && folder && isInteractive(course);
  return isPacked
    ? `/Packages/${folder}-${course.id}/package.zip`
    : String(course.downloadURL ?? '');
};

/** The rows of a course, one for each of its topics. */
function rowsOf(call: Call, course: Course, user?: User) {
  const { domain, headers, now } = call;
  const { topicId, expires, assigned, ...given } = course;
  const run = findRun(domain, user, course.id) && user && runOf(domain, user, course.id);
  const today = now.toISOString().slice(0, 10);
  const created = course.courseCreateDate ?? '2026-01-15';
  const addresses = hostPaths.map((name) => {
    const path = name === 'downloadURL' ? fileOf(course) : String(course[name] ?? '');
    return [name, path.startsWith('/') ? headers.host + path : path];
  });
  const row = {
    ...usual,
    ...given,
    assignedOn: undefined,
    changed: undefined,
    ...Object.fromEntries(addresses),
    ...(run && standing(run)),
    ...testsOfCourse(call, course),
    courseStartDate: dayText(course.courseStartDate ?? created),
    courseCreateDate: created,
    courseUpdatedDate: course['courseUpdatedDate'] ?? created,
    CourseExpiredOn: dayText(expires ?? ''),
    // The last day is open until its evening.
    IsCourseExpired: expires && expires.slice(0, 10) < today ? 'yes' : 'no',
    LearningPathIDs: user ? pathsThrough(call, 'ELEARNING', course.id) : '',
    IsEnrolled: user && (assigned !== false || run?.enrolled) ? 'YES' : 'NO',
    ...ratingFields(domain, course, user),
  };
  return [topicId].flat().map((topic) => ({ ...row, topicId: topic }));
}

/** `isFilled`: whether what the list is about lies in the topic itself. */
export function topicRows(domain: Domain, isFilled: (topic: number) => boolean) {
  const topics = topicsOf(domain);
  return topics.map((topic) => ({
    Topic_Description: '',
    IsContentAvailable: isFilled(topic.Topic_ID) ? 1 : 0,
    IsParent: topics.some(({ ParentID }) => ParentID === topic.Topic_ID) ? 1 : 0,
    ...topic,
  }));
}

export function listOf(call: Call, courses: Course[], user?: User) {
  const filled = new Set(coursesOf(call.domain).flatMap(({ topicId }) => topicId));
  return {
    topics: topicRows(call.domain, (topic) => filled.has(topic)),
    courses: courses.flatMap((course) => rowsOf(call, course, user)),
  };
}

export const ownCourses = ({ domain, user }: Call) =>
  coursesOf(domain).filter(
    (course) => course.assigned !== false || findRun(domain, user, course.id)?.enrolled,
  );

export const assigned = (call: Call) => listOf(call, ownCourses(call), call.user);

export const courses: Calls = {
  'GET v1/courses/CourseListWithTopic?domainID=': assigned,
  'GET v1/courses/Assigned': assigned,
  'GET v1/courses/Details?DomainID=&CourseID=': (call) => {
    const course = coursesOf(call.domain).find(({ id }) => id === call.number('CourseID'));
    const user = call.visitor ? undefined : call.user;
    return { courses: course ? rowsOf(call, course, user) : [] };
  },
};

/** Learning paths that learners chose for themselves. */
export const enrolledPathsOf = domainData<{ user: string; path: number }[]>(
  'enrolledPaths',
  () => [],
);
