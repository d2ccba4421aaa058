/*
 * Checks how the server's answers are merged into what the phone holds: courses, tracking rows,
 * path steps and library documents. The cases share one pattern: stored rows and an answer go in,
 * and short texts of the merged rows are compared. Throughout, downloads and unsent work must
 * outlast an answer, and rows of other learners must come out as they went in.
 */
import type { CourseNews } from './course-merge';
import { mergeCourses } from './course-merge';
import { mergeLibrary } from './library-merge';
import { unsentCourses } from './owner';
import { mergePaths } from './path-merge';
import type {
  CourseList,
  LibraryList,
  LocalCourse,
  LocalPath,
  LocalStep,
  ScormTrackingRow,
} from './records';
import { mergeTracking } from './tracking-merge';

const owner = { userId: '7', domainId: '1' };
/**
 * The user number is a number here and a string in `owner`, so the merges have to compare the two
 * loosely.
 */
const own = { Ref_UserId: 7, Ref_Domain_ID: '1' };
const other = { Ref_UserId: '8', Ref_Domain_ID: '1' };

describe('the courses of a phone', () => {
  const row = (id: number, topicId: number, more = {}) =>
    ({ id, topicId, ...own, Active: '1', IsSyn: '1', IsDownloaded: '0', ...more }) as LocalCourse;
  const merge = (courses: LocalCourse[], news: CourseNews, waiting: number[] = []) =>
    mergeCourses({ topics: [], courses }, news, {
      owner,
      fullName: 'Sam',
      isWaiting: (course) => waiting.includes(Number(course)),
    });
  const served = (id: number, topicId: number, more = {}) => ({ id, topicId, ...more }) as never;
  // An undefined field is left out of the text, while an empty one leaves a trailing comma. So
  // '4,1,' means that the new course 4 has an empty path, and '6,1' that course 6 has none.
  const shown = ({ courses }: CourseList, field?: keyof LocalCourse) =>
    courses.map((course) =>
      [course.id, course.topicId, field && course[field]].filter((one) => one !== undefined).join(),
    );
  const kept = { IsDownloaded: '1', newUpdatedPath: 'here', courseUpdatedDate: '2027-01-01' };

  it('stand once in each topic that the server names, with their download', () => {
    // Course 5 stands twice in topic 1, and the merge has to reduce that to one row. The last row,
    // in topic 9, is another learner's and stays.
    const stored = [row(5, 1, kept), row(6, 1), row(5, 1, kept), row(5, 9, other)];
    const { list } = merge(stored, { courses: [served(5, 1), served(5, 2), served(4, 1)] });
    expect(shown(list, 'newUpdatedPath')).toEqual(['5,1,here', '5,2,here', '6,1', '5,9', '4,1,']);
    // Now the server names topic 3 alone, so the two rows of course 5 become one.
    const moved = merge(list.courses, { courses: [served(5, 3)] }).list;
    expect(shown(moved)).toEqual(['5,3', '6,1', '5,9', '4,1']);
  });

  it.each([
    ['one course leaves the others alone', { courses: [served(5, 1)] }, '101'],
    [
      'what is assigned takes away the rest',
      { courses: [], activeIds: [{ courseID: '6' }] },
      '011',
    ],
  ])('an answer about %s', (_, news, active) => {
    // The digits stand for course 5, course 6 and the other learner's course 5. News of course 5
    // alone gives 101, as course 6 stays off. With 6 as the only active id, 5 goes off and 6 comes
    // on: 011.
    const { list } = merge([row(5, 1), row(6, 1, { Active: '0' }), row(5, 1, other)], news);
    expect(list.courses.map(({ Active }) => Active).join('')).toBe(active);
  });

  it('show what the learner has done until the server has it', () => {
    const done = { courseStatus: 'Completed', Score: '90', name: 'Old' };
    // Course 4 is marked as sent but its run still waits, and course 5 is unsent itself, so both
    // keep status and score. Course 6 is neither and takes the server's. The new name reaches all
    // three.
    const stored = [row(4, 1, done), row(5, 1, { ...done, IsSyn: '0' }), row(6, 1, done)];
    const news = { courseStatus: 'NOTSTARTED', Score: '-', name: 'New' };
    const { list } = merge(stored, { courses: [4, 5, 6].map((id) => served(id, 1, news)) }, [4]);
    expect(list.courses).toMatchObject([
      { ...done, name: 'New', IsSyn: '1' },
      { ...done, name: 'New', IsSyn: '0' },
      news,
    ]);
  });

  it('have an older version once the server has a newer package, which plays on', () => {
    const stored = [row(5, 1, kept), row(6, 1, { ...kept, IsDownloaded: 'pending' })];
    const news = {
      courses: [5, 6].map((id) => served(id, 1, { courseUpdatedDate: '2027-02-01' })),
    };
    const { list, outdated } = merge(stored, news);
    // The outdated course is reported as it stands after the merge, with its flag at '0' and its
    // path kept, so the older package can still be played. The pending one keeps its flag and
    // isn't reported.
    expect(outdated).toEqual([list.courses[0]]);
    expect(shown(list, 'IsDownloaded')).toEqual(['5,1,0', '6,1,pending']);
    expect(shown(list, 'newUpdatedPath')).toEqual(['5,1,here', '6,1,here']);
    // The same date on both sides isn't a newer version.
    expect(merge([row(5, 1, kept)], { courses: [served(5, 1, kept)] }).outdated).toEqual([]);
  });

  it("have the learner's own topics, which an answer without any leaves alone", () => {
    const topics = [
      { Topic_ID: 1, ...own },
      { Topic_ID: 2, ...other },
    ] as CourseList['topics'];
    const merging = { owner, fullName: '', isWaiting: () => false };
    const ids = (news: CourseNews) =>
      mergeCourses({ topics, courses: [] }, news, merging).list.topics.map((one) => one.Topic_ID);
    // Topic 1 is the learner's and gives way to 3, while 2 belongs to someone else. An empty list
    // replaces nothing.
    expect(ids({ topics: [{ Topic_ID: 3 } as never] })).toEqual([2, 3]);
    expect(ids({ topics: [] })).toEqual([1, 2]);
  });
});

