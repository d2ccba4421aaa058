import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import type { EnrolProblem } from '@/core/learning/courses/enroll-course-service';
import type { EnteredPage } from '@/core/navigation/page-entry';
import type { Activity } from '@/logging/activity-log';
import type { NoticeKind, NoticeTexts } from '@/ui/notice.component';
import { rowsOf } from '@/wire/answers';
import type { ChoiceStore, ListRules } from './list-view';
import type { AreaTrail } from './trail';

export interface TopicData<Row> {
  topics: readonly TopicRecord[];
  /** Something that lies in several topics has a row for each. */
  rows: readonly Row[];
  /** In the catalogue, which shows everybody the same: the ids of what is the learner's. */
  own?: ReadonlySet<string>;
}

/** Topics, one level at a time; or all that lies in one of them. */
export type TopicPageName = 'topics' | 'list';

interface ListedPage extends EnteredPage {
  /** What the event log says of it. */
  opened: Pick<Activity, 'section' | 'action' | 'message'>;
}

/**
 * An area whose things lie in topics, such as courses: what its pages show, and what they do otherwise
 * than those of other areas. Its module provides it.
 */
export abstract class TopicArea<Row extends { id: Id }> {
  /** Its part of the address. */
  abstract readonly path: string;
  /** The part behind it that leads to the list of a topic. */
  abstract readonly listPath: string;
  /** A translation key. */
  abstract readonly title: string;
  abstract readonly notices: Partial<Record<NoticeKind, NoticeTexts>>;
  /** How analytics and the logs know its pages. */
  abstract readonly pages: Readonly<Record<TopicPageName, ListedPage>>;
  abstract readonly log: (activity: ListedPage['opened']) => void;
  abstract readonly rules: ListRules<Row>;
  /** Hands what the learner has chosen on from the topics to the list. */
  abstract readonly choices: ChoiceStore;
  abstract readonly trail: AreaTrail;

  /** What another page has just loaded, to show until the answer comes. */
  abstract readonly held: TopicData<Row> | null;
  /** What a phone holds, where it does: no answer of the server knows more. */
  abstract readonly onPhone: TopicData<Row> | null;
  abstract load(page: TopicPageName): Promise<TopicData<Row>>;
  /** The learner asks for the newest list, which then loads. */
  refresh?(): void;

  abstract topicOf(row: Row): Id;
  abstract isDone(row: Row): boolean;
  isOnPhone?(row: Row): boolean;
  /** Whether it is still open to somebody who doesn't have it. */
  abstract canEnrol(row: Row): boolean;
  abstract enrol(domainId: Id, id: Id): Promise<EnrolProblem>;

  /** The learner sees one of its pages. */
  entered?(topicId: Id): void;
}

/** A topic without a parent lies at the top. */
export const readTopics = (answer: unknown): TopicRecord[] =>
  rowsOf<TopicRecord>(answer).map((topic) => ({ ...topic, ParentID: topic.ParentID || 0 }));

/** The catalogue, with the learner's own rows in the place of those that know nobody. */
export function withOwn<Row extends { id: Id }>(
  { topics, rows }: TopicData<Row>,
  own: readonly Row[],
  topic: keyof Row,
): TopicData<Row> {
  const mine = new Map(own.map((row) => [String(row.id), row]));
  return {
    topics,
    rows: rows.map((row) => ({ ...row, ...mine.get(String(row.id)), [topic]: row[topic] })),
    own: new Set(mine.keys()),
  };
}

export const isOwn = <Row extends { id: Id }>({ own }: TopicData<Row>, { id }: Row): boolean =>
  own?.has(String(id)) ?? true;
