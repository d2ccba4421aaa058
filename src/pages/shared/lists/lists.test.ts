/*
 * Checks the topic tree and the list view on small fixed data, without a server, a component or a
 * store. The first group places rows in nested topics, and tests order, progress and paths. The
 * second drives a `ListView` through its choices and reads the signals that follow from them.
 */
import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import { type ListRules, ListView } from './list-view';
import { pathTo, progressByTopic, TopicLevel } from './topics';

interface Row {
  id: Id;
  topicId: Id;
  isDone: boolean;
}
const topicOf = ({ topicId }: Row) => topicId;

describe('topics', () => {
  // The cast lets a record leave out its other fields, so no topic here has a `courseCreateDate`.
  const topic = (id: number, parent: number, name: string, holds: 'rows' | 'topics') =>
    ({
      Topic_ID: id,
      ParentID: parent,
      Topic_Name: name,
      IsContentAvailable: holds === 'rows' ? 1 : 0,
      IsParent: holds === 'topics' ? 1 : 0,
    }) as TopicRecord;
  const topics = [
    topic(1, 0, 'Safety', 'topics'),
    topic(2, 0, 'data', 'rows'),
    topic(3, 0, 'Art', 'rows'),
    topic(11, 1, 'Fire', 'rows'),
  ];
  // One id is text and one a number, yet both rows must land in topic 11. Nothing lies in topic 3.
  const rows: Row[] = [
    { id: 1, topicId: 11, isDone: true },
    { id: 2, topicId: '11', isDone: false },
    { id: 3, topicId: 2, isDone: false },
  ];
  const shown = (parent: number, some = rows, order = 'ALHABETIC') =>
    new TopicLevel(topics, parent, topicOf)
      .topicsWith(some, order)
      .map(({ Topic_Name }) => Topic_Name)
      .join(' ');

  it('show when a row lies in them, however deep', () => {
    // Lower-cased keys put "data" before "Safety"; by plain character code the capital S would
    // come first. "Art" is missing because no row leads to it.
    expect(shown(0)).toBe('data Safety');
    expect(shown(1)).toBe('Fire');
    expect(shown(0, [rows[0]!])).toBe('Safety');
    expect(shown(0, [])).toBe('');
  });

  // Row 4 lies in the parent itself, so no step of its path is a child of topic 1, and the parent
  // stands in.
  it('are listed beside their own topics when rows lie in both', () =>
    expect(shown(1, [...rows, { id: 4, topicId: 1, isDone: false }])).toBe('Fire Safety'));

  // Without dates each comparison gives 0, and the stable sort keeps the order in which rows first
  // led to a topic: 11 to Safety, then 2 to data.
  it('keep the order of their rows when they have no date', () =>
    expect(shown(0, rows, 'LATESTADDEDCOURSE')).toBe('Safety data'));

  it('tell which rows lie below them', () => {
    expect(new TopicLevel(topics, 0, topicOf).rowsBelow(rows)).toHaveLength(3);
    expect(new TopicLevel(topics, 1, topicOf).rowsBelow(rows)).toHaveLength(2);
  });

  it('tell how much of all that lies in them is done', () => {
    const progress = progressByTopic(topics, rows, topicOf, ({ isDone }) => isDone);
    expect(progress.get('1')).toEqual({ done: 1, total: 2 });
    // A topic gets an entry only when a row's path passes through it, so there is no total of 0 to
    // divide by.
    expect(progress.get('3')).toBeUndefined();
  });

  it('count what lies in several of them once', () => {
    // Row 1 now reaches topic 1 both through topic 11 and directly; counted twice, it would give 2
    // of 3.
    const twice = [...rows, { id: 1, topicId: 1, isDone: true }];
    const progress = progressByTopic(topics, twice, topicOf, ({ isDone }) => isDone);
    expect(progress.get('1')).toEqual({ done: 1, total: 2 });
  });

  it('know the way from the top, and end it where it is broken or leads back', () => {
    const way = (id: number, ...more: TopicRecord[]) =>
      pathTo([...topics, ...more], id).map(({ Topic_ID }) => Topic_ID);
    expect(way(11)).toEqual([1, 11]);
    expect(way(5, topic(5, 99, 'lost', 'rows'))).toEqual([5]);
    // From 6 the way goes to 7 and back to 6, which is already in the path, so the walk stops
    // instead of looping.
    expect(way(6, topic(6, 7, 'x', 'topics'), topic(7, 6, 'y', 'topics'))).toEqual([7, 6]);
  });
});

describe('a list', () => {
  interface Path {
    topic: string;
    percentage: number;
  }
  // The last path has a topic that is none of the options, and two paths share a percentage, which
  // serves as their id below.
  const paths: Path[] = [
    { topic: 'Safety', percentage: 100 },
    { topic: 'Sales', percentage: 40 },
    { topic: '', percentage: 40 },
  ];
  const status = {
    name: 'status',
    text: 'STATUS',
    valueOf: ({ percentage }: Path) => (percentage === 100 ? 'done' : 'begun'),
    options: ['begun', 'done'].map((value) => ({ value, text: value })),
  };
  const topic = {
    name: 'topic',
    text: 'TOPIC',
    valueOf: ({ topic }: Path) => topic,
    options: ['Safety', 'Sales'].map((value) => ({ value, text: value })),
  };
  // With no orders, `shown` keeps the rows as they come.
  const rules: ListRules<Path> = { status, filters: [topic], orders: [] };
  const view = (more: Partial<ListRules<Path>> = {}) =>
    new ListView(
      () => paths,
      () => ({ ...rules, ...more }),
    );

  it('shows rows without a topic also when every topic is chosen', () => {
    const list = view();
    list.toggle(topic, 'Sales');
    expect(list.shown()).toEqual([paths[1]]);
    list.toggle(topic, 'Safety');
    expect(list.shown()).toEqual(paths);
    // Both options chosen let every row through, but the filter still counts as narrowed: two
    // values differ from the usual none.
    expect(list.narrowed()).toBe(1);
    list.reset();
    expect(list.narrowed()).toBe(0);
  });

  it('counts rows of the same thing once', () => {
    const list = view({ idOf: ({ percentage }) => percentage });
    // The ids are 100, 40 and 40, so the two begun rows become one.
    expect([Object.fromEntries(list.counts()), list.total()]).toEqual([{ begun: 1, done: 1 }, 2]);
  });

  it('counts what the other filters leave, or what shows, as its area likes', () => {
    const counts = (countsShown: boolean) => {
      const list = view({ countsShown });
      list.toggle(status, 'begun');
      return Object.fromEntries(list.counts());
    };
    expect(counts(false)).toEqual({ begun: 2, done: 1 });
    // Done stays at 0 instead of vanishing, as each option starts with a count.
    expect(counts(true)).toEqual({ begun: 2, done: 0 });
  });
});