describe('the tracking table', () => {
  // Without IsSyn a row counts as sent, and without Ref_Domain_ID it counts as the owner's.
  const row = (courseID: number, AssignmentID: number, more = {}) =>
    ({ courseID, AssignmentID, userID: '7', SuspendData: 'here', ...more }) as ScormTrackingRow;

  it("takes the server's rows but for those that it lacks, and leaves the others'", () => {
    // In order: an unsent row that outlasts the server's, a sent one to be replaced, another
    // user's, one from another domain, and a sent one that the answer lacks and that therefore
    // goes.
    const table = [
      row(5, 0, { IsSyn: '0' }),
      row(5, 12, { IsSyn: '1' }),
      row(6, 0, { userID: 8, IsSyn: '1' }),
      row(6, 0, { Ref_Domain_ID: 2 }),
      row(7, 0),
    ];
    const served = { SuspendData: 'there', IsSyn: '0' };
    const merged = mergeTracking(table, [row(5, 0, served), row(5, 12, served)], owner);
    // The served row said IsSyn '0'. It has to be stored as '1', or the phone would take it for
    // work still to be sent.
    const news = row(5, 12, { SuspendData: 'there', IsSyn: '1', Ref_Domain_ID: '1' });
    expect(merged).toEqual([table[0], table[2], table[3], news]);
  });

  it('tells which courses and which of their assignments wait', () => {
    // Asked without an assignment, any waiting run of the course counts. With one, the pair must
    // match: 12 waits and 0 doesn't.
    const isWaiting = unsentCourses([row(5, 12, { IsSyn: '0' }), row(6, 0)], owner);
    expect([isWaiting(5), isWaiting(6), isWaiting('5', 12), isWaiting(5, 0)]).toEqual([
      true,
      false,
      true,
      false,
    ]);
  });
});

