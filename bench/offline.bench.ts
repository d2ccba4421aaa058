// What a phone does with the server's news of 500 courses: read the stored list, merge, store it again.
import { mergeCourses } from '@/offline/store/course-merge';
import type { CourseList, LocalCourse } from '@/offline/store/records';
import { decrypt, encrypt } from '@/wire/stored-value';
import { compare, heading } from './compare';

const owner = { userId: '7', domainId: '1' };
const text = 'What to do in the first three minutes after the alarm, for yourself and for others. ';

/** As full as the server's records are. */
const news = Array.from({ length: 500 }, (_, id) => ({
  ...Object.fromEntries(Array.from({ length: 80 }, (_, at) => [`field${at}`, `value ${at}`])),
  id,
  topicId: id % 30,
  name: `Course ${id}`,
  description: text,
  longDescription: text.repeat(5),
  courseStatus: 'In Progress',
  courseUpdatedDate: '2027-01-01',
})) as unknown as LocalCourse[];

/**
 * True for the number 5 alone: the text "5" or a whole record would give false.
 */
const merging = { owner, fullName: 'Sam Rivers', isWaiting: (course: unknown) => course === 5 };
/**
 * Merging the news into an empty list gives the stored list, so each course of the news is known
 * when the measured merges begin.
 */
const stored = encrypt(
  JSON.stringify(mergeCourses({ topics: [], courses: [] }, { courses: news }, merging).list),
);
const read = () => JSON.parse(decrypt(stored)) as CourseList;
const list = read();

/** Looks each course up in the list. */
function search({ topics, courses }: CourseList): CourseList {
  // The same list serves each round, so the array is copied and entries are replaced, not changed.
  const merged = [...courses];
  for (const course of news) {
    // Starts from the front for each course: the one at position 499 takes 500 comparisons. Both
    // sides become text, so that 7 and "7" count as equal.
    const at = merged.findIndex(
      ({ id, topicId, Ref_UserId }) =>
        String(id) === String(course.id) &&
        String(topicId) === String(course.topicId) &&
        String(Ref_UserId) === owner.userId,
    );
    // The news wins over what is stored, except for IsSyn, which is put back last. The course must
    // be in the list: with -1 from the search, reading IsSyn would throw.
    merged[at] = { ...merged[at]!, ...course, IsSyn: merged[at]!.IsSyn };
  }
  return { topics, courses: merged };
}

heading('500 courses on a phone', 'one by one');
compare(
  'merge them',
  () => mergeCourses(list, { courses: news }, merging),
  () => search(list),
);
compare(
  `read, merge and write them (${(stored.length / 1e6).toFixed(1)} MB)`,
  () => encrypt(JSON.stringify(mergeCourses(read(), { courses: news }, merging).list)),
  () => encrypt(JSON.stringify(search(read()))),
);
