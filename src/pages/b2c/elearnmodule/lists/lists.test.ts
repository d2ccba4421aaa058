import { courseList } from '../courses/course-list';
import type { CourseRecord, TopicRecord } from '@/core/learning/courses/course-record';
import { pathTo, progressByTopic, topicList } from '../topics/topic-list';
import { noFilters, type ListFilterState } from './list-filters';
import { readyRows } from './server-rows';

let last = 0;
const course = (name: string, more: Partial<CourseRecord> = {}): CourseRecord => ({
  id: ++last,
  topicId: 1,
  name,
  type: 'SCORM Course',
  courseLevel: 'Beginner',
  courseStatus: 'NOTSTARTED',
  IsCourseExpired: 'no',
  ...more,
});

const names = (rows: CourseRecord[]) => rows.map(({ name }) => name).join(' ');

describe('the courses of a topic', () => {
  const courses = [
    course('beta', { courseLevel: 'Advanced', courseCreateDate: '2026-02-01' }),
    course('Alpha', { courseStatus: 'In Progress', courseCreateDate: '2026-03-01' }),
    course('alpha', { courseStatus: 'Completed', IsCourseExpired: 'YES' }),
    course('odd', { courseLevel: 'Expert' }),
    course('elsewhere', { topicId: 2 }),
  ];
  const onlyBeginners = { intermediate_level_filter: false, advanced_level_filter: false };
  const noLevel = { ...onlyBeginners, beginner_level_filter: false };

  it.each<[string, Partial<ListFilterState>, boolean, string]>([
    ['by name, equal names as they came', {}, false, 'Alpha alpha beta'],
    ['the newest first', { sortby_filter: 'LATESTADDEDCOURSE' }, false, 'Alpha beta alpha'],
    ['of one level', onlyBeginners, false, 'Alpha alpha'],
    ['of any level when none is chosen', noLevel, false, 'Alpha alpha beta odd'],
    ['that are still open', { expired_filter: false }, false, 'Alpha beta'],
    ['that have ended', { availability_filter: false }, false, 'alpha'],
    [
      'open or not when neither is chosen',
      { availability_filter: false, expired_filter: false },
      false,
      'Alpha alpha beta',
    ],
    ['of two statuses', { passed: 'Completed', notAttempt: 'NOTSTARTED' }, false, 'alpha beta'],
    ['of any status in the catalogue', { passed: 'Completed' }, true, 'Alpha alpha beta'],
  ])('%s', (_, filters, isCatalogue, expected) => {
    const list = courseList(courses, '1', { ...noFilters, ...filters }, isCatalogue);
    expect(names(list.shown)).toBe(expected);
  });

  it('are counted before the choice of a status', () => {
    const list = courseList(courses, 1, { ...noFilters, passed: 'Completed' }, false);
    expect(list).toMatchObject({ notStartedCount: 1, failedCount: 1, completedCount: 1 });
  });
});

describe('topics', () => {
  const topic = (id: number, parent: number, name: string, holds: 'courses' | 'topics') =>
    ({
      Topic_ID: id,
      ParentID: parent,
      Topic_Name: name,
      IsContentAvailable: holds === 'courses' ? 1 : 0,
      IsParent: holds === 'topics' ? 1 : 0,
    }) as TopicRecord;
  const topics = [
    topic(1, 0, 'Safety', 'topics'),
    topic(2, 0, 'data', 'courses'),
    topic(3, 0, 'Art', 'courses'),
    topic(11, 1, 'Fire', 'courses'),
  ];
  const courses = [
    course('a', { topicId: 11, courseStatus: 'Completed' }),
    course('b', { topicId: '11' }),
    course('c', { topicId: 2 }),
  ];
  const shown = (parent: number, filters: Partial<ListFilterState> = {}) =>
    topicList({ topics, courses }, parent, { ...noFilters, ...filters })
      .shown.map(({ Topic_Name }) => Topic_Name)
      .join(' ');

  it('show when a course that fits lies in them, however deep', () => {
    expect(shown(0)).toBe('data Safety');
    expect(shown(1)).toBe('Fire');
    expect(shown(0, { passed: 'Completed' })).toBe('Safety');
    expect(shown(0, { passed: 'Completed', notAttempt: 'NOTSTARTED' })).toBe('data Safety');
    expect(shown(0, { beginner_level_filter: false })).toBe('');
  });

  it('are listed beside their own topics when courses lie in both', () => {
    const beside = { topics, courses: [...courses, course('d', { topicId: 1 })] };
    const list = topicList(beside, 1, noFilters);
    expect(list.shown.map(({ Topic_Name }) => Topic_Name)).toEqual(['Fire', 'Safety']);
  });

  it('keep the order of their courses when they have no date', () => {
    expect(shown(0, { sortby_filter: 'LATESTADDEDCOURSE' })).toBe('Safety data');
  });

  it('count all courses below them, whatever status is chosen', () => {
    const filters = { ...noFilters, passed: 'Completed' };
    const counts = (parent: number) => topicList({ topics, courses }, parent, filters);
    expect(counts(0)).toMatchObject({ notStartedCount: 2, failedCount: 0, completedCount: 1 });
    expect(counts(1)).toMatchObject({ notStartedCount: 1, failedCount: 0, completedCount: 1 });
  });

  it('tell how much of all that lies in them is done', () => {
    const progress = progressByTopic({ topics, courses });
    expect(progress.get('1')).toEqual({ done: 1, total: 2 });
    expect(progress.get('3')).toBeUndefined();
  });

  it('know the way from the top, and end it where it is broken or leads back', () => {
    const way = (id: number, ...more: TopicRecord[]) =>
      pathTo([...topics, ...more], id).map(({ Topic_ID }) => Topic_ID);
    expect(way(11)).toEqual([1, 11]);
    expect(way(5, topic(5, 99, 'lost', 'courses'))).toEqual([5]);
    expect(way(6, topic(6, 7, 'x', 'topics'), topic(7, 6, 'y', 'topics'))).toEqual([7, 6]);
  });
});

it('rows are made ready once, and those without a start date left out', () => {
  const reply = {
    courses: [
      course('a', { courseStartDate: '01/02/2027', downloadURL: 'host/a.mp4' }),
      course('b', { courseStartDate: null }),
    ],
  };
  readyRows(reply, 'https://');
  const { topics, courses } = readyRows(reply, 'https://');
  expect(topics).toEqual([]);
  expect(courses).toHaveLength(1);
  expect(courses[0]).toMatchObject({ downloadURL: 'https://host/a.mp4' });
  expect(courses[0]!.assessmentDownloadURL).toBeUndefined();
});
