import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import { compare, sortByName } from './list-view';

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

/** A page of topics: those right below `parentId`, found by what lies in them, however deep. */
export class TopicLevel<T> {
  private readonly known = new Map<string, TopicRecord | undefined>();

  constructor(
    private readonly topics: readonly TopicRecord[],
    private readonly parentId: Id,
    private readonly topicOf: (row: T) => Id,
  ) {}

  /** The rows that lie anywhere below this level. */
  rowsBelow(rows: readonly T[]): T[] {
    return rows.filter((row) => this.childWith(row));
  }

  /** The topics that lead to these rows, in the order of the choice: by name, or else by date. */
  topicsWith(rows: readonly T[], order: string): TopicRecord[] {
    const found = [...new Set(rows.map((row) => this.childWith(row)).filter((topic) => !!topic))];
    if (order === 'ALHABETIC') return sortByName(found, ({ Topic_Name }) => Topic_Name);
    return found.sort(({ courseCreateDate: one }, { courseCreateDate: other }) =>
      one && other ? compare(one, other) : 0,
    );
  }

  /**
   * In which topic of this level a row lies. Rows can also lie in the parent itself, beside its
   * topics: it is then listed with them.
   */
  private childWith(row: T): TopicRecord | undefined {
    const id = this.topicOf(row);
    const key = String(id);
    if (!this.known.has(key)) {
      const path = pathTo(this.topics, id);
      const child = path.find(({ ParentID }) => isSame(ParentID, this.parentId));
      this.known.set(key, child ?? (isSame(id, this.parentId) ? path.at(-1) : undefined));
    }
    return this.known.get(key);
  }
}

export interface TopicProgress {
  done: number;
  total: number;
}

/**
 * How much lies in each topic and below it, and how much of that is done. What has rows in several
 * topics counts once for those above.
 */
export function progressByTopic<T extends { id: Id }>(
  topics: readonly TopicRecord[],
  rows: readonly T[],
  topicOf: (row: T) => Id,
  isDone: (row: T) => boolean,
): Map<string, TopicProgress> {
  const progress = new Map<string, TopicProgress>();
  const paths = new Map<string, string[]>();
  const counted = new Set<string>();
  for (const row of rows) {
    const id = String(topicOf(row));
    const path = paths.get(id) ?? pathTo(topics, id).map(({ Topic_ID }) => String(Topic_ID));
    paths.set(id, path);
    for (const step of path) {
      const place = `${step} ${row.id}`;
      if (counted.has(place)) continue;
      counted.add(place);
      const sum = progress.get(step) ?? { done: 0, total: 0 };
      sum.total++;
      if (isDone(row)) sum.done++;
      progress.set(step, sum);
    }
  }
  return progress;
}

/**
 * Where a topic's tile leads: one that only holds rows to their list, at `list`, any other one to
 * its own topics.
 */
export function wayInto(
  topic: TopicRecord,
  parentId: Id,
  list: string,
  encrypt: (id: string) => string,
): string[] {
  const id = encrypt(String(topic.Topic_ID));
  const isLast = Number(topic.IsContentAvailable) === 1 && Number(topic.IsParent) === 0;
  if (isLast || isSame(topic.Topic_ID, parentId)) return [list, id];
  return isSame(parentId, 0) ? ['subtopic', id] : ['..', id];
}
