import { isCourseDone } from '@/core/learning/courses/course-rules';
import {
  isSame,
  type CourseData,
  type Id,
  type TopicRecord,
} from '@/core/learning/courses/course-record';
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

/**
 * The topics right below `parentId` that lead to a course which fits the filters, however deep it
 * lies, and the counts of all courses below it.
 */
export function topicList(data: CourseData, parentId: Id, filters: ListFilterState): TopicList {
  const childOf = childFinder(data.topics, parentId);
  const below = filterCourses(data.courses, filters).filter(({ topicId }) => childOf(topicId));
  const found = new Set(filterByStatus(below, filters).map(({ topicId }) => childOf(topicId)!));
  return { ...countByStatus(below), shown: sortTopics([...found], filters.sortby_filter) };
}

/**
 * Tells in which topic right below `parentId` a course's topic lies. Courses can also lie in the
 * parent itself, beside its topics: it is then listed with them.
 */
function childFinder(
  topics: TopicRecord[],
  parentId: Id,
): (topicId: Id) => TopicRecord | undefined {
  const known = new Map<Id, TopicRecord | undefined>();
  return (topicId) => {
    if (!known.has(topicId)) {
      const path = pathTo(topics, topicId);
      const child = path.find(({ ParentID }) => isSame(ParentID, parentId));
      known.set(topicId, child ?? (isSame(topicId, parentId) ? path.at(-1) : undefined));
    }
    return known.get(topicId);
  };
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
