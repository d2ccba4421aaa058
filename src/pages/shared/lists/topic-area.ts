import { inject, Injectable } from '@angular/core';
import { AppSessionObject, CommonService, EncryptedStorage } from '@/appservices';
import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import type { EnrolProblem } from '@/core/learning/courses/enroll-course-service';
import type { Told } from '@/core/learning/standing';
import type { EnteredPage } from '@/core/navigation/page-entry';
import type { Activity } from '@/logging/activity-log';
import type { NoticeKind, NoticeTexts } from '@/ui/notice.component';
import { rowsOf } from '@/wire/answers';
import type { Fact } from './facts.component';
import type { LeadCard } from './lead-card.component';
import type { ChoiceStore, ListRules } from './list-view';
import { pathTo } from './topics';
import type { AreaTrail } from './trail';

/** Something to learn that lies in a topic. */
export interface LearningRow {
  id: Id;
  name: string;
  thumbnailURL?: string | null;
}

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

/** What a card says of something, beside its name and picture. */
export interface LearningCard {
  /** Whose sign stands in for a missing picture: see `app-learning-art`. */
  of: string;
  facts: readonly Fact[];
  about?: string | null;
  standing: Told;
  /** The tests that belong to a course. */
  tests?: readonly { text: string; name: string; isDone: boolean }[];
}

export interface Lead<Row> extends Pick<LeadCard, 'why' | 'facts' | 'action'> {
  row: Row;
}

/**
 * An area whose things lie in topics, such as courses: what its pages show, and what they do otherwise
 * than those of other areas. Its module provides it.
 */
@Injectable()
export abstract class TopicArea<Row extends LearningRow = LearningRow> {
  /** Its part of the address. */
  abstract readonly path: string;
  /** The parts behind it that lead to the list of a topic, and from there to a page of its own. */
  abstract readonly listPath: string;
  abstract readonly pagePath: string;
  /** A translation key. */
  abstract readonly title: string;
  abstract readonly notices: Partial<Record<NoticeKind, NoticeTexts>>;
  /** How analytics and the logs know its pages. */
  abstract readonly pages: Readonly<Record<TopicPageName, ListedPage>>;
  abstract readonly log: (activity: ListedPage['opened']) => void;
  abstract readonly rules: ListRules<Row>;
  /** Where a row has its topic. */
  protected abstract readonly topicKey: keyof Row;
  /** Hands what the learner has chosen on from the topics to the list. */
  abstract readonly choices: ChoiceStore;
  abstract readonly trail: AreaTrail;
  /** What newcomers read above the topics. */
  readonly tour?: { stage: string; heading: string; steps: string[]; page: [string, string] };

  /** What a phone holds, where it does: no answer of the server knows more. */
  abstract readonly onPhone: TopicData<Row> | null;

  protected readonly common = inject(CommonService);
  protected readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  /** Somebody else can have signed in since, without a new page. */
  private last: { learner: string; data: TopicData<Row> } | null = null;

  get isCatalogue(): boolean {
    return location.href.includes(`catalogue/${this.path}`);
  }

  /** What another page has just loaded, to show until the answer comes. */
  get held(): TopicData<Row> | null {
    return this.last?.learner === this.session.owner ? this.last.data : null;
  }

  load(page: TopicPageName): Promise<TopicData<Row>>;
  async load(): Promise<TopicData<Row>> {
    const domainId = await this.common.isAppInitialized();
    const { isCatalogue } = this;
    const [all, own] = await Promise.all([
      this.ask(domainId, isCatalogue),
      // What the catalogue says of the learner is good to have, and no more.
      isCatalogue ? this.ask(domainId, false).catch(() => null) : null,
    ]);
    const data = isCatalogue ? this.withOwn(all, own?.rows ?? []) : all;
    if (data.topics.length > 0) this.last = { learner: this.session.owner, data };
    return data;
  }

  /** The way to a topic, which the record of what lies in it doesn't name. */
  async pathTo(topicId: Id): Promise<TopicRecord[]> {
    const { topics } = this.onPhone ?? this.held ?? (await this.load('topics'));
    return pathTo(topics, topicId);
  }

  topicOf(row: Row): Id {
    return row[this.topicKey] as Id;
  }

  /** From the list of its topic to the page of something, or from the topics above. */
  wayTo(row: Row, fromTopics = false): string[] {
    const sealed = (id: Id) => this.storage.encrypt(String(id));
    const page = [this.pagePath, sealed(row.id)];
    return fromTopics ? [this.listPath, sealed(this.topicOf(row)), ...page] : page;
  }

  /** The learner asks for the newest list, which then loads. */
  refresh?(): void;
  /** The learner sees one of its pages. */
  entered?(topicId: Id): void;

  /** Asks the server for what the organisation publishes, or what the learner has. */
  protected abstract ask(domainId: Id, isCatalogue: boolean): Promise<TopicData<Row>>;
  abstract cardOf(row: Row): LearningCard;
  protected abstract leadOf(rows: readonly Row[]): Lead<Row> | null;
  abstract isDone(row: Row): boolean;
  isOnPhone?(row: Row): boolean;
  /** Whether it is still open to somebody who doesn't have it. */
  abstract canEnrol(row: Row): boolean;
  abstract enrol(domainId: Id, id: Id): Promise<EnrolProblem>;

  /** What a page shows above its list. */
  leadCard(rows: readonly Row[], fromTopics = false): LeadCard | null {
    const lead = this.leadOf(rows);
    if (!lead) return null;
    const { row, ...words } = lead;
    const { of } = this.cardOf(row);
    const link = this.wayTo(row, fromTopics);
    return { ...words, picture: row.thumbnailURL, of, name: row.name, link };
  }

  /** The catalogue, with the learner's own rows in the place of those that know nobody. */
  private withOwn({ topics, rows }: TopicData<Row>, own: readonly Row[]): TopicData<Row> {
    const mine = new Map(own.map((row) => [String(row.id), row]));
    const { topicKey: key } = this;
    return {
      topics,
      rows: rows.map((row) => ({ ...row, ...mine.get(String(row.id)), [key]: row[key] })),
      own: new Set(mine.keys()),
    };
  }
}

/** A topic without a parent lies at the top. */
export const readTopics = (answer: unknown): TopicRecord[] =>
  rowsOf<TopicRecord>(answer).map((topic) => ({ ...topic, ParentID: topic.ParentID || 0 }));
