/*
 * Checks how a ListView narrows, orders, counts and stores courses under courseFilters, and then
 * what CourseLists hands out and holds. The first group shares four courses, and its expected
 * texts depend on their order and on what sets them apart. Each test makes its own views or signs
 * in anew, so that no choice passes from one test to the next.
 */
import { TestBed } from '@angular/core/testing';
import { EncryptedStorage, enAppSession } from '@/appservices';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { signIn } from '@/core/testing';
import { ListView, StoredChoices } from '@/pages/shared/lists/lists.module';
import { courseFilters } from './course-filters';
import { CourseLists } from './course-lists';

/**
 * Never set back, so ids stay unique across all tests here.
 */
let last = 0;
/**
 * An open beginner course that is not started. `more` is spread last and so wins over these
 * defaults.
 */
const course = (name: string, more: Partial<CourseRecord> = {}): CourseRecord => ({
  id: ++last,
  topicId: 1,
  name,
  type: 'SCORM Course',
  courseLevel: 'Beginner',
  courseStatus: 'NOTSTARTED',
  IsCourseExpired: 'no',
  courseStartDate: '01/01/2026',
  ...more,
});

const names = (rows: CourseRecord[]) => rows.map(({ name }) => name).join(' ');

describe('the courses of a topic', () => {
  // 'Alpha' and 'alpha' are equal but for case, which tests that equal names keep their order. The
  // last two have no creation date, and 'odd' has a level and a status that no filter names.
  const courses = [
    course('beta', { courseLevel: 'Advanced', courseCreateDate: '2026-02-01' }),
    course('Alpha', { courseStatus: 'In Progress', courseCreateDate: '2026-03-01' }),
    course('alpha', { courseStatus: 'Completed', IsCourseExpired: 'YES' }),
    course('odd', { courseLevel: 'Expert', courseStatus: 'Sent back' }),
  ];
  const view = () =>
    new ListView(
      () => courses,
      () => courseFilters,
    );

  // Each row holds a title, the choices by filter name, the order, and the names expected. For the
  // newest first, 2026-03-01 comes before 2026-02-01, and the two courses without a date follow as
  // they came: Alpha beta alpha odd.
  it.each<[string, Record<string, string[]>, string, string]>([
    ['by name, equal names as they came', {}, '', 'Alpha alpha beta odd'],
    ['the newest first', {}, 'LATESTADDEDCOURSE', 'Alpha beta alpha odd'],
    ['of one level', { level: ['beginner'] }, '', 'Alpha alpha'],
    ['of any level when none is chosen', { level: [] }, '', 'Alpha alpha beta odd'],
    ['that are still open', { availability: ['available'] }, '', 'Alpha beta odd'],
    ['that have ended', { availability: ['expired'] }, '', 'alpha'],
    ['open or not when neither is chosen', { availability: [] }, '', 'Alpha alpha beta odd'],
    ['of two statuses', { status: ['completed', 'notstarted'] }, '', 'alpha beta'],
    [
      'of any status, also one that nobody knows',
      { status: ['completed', 'notstarted', 'inprogress'] },
      '',
      'Alpha alpha beta odd',
    ],
  ])('%s', (_, choices, order, expected) => {
    const list = view();
    for (const filter of [courseFilters.status!, ...courseFilters.filters]) {
      // A filter that the row leaves out keeps its usual choice. An empty array is truthy, so
      // `level: []` does reach choose and tests a filter with nothing ticked.
      const values = choices[filter.name];
      if (values) list.choose(filter, values);
    }
    if (order) list.sortBy(order);
    expect(names(list.shown())).toBe(expected);
  });

  it('are counted before the choice of a status', () => {
    const list = view();
    list.toggle(courseFilters.status!, 'completed');
    // One course for each known status, although only 'completed' is chosen. The total is 4
    // because it includes 'odd', which none of the three counts covers.
    expect([...list.counts().values(), list.total()]).toEqual([1, 1, 1, 4]);
  });

  it('are narrowed on the list as on the topics page before it', () => {
    signIn();
    // The injection context lets what is built inside call inject().
    const make = () =>
      TestBed.runInInjectionContext(
        () =>
          new ListView(
            () => courses,
            () => courseFilters,
            new StoredChoices('elearn_save_filter_obj', ['NOTSTARTED', 'In Progress', 'Completed']),
          ),
      );
    const [level] = courseFilters.filters;
    const before = make();
    before.toggle(courseFilters.status!, 'inprogress');
    before.toggle(level!, 'advanced');
    before.sortBy('LATESTADDEDCOURSE');
    const stored = TestBed.inject(EncryptedStorage).read('elearn_save_filter_obj');
    // The stored form has the fields of ListFilterState. Levels start ticked, so toggling
    // 'advanced' turns it off, while toggling 'inprogress' sets both the text `failed` and the
    // flag `isfailed`.
    expect(JSON.parse(stored!)).toEqual({
      notAttempt: '',
      failed: 'In Progress',
      passed: '',
      beginner_level_filter: true,
      intermediate_level_filter: true,
      advanced_level_filter: false,
      availability_filter: true,
      expired_filter: true,
      sortby_filter: 'LATESTADDEDCOURSE',
      isNotStarted: false,
      isfailed: true,
      isCompleted: false,
    });
    // A second view with the same store key stands for the next page; it takes over the choices
    // through restore().
    const after = make();
    after.restore();
    expect(after.choices()).toEqual(before.choices());
  });
});

describe('the lists of courses', () => {
  const reply = {
    topics: [{ Topic_ID: 1, Topic_Name: 'Safety' }],
    courses: [
      course('a', { downloadURL: 'host/a.mp4' }),
      course('b'),
      course('draft', { courseStartDate: null }),
    ],
  };

  it('have whole addresses, however often they are read, and no courses without a start date', () => {
    signIn({
      session: { domainProtoCol: 'https://' },
      providers: [CourseLists, ElearnSharedDataService],
    });
    const lists = TestBed.inject(CourseLists);
    lists.ready({ courses: reply.courses });
    const { topics, rows } = lists.ready({ courses: reply.courses });
    expect(topics).toEqual([]);
    expect(rows.map(({ name, downloadURL }) => [name, downloadURL])).toEqual([
      ['a', 'https://host/a.mp4'],
      ['b', undefined],
    ]);
  });

  it('are not kept for somebody of the same user code in another organisation', async () => {
    const { storage } = signIn({
      answers: { CourseListWithTopic: reply },
      providers: [CourseLists, ElearnSharedDataService],
    });
    const lists = TestBed.inject(CourseLists);
    await lists.load('topics');
    // The reply names no parent, so ParentID 0 shows that the topics were made ready and not kept
    // raw.
    expect(lists.held?.topics).toMatchObject([{ Topic_Name: 'Safety', ParentID: 0 }]);
    // Only the organisation changes here; the user code stays. What is held must therefore depend
    // on both.
    storage.set(enAppSession.domainID, '2');
    expect(lists.held).toBeNull();
  });
});
