/*
 * Carries what a learner did in courses without a network from courseList.json to the server, and
 * tells learning paths of runs. Both senders read the list, keep the owner's rows, cut them to one
 * per course and handle them through sendEach. What was told is then written back with a
 * comparison: a row that has changed since the read keeps its state, so a later round finds it
 * again.
 */
import { pathsOf } from '@/core/learning/paths/path-pings';
import { elearn } from '@/core/server/tables/api-constant';
import { isOf, isUnsent } from '../store/owner';
import { eachCourse } from '../store/local-store';
import type { LocalCourse } from '../store/records';
import { pingPath, tellPathsOf } from './path-pings';
import { noted, type Outcome, sendEach, type Trip } from './trip';

/** One row of each course: it has one for each of its topics, and they change alike. */
const onceEach = (courses: readonly LocalCourse[]): LocalCourse[] => [
  ...new Map(courses.map((course) => [String(course.id), course])).values(),
];

/** Changes the rows of a course, unless they have changed since it was read. */
const change = ({ store, owner }: Trip, sent: LocalCourse, news: Partial<LocalCourse>) => {
  const isOwn = isOf(owner);
  // Rows for topics 1 and 2 of a course give the same text once topicId is 0, so a single write
  // reaches both.
  const textOf = (course: LocalCourse) => JSON.stringify({ ...course, topicId: 0 });
  const text = textOf(sent);
  return store.change(
    'courseList.json',
    eachCourse((row) => (isOwn(row) && textOf(row) === text ? { ...row, ...news } : row)),
  );
};

/** Media and file courses that were done without a network. */
export async function sendCourses(trip: Trip): Promise<Outcome> {
  const { isFrame, owner, post, store } = trip;
  const { courses } = await store.read('courseList.json');
  const waiting = onceEach(courses.filter(isOf(owner)).filter(isUnsent));
  return sendEach(waiting, async (course) => {
    const common = { DomainID: course.Ref_Domain_ID, CourseID: course.id };
    const time = course.TotalAccessTime ?? '';
    if (!isFrame) {
      await post(elearn.postStatus, {
        ...common,
        Course_Status: course.courseStatus,
        LastAccessedDate: course.AccessedTime ?? course.lastAccessedDate ?? '',
        TotalAccessTime: time,
      });
      tellPathsOf(trip, [course]);
      await noted(change(trip, course, { IsSyn: '1' }));
      return;
    }
    const body = { ...(course.AssignmentID && { AssignmentID: course.AssignmentID }), ...common };
    let stored = course;
    if (course.Status === 'InProgress') {
      await post(elearn.LaunchV2, {
        ...body,
        Status: course.Status,
        AccessedTime: course.AccessedTime ?? '',
        LessonLocation: course.pdfLessonLocation || '1',
      });
      // The write below changes the stored text, so the last one must compare with this copy; with
      // the row as first read it would match nothing and the course would go again. A later round
      // finds 'completed' and skips the launch.
      stored = { ...course, Status: 'completed' };
      await change(trip, course, { Status: 'completed' });
    }
    await post(elearn.postStatusV2, { ...body, Status: course.courseStatus, AccessedTime: time });
    await change(trip, stored, { IsSyn: '1' });
  });
}

/** Tells learning paths of the runs in their courses. */
export async function reportRuns(trip: Trip): Promise<Outcome> {
  const { courses } = await trip.store.read('courseList.json');
  const ran = courses
    .filter(isOf(trip.owner))
    .filter((course) => course.updatedPersentage === true);
  return sendEach(onceEach(ran), async (course) => {
    for (const path of pathsOf(course)) {
      await pingPath(trip, path, 'LastAccessedDate', 'Elearning', course.id);
    }
    // Cleared only after the last ping: when one fails, the flag stays and a later round pings all
    // paths of the course again.
    await change(trip, course, { updatedPersentage: false });
  });
}
