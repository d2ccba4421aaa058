import { isCourseDone } from '../course-rules';
import { isSame, type CourseData, type Id, type TopicRecord } from '../course-record';
import {
  countByStatus,
  filterByStatus,
  filterCourses,
  compare,
  sortByName,
  type ListFilterState,
  type SortKey,
  type StatusCounts,
} from '../lists/list-filters';

export interface TopicList extends StatusCounts {
  shown: TopicRecord[];
}

/** The topics that lie in `parentId` and have something to offer behind the filters. */
export function topicList(data: CourseData, parentId: Id, filters: ListFilterState): TopicList {
  const children = data.topics.filter((topic) => isSame(topic.ParentID, parentId));
  const ids = new Set(children.map(({ Topic_ID }) => String(Topic_ID)));
  const left = filterCourses(data.courses, filters);
  const counts = countByStatus(left.filter(({ topicId }) => ids.has(String(topicId))));
  const remaining = filterByStatus(left, filters);
  return { ...counts, shown: sortTopics(gather(children, remaining), filters.sortby_filter) };
}

/** In the order in which the courses lead to them. */
function gather(children: TopicRecord[], courses: CourseData['courses']): TopicRecord[] {
  const [first] = courses;
  if (!first) return [];
  const holds = (topic: TopicRecord, topicId: Id) =>
    Number(topic.IsContentAvailable) === 1 && isSame(topic.Topic_ID, topicId);
  const leadsOn = (topic: TopicRecord) =>
    Number(topic.IsContentAvailable) !== 1 && Number(topic.IsParent) === 1;

  const found = new Set(children.filter((topic) => leadsOn(topic) || holds(topic, first.topicId)));
  for (const topicId of new Set(courses.map((course) => course.topicId))) {
    for (const topic of children) if (holds(topic, topicId)) found.add(topic);
  }
  return [...found];
}

function sortTopics(topics: TopicRecord[], key: SortKey): TopicRecord[] {
  if (key === 'ALHABETIC') return sortByName(topics, ({ Topic_Name }) => Topic_Name);
  return [...topics].sort(({ courseCreateDate: one }, { courseCreateDate: other }) =>
    one && other ? compare(one, other) : 0,
  );
}

/** From the top down to the topic itself. Ends at a missing parent, and where the way turns back. */
export function pathTo(topics: readonly TopicRecord[], id: Id): TopicRecord[] {
  const path: TopicRecord[] = [];
  let next: Id = id;
  while (!isSame(next, 0)) {
    const topic = topics.find(({ Topic_ID }) => isSame(Topic_ID, next));
    if (!topic || path.includes(topic)) break;
    path.unshift(topic);
    next = topic.ParentID;
  }
  return path;
}

export interface TopicProgress {
  done: number;
  total: number;
}

/** How many courses lie in each topic and below it, and how many of them are done. */
export function progressByTopic({ topics, courses }: CourseData): Map<string, TopicProgress> {
  const progress = new Map<string, TopicProgress>();
  const paths = new Map<string, string[]>();
  for (const course of courses) {
    const id = String(course.topicId);
    const path = paths.get(id) ?? pathTo(topics, id).map(({ Topic_ID }) => String(Topic_ID));
    paths.set(id, path);
    for (const step of path) {
      const sum = progress.get(step) ?? { done: 0, total: 0 };
      sum.total++;
      if (isCourseDone(course)) sum.done++;
      progress.set(step, sum);
    }
  }
  return progress;
}