describe('the steps of a path', () => {
  const step = (ModuleID: number, StepNo: number, more = {}) =>
    ({ Step: 'ELEARNING', ModuleID, StepNo, ...more }) as unknown as LocalStep;
  const path = (...StepDetails: LocalStep[]) => ({ Ref_LearningPath_ID: 9, StepDetails });
  // Stores another learner's path 9 before the owner's. Every merge must hand back the first as
  // the very same object, add no third path, and leave the owner's waiting.
  const merge = (known: LocalStep[], told: LocalStep[], waiting: number[] = []) => {
    const stored = [
      { ...path(step(1, 1)), ...other },
      { ...path(...known), ...own, IsSyn: '0' },
    ] as unknown as LocalPath[];
    const paths = mergePaths(stored, path(...told), {
      owner,
      fullName: 'Sam',
      isWaiting: (course) => waiting.includes(Number(course)),
    });
    expect(paths[0]).toBe(stored[0]);
    expect(paths).toHaveLength(2);
    expect(paths[1]!.IsSyn).toBe('0');
    return paths[1]!.StepDetails;
  };
  const texts = (steps: LocalStep[]) =>
    steps.map((one) => `${one.ModuleID}@${one.StepNo} ${one.Active} ${one.newUpdatedPath}`);
  const at = (newUpdatedPath: string) => ({ ...own, newUpdatedPath });
  // Each download is named after its step, so the texts show which step a path ended up with.
  const [a, b, c] = [step(1, 1, at('a')), step(2, 2, at('b')), step(3, 3, at('c'))];

  // Steps are matched by kind and module rather than by place: course 3 moved from place 3 to 1
  // keeps 'c'. A test numbered 1 doesn't take over 'a'. When course 2 stands twice, 'b' goes to
  // the step at its old place 2.
  it.each([
    ['nothing', [a, b, c], ['1@1 1 a', '2@2 1 b', '3@3 1 c']],
    ['a place', [step(3, 1), step(1, 2), step(2, 3)], ['3@1 1 c', '1@2 1 a', '2@3 1 b']],
    [
      'a course into a test of its number',
      [step(1, 1, { Step: 'ASSESSMENT' }), step(2, 2), step(3, 3)],
      ['1@1 1 ', '2@2 1 b', '3@3 1 c', '1@1 0 a'],
    ],
    ['a new step', [step(4, 1), step(1, 2)], ['4@1 1 ', '1@2 1 a', '2@2 0 b', '3@3 0 c']],
    [
      'a step that stands twice',
      [step(2, 1), step(2, 2)],
      ['2@1 1 ', '2@2 1 b', '1@1 0 a', '3@3 0 c'],
    ],
  ])('follow an editor who changed %s, and keep their downloads', (_, told, expected) => {
    // Steps that the answer lacks come after the told ones, with Active at 0 and their old number
    // and download.
    expect(texts(merge([a, b, c], told))).toEqual(expected);
  });

  it('come back with what they had', () => {
    // Step 1 is taken out and step 2 moves up. Once step 1 returns, it finds its path again in the
    // inactive row.
    const without = merge([a, b], [step(2, 1)]);
    expect(texts(merge(without, [step(1, 1), step(2, 2)]))).toEqual(['1@1 1 a', '2@2 1 b']);
  });

  it('show what the learner has done until the server has it', () => {
    const done = { ModuleStatus: 'Completed', ModuleScore: 90, ...own };
    const known = [step(1, 1, done), step(2, 2, { ...done, IsSyn: '0' }), step(3, 3, done)];
    const told = known.map((one) => ({ ...one, ModuleStatus: 'Not Started', ModuleScore: 0 }));
    // Step 1 waits by the tracking table and step 2 by its own IsSyn, so both stay Completed. Step
    // 3 has been sent and follows the server.
    const status = merge(known, told, [1]).map(({ ModuleStatus }) => ModuleStatus);
    expect(status).toEqual(['Completed', 'Completed', 'Not Started']);
  });
});

it('the library keeps downloads until there is a newer version, and documents that are gone', () => {
  const list: LibraryList = { topicList: [], documentList: [] };
  const news = (...documents: [id: number, version: string][]) => ({
    documentList: documents.map(([id, LastVersionDate]) => ({ id, LastVersionDate })),
  });
  const merge = (stored: LibraryList, told: ReturnType<typeof news>, whose = owner) =>
    mergeLibrary(stored, told, whose, (key) => key);
  const first = merge(list, news([1, '1'], [2, '1'])).list;
  const downloaded = { ...first, documentList: [...first.documentList] };
  downloaded.documentList[0] = { ...first.documentList[0]!, IsDownloadedOffline: '1' };
  // Document 2 is missing from this answer and goes inactive, while document 1 has the same
  // version as before and keeps its download.
  const second = merge(downloaded, news([1, '1'])).list;
  const texts = ({ documentList }: LibraryList) =>
    documentList.map(
      ({ id, Active, showingDocuemntText }) => `${id} ${Active} ${showingDocuemntText}`,
    );
  expect(texts(second)).toEqual(['1 1 VIEWOFFLINE', '2 0 DOWNLOADOFFLINE']);
  // Version '2' is above the stored '1', so document 1 loses its download and is reported.
  // Document 2 is named again and becomes active.
  const third = merge(second, news([1, '2'], [2, '1']));
  expect(texts(third.list)).toEqual(['1 1 DOWNLOADOFFLINE', '2 1 DOWNLOADOFFLINE']);
  expect(third.outdated.map(({ id }) => id)).toEqual([1]);
  // A second learner gets a separate row for document 1, without the first one's download, and the
  // first learner's rows don't change.
  const both = merge(second, news([1, '1']), { userId: '8', domainId: '1' }).list;
  expect(texts(both)).toEqual([...texts(second), '1 1 DOWNLOADOFFLINE']);
});
