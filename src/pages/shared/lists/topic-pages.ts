import { computed, Directive, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { BaseComponent } from '@/core/base';
import { onArrivals } from '@/core/learning/arrivals';
import type { Id, TopicRecord } from '@/core/learning/courses/course-record';
import { onPageEnter, type PageData } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { isSame } from '@/wire/answers';
import { ListView } from './list-view';
import { type LearningRow, TopicArea, type TopicData, type TopicPageName } from './topic-area';
import type { Tile } from './topic-tile.component';
import { pathTo, progressByTopic, TopicLevel, wayInto } from './topics';

/** What both kinds of page have in common. */
@Directive({ host: { '[class.catalogue_page]': 'isCatalogue' } })
abstract class TopicPage<Row extends LearningRow> extends BaseComponent {
  protected readonly area = inject<TopicArea<Row>>(TopicArea);
  protected readonly route = inject(ActivatedRoute);

  readonly isCatalogue = this.area.isCatalogue;
  private readonly params = toSignal(this.route.paramMap, { requireSync: true });
  /** The topic that the page shows; 0 at the top. The topics in it open on the same page. */
  readonly topicId = computed((): Id => routeId(this.params(), 'topicID') || 0);

  protected readonly data: PageData<TopicData<Row>>;
  protected readonly now = computed(
    (): TopicData<Row> =>
      this.area.onPhone ?? this.data.value() ?? this.area.held ?? { topics: [], rows: [] },
  );
  /** The way to the topic, from the top. */
  protected readonly way = computed(() => pathTo(this.now().topics, this.topicId()));
  protected readonly heading = computed(() => this.way().at(-1)?.Topic_Name ?? this.area.title);
  /** The catalogue knows nobody's standing. */
  protected readonly rules = this.isCatalogue
    ? { ...this.area.rules, status: undefined }
    : this.area.rules;

  constructor(page: TopicPageName) {
    super();
    this.data = onPageEnter(this.area.pages[page], () => this.area.load(page));
    // Below a page with more to tell, the list waits, and is read when the learner comes back to it.
    onArrivals(() => this.route.snapshot.firstChild || this.data.again());
    let isLogged = false;
    onPageEnter(() => {
      this.area.entered?.(this.topicId());
      // Coming back up to the topics is no new visit.
      if (page === 'list' || !isLogged) this.area.log(this.area.pages[page].opened);
      isLogged = true;
    });
    effect(() => {
      const way = this.way();
      // A page below this one lays its own trail.
      if (this.now().topics.length > 0 && !this.route.firstChild) untracked(() => this.shown(way));
    });
  }

  /** What a phone holds stays without a network. */
  protected refresh(): void {
    this.area.refresh?.();
    if (this._base._commonService.isOnLine()) return;
    this._base._modalService.error('Please check Internet');
  }

  /** The rows are there, or have come anew. */
  protected abstract shown(way: TopicRecord[]): void;
}

/** Where the things of an area are found: its topics, one level at a time. Draws `topics-page.html`. */
@Directive()
export abstract class TopicsPage<Row extends LearningRow> extends TopicPage<Row> {
  private readonly topicOf = (row: Row) => this.area.topicOf(row);
  private readonly level = computed(
    () => new TopicLevel(this.now().topics, this.topicId(), this.topicOf),
  );
  protected readonly list = new ListView(
    () => this.level().rowsBelow(this.now().rows),
    () => this.rules,
    this.area.choices,
  );
  private readonly progress = computed(() => this.count((row) => this.area.isDone(row)));
  private readonly downloads = computed(() => this.count((row) => !!this.area.isOnPhone?.(row)));
  protected readonly tiles = computed((): Tile[] =>
    this.level()
      .topicsWith(this.list.fitting(), this.list.choices().order)
      .map((topic, at) => ({
        topic,
        at,
        link: wayInto(topic, this.topicId(), this.area.listPath, this.encrypt),
        progress: this.isCatalogue ? undefined : this.progress().get(String(topic.Topic_ID)),
        onPhone: this.downloads().get(String(topic.Topic_ID))?.done,
      })),
  );
  protected readonly idOf = ({ topic }: Tile) => topic.Topic_ID;
  /** The first page that learners see of the area. */
  protected readonly isStart = this.topicId() === 0 && !this.isCatalogue;
  protected readonly lead = computed(() => this.area.leadCard(this.now().rows, true));

  constructor() {
    super('topics');
    // The filters go down with the learner.
    if (this.topicId() !== 0) this.list.restore();
    else this.list.reset();
    onPageEnter(() => {
      if (this.topicId() === 0) this.area.trail.showRoot();
    });
  }

  protected readonly encrypt = (id: string): string => this._base._encryptedStorage.encrypt(id);

  protected override shown(way: TopicRecord[]): void {
    if (this.topicId() !== 0) this.area.trail.show(way);
  }

  /** The learner has pressed a tile. */
  protected chosen(): void {
    // Its link leads on.
  }

  private count(isCounted: (row: Row) => boolean) {
    return progressByTopic(this.now().topics, this.now().rows, this.topicOf, isCounted);
  }
}

/** All that lies in one topic. Draws `topic-list-page.html`. */
@Directive()
export abstract class TopicListPage<Row extends LearningRow> extends TopicPage<Row> {
  protected readonly list = new ListView(
    () => this.now().rows.filter((row) => isSame(this.area.topicOf(row), this.topicId())),
    () => this.rules,
    this.area.choices,
  );
  protected readonly idOf = ({ id }: Row) => id;
  protected readonly lead = computed(() => this.area.leadCard(this.list.all()));
  /** What the learner is being enrolled in. */
  protected readonly enrolling = signal<Id | null>(null);

  constructor() {
    super('list');
    this.list.restore();
  }

  protected canEnrol(row: Row): boolean {
    const isOwn = this.now().own?.has(String(row.id)) ?? true;
    return !isOwn && this.area.canEnrol(row);
  }

  protected async enrol(id: Id): Promise<void> {
    this.enrolling.set(id);
    try {
      const domainId = await this._base._commonService.isAppInitialized();
      const problem = await this.area.enrol(domainId, id);
      if (problem) this._base._modalService.error(problem);
      else await this.data.again();
    } finally {
      this.enrolling.set(null);
    }
  }

  protected override shown(way: TopicRecord[]): void {
    const topic = way.at(-1);
    if (!topic) return;
    const url = this.route.snapshot.url.join('/');
    this.area.trail.show(way.slice(0, -1), { label: topic.Topic_Name, url });
  }
}
