// 5,000 courses in 400 topics: what each touch of a filter costs.
import type { CourseRecord, TopicRecord } from '@/core/learning/courses/course-record';
import { isCourseDone, isCourseExpired } from '@/core/learning/courses/course-rules';
import { type Filter, type ListRules, ListView, sortByName } from '@/pages/shared/lists/list-view';
import { progressByTopic, TopicLevel } from '@/pages/shared/lists/topics';
import { compare, heading } from './compare';

/**
 * Steps through the values by a prime, so neighbours differ while each run gets the same data.
 * With four values the positions go 0, 3, 2, 1 and then start over.
 */
const pick = <T>(values: readonly T[], at: number): T => values[(at * 7919) % values.length]!;

/**
 * The first 40 topics are roots without content; the other 360 hang below them, nine to each.
 * Entry 40 becomes topic 41 under parent 1. As 7919 shares no factor with 400, the names are all
 * different and not in the order of the ids.
 */
const topics = Array.from({ length: 400 }, (_, at): TopicRecord => ({
  Topic_ID: at + 1,
  ParentID: at < 40 ? 0 : (at % 40) + 1,
  Topic_Name: `Topic ${(at * 7919) % 400}`,
  IsContentAvailable: at < 40 ? 0 : 1,
  IsParent: at < 40 ? 1 : 0,
}));
/**
 * Entry 1 is called "data 2919" and is completed. Each ninth course, from the first on, has
 * expired: 556 of the 5,000.
 */
const coursesIn = (topicOf: (at: number) => number) =>
  Array.from({ length: 5000 }, (_, at): CourseRecord => ({
    id: at + 1,
    topicId: topicOf(at),
    name: `${pick(['Safety', 'sales', 'Énergie', 'data'], at)} ${(at * 7919) % 5000}`,
    type: 'SCORM Course',
    courseLevel: pick(['Beginner', 'Intermediate', 'Advanced'], at),
    courseStatus: pick(['NOTSTARTED', 'In Progress', 'Completed'], at),
    courseCreateDate: `2026-${String((at % 12) + 1).padStart(2, '0')}-15`,
    IsCourseExpired: at % 9 ? 'no' : 'yes',
  }));
const inOneTopic = coursesIn(() => 41);
/**
 * Topics 41 to 400 are those with content, so each gets 13 or 14 courses and no root has one of
 * its own.
 */
const spread = coursesIn((at) => 41 + (at % 360));

const filter = (
  name: string,
  valueOf: (course: CourseRecord) => string,
  ...values: string[]
): Filter<CourseRecord> => ({
  name,
  text: name,
  valueOf,
  options: values.map((value) => ({ value, text: value })),
});
const status = filter(
  'status',
  (one) => one.courseStatus,
  'NOTSTARTED',
  'In Progress',
  'Completed',
);
const dates = filter('dates', (one) => (isCourseExpired(one) ? 'over' : 'open'), 'open', 'over');
const rules: ListRules<CourseRecord> = {
  status,
  filters: [dates],
  orders: [{ name: 'name', text: 'name', sort: (rows) => sortByName(rows, ({ name }) => name) }],
};

const topicOf = ({ topicId }: CourseRecord) => topicId;

/** Each touch of a filter counts and finds everything anew. */
const look = (list: ListView<CourseRecord>) => [list.counts(), list.shown()];

/**
 * Makes a new list at each call, so that choices don't pass from one measured call to the next.
 */
function shown(courses: CourseRecord[], isNarrowed = false) {
  const list = new ListView(
    () => courses,
    () => rules,
  );
  if (isNarrowed) {
    list.choose(status, ['In Progress']);
    list.choose(dates, ['open']);
  }
  return list;
}

/** The rule as it reads: every course asks every topic, and the sort lowers each name again. */
function topicsStepByStep(parent: number) {
  const found: TopicRecord[] = [];
  for (const course of spread) {
    for (const topic of topics.filter(({ ParentID }) => ParentID === parent)) {
      // A topic without content of its own fits whatever the course is. For parent 0 the first
      // course therefore finds all 40 roots, and the others only meet the check for duplicates.
      const fits = topic.IsContentAvailable === 1 ? topic.Topic_ID === course.topicId : true;
      if (fits && !found.includes(topic)) found.push(topic);
    }
  }
  return found.sort((one, other) =>
    one.Topic_Name.toLowerCase() < other.Topic_Name.toLowerCase() ? -1 : 1,
  );
}
const namesStepByStep = (courses: CourseRecord[]) =>
  [...courses].sort((one, other) => one.name.localeCompare(other.name));

heading('5,000 courses', 'step by step');
compare(
  'sort a topic by name',
  () => look(shown(inOneTopic)),
  () => namesStepByStep(inOneTopic),
);
compare(
  'filter it by status and date, and count',
  () => look(shown(inOneTopic, true)),
  () => namesStepByStep(inOneTopic.filter(({ courseStatus }) => courseStatus === 'In Progress')),
);
compare(
  'find the topics that have something to offer',
  () => {
    // Built inside the measured call, so the time includes what the level has to prepare.
    const level = new TopicLevel(topics, 0, topicOf);
    return level.topicsWith(shown(level.rowsBelow(spread), true).fitting(), 'ALHABETIC');
  },
  () => topicsStepByStep(0),
);
// The other way goes through 5,000 courses for each of 400 topics.
compare(
  'add up the progress of all topics',
  () => progressByTopic(topics, spread, topicOf, isCourseDone),
  () =>
    topics.map(({ Topic_ID }) =>
      spread.filter(({ topicId, courseStatus }) => topicId === Topic_ID && courseStatus),
    ),
);
