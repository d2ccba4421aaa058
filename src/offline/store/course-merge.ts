import type { CourseRecord, Id, TopicRecord } from '@/core/learning/courses/course-record';
import { isOf, isUnsent, type Merging, ownerFields, pick } from './owner';
import type { CourseList, LocalCourse, LocalTopic } from './records';

/** What the server tells of courses. Without `activeIds` the courses that it leaves out stay as they are. */
export interface CourseNews {
  topics?: TopicRecord[] | null;
  courses?: (CourseRecord & Partial<LocalCourse>)[] | null;
  activeIds?: { courseID: Id }[] | null;
}

/** What the phone knows better than any answer. */
const ownFields = [
  'IsDownloaded',
  'newUpdatedPath',
  'fileName',
  'dUrl',
  'localPath',
  'IsSyn',
  'updatedPersentage',
  'TotalAccessTime',
  'LastAccessedOn',
  'Status',
  'AccessedTime',
  'pdfLessonLocation',
] as const;

/** How the learner stands: the phone's until the server has heard of it. */
const standing = [
  'courseStatus',
  'Score',
  'assessmentAttempts',
  'assessmentStatus',
  'lastAccessedDate',
  'Total_AccessTime',
  'CourseCompletionDate',
] as const;

/** Whether the server has a newer package than the one on the phone. */
const isOutdated = (known: LocalCourse, news: Partial<LocalCourse>): boolean =>
  known.IsDownloaded === '1' &&
  (Number(news.IsPackageUpdate) === 1 ||
    (!!known.courseUpdatedDate && (news.courseUpdatedDate ?? '') > known.courseUpdatedDate));

/** Fields of an answer for a row that stands on the phone already. */
const renewed = (known: LocalCourse, news: Partial<LocalCourse>, isWaiting: boolean) => ({
  ...known,
  ...news,
  ...pick(known, ownFields),
  ...((isWaiting || isUnsent(known)) && pick(known, standing)),
});

const byId = <T extends { id: Id }>(rows: T[]): Map<string, T[]> => {
  const found = new Map<string, T[]>();
  for (const row of rows) {
    const same = found.get(String(row.id));
    if (same) same.push(row);
    else found.set(String(row.id), [row]);
  }
  return found;
};

/**
 * The phone's course list with the server's news in it. A course stands once in each topic that the
 * server names, and `outdated` are those whose package it has replaced: the older one still plays.
 */
export function mergeCourses(
  list: CourseList,
  news: CourseNews,
  { owner, fullName, isWaiting }: Merging,
): { list: CourseList; outdated: LocalCourse[] } {
  const isOwn = isOf(owner);
  const whose = ownerFields(owner);
  const own = byId(list.courses.filter(isOwn));
  const told = byId(news.courses ?? []);
  const active = news.activeIds && new Set(news.activeIds.map(({ courseID }) => String(courseID)));
  const outdated: LocalCourse[] = [];

  const rowsOf = (id: string, rows: CourseRecord[]): LocalCourse[] => {
    const all = own.get(id) ?? [];
    let known = all.find(isUnsent) ?? all[0];
    const isOlder = known && isOutdated(known, rows[0]!);
    if (isOlder) known = { ...known!, IsDownloaded: '0' };
    const merged = rows.map((row): LocalCourse => ({
      ScormItemId: '',
      IsSyn: '1',
      IsDownloaded: '0',
      newUpdatedPath: '',
      ...(known ? renewed(known, row, isWaiting(row.id)) : row),
      ...whose,
      Active: '1',
      student_name: fullName,
    }));
    if (isOlder) outdated.push(merged[0]!);
    return merged;
  };

  const courses: LocalCourse[] = [];
  for (const course of list.courses) {
    const id = String(course.id);
    const rows = told.get(id);
    if (!isOwn(course)) courses.push(course);
    else if (!own.has(id)) continue;
    else if (rows) {
      courses.push(...rowsOf(id, rows));
      told.delete(id);
      own.delete(id);
    } else {
      courses.push(active ? { ...course, Active: active.has(id) ? '1' : '0' } : course);
    }
  }
  for (const [id, rows] of told) courses.push(...rowsOf(id, rows));

  const topics: LocalTopic[] = news.topics?.length
    ? [
        ...list.topics.filter((topic) => !isOwn(topic)),
        ...news.topics.map((topic) => ({ ...topic, ...whose, Active: '1' as const })),
      ]
    : list.topics;
  return { list: { ...list, topics, courses }, outdated };
}
