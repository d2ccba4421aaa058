/*
 * Lists the public learning paths and keeps heading and SEO data in step with the chosen topic.
 * The topic id in the address is decrypted into a topic name, which is set as a filter on the
 * list. From the filter and the loaded rows the topic is computed; an effect then loads its texts,
 * and a second one hands their tags on. The rows are the signal of PublicReader itself, so a
 * changed card is written back there.
 */
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { ListsModule, ListView } from '@/pages/shared/lists/lists.module';
import { type PathListRow, pathListRules } from '@/pages/shared/paths/paths.exports';
import { PublicReader } from '../public-reader';
import type { PublicPath } from '@/pages/b2c/consumerservices/public-calls.exports';
import { WayHomeComponent } from '../way-home.component';
import { PublicPathCardComponent } from './public-path-card.component';
import type { PathStanding } from './investor-rating.component';
import { topicTexts } from './topic-texts';

/** The public learning paths. The address may name the topic to begin with. */
@Component({
  selector: 'app-lplisting',
  imports: [ListsModule, PublicPathCardComponent, WayHomeComponent],
  template: `
    <app-way-home />
    <app-list-page [heading]="heading()" [data]="data" [list]="list" [notices]="notices">
      <ng-template [appRows]="list.shown()" [idOf]="idOf" let-path>
        <app-public-path-card [path]="path" (rated)="changeCard(path, $event)" />
      </ng-template>
    </app-list-page>
  `,
})
export class InvestorLpListingComponent extends BaseComponent {
  private readonly reader = inject(PublicReader);

  protected readonly data = this.reader.paths;
  private readonly rows = computed(() => this.data.value() ?? []);
  private readonly contentTypes = signal<string[]>([]);
  protected readonly list = new ListView<PathListRow>(this.rows, () =>
    pathListRules(this.rows(), this.contentTypes(), true),
  );
  protected readonly notices = {
    empty: { heading: 'NO_PUBLIC_PATHS', text: 'NO_PUBLIC_PATHS_TEXT', action: '' },
    'no match': { heading: 'NOTHING_MATCHES', text: 'NOTHING_MATCHES_TEXT', action: 'ALL_PATHS' },
    failed: { heading: 'PUBLIC_PATHS_FAILED' },
  };

  /** The first of the chosen topics; none where every topic shows. */
  private readonly topic = computed(
    () => {
      // Before there are any options, every() is true for the empty list, so no topic is named
      // yet.
      const { options } = this.topics();
      const chosen = this.list.valuesOf(this.topics());
      if (options.every(({ value }) => chosen.includes(value))) return undefined;
      // With options A, B and C and B and C chosen, this finds the first row of B. Topics count as
      // equal by name, so a row that changeCard has replaced does not load the same texts again.
      return this.rows().find(({ TopicName }) => TopicName === chosen[0]);
    },
    { equal: (one, other) => one?.TopicName === other?.TopicName },
  );
  private readonly texts = new Latest(async ({ TopicName, Ref_Topic_ID }: PublicPath) =>
    topicTexts(await this.reader.topicTexts(Ref_Topic_ID ?? 0), TopicName!),
  );
  /**
   * The topic is asked first because the texts of an earlier one may still be held once all topics
   * show. Until there is a heading among the texts, the topic's own name serves.
   */
  protected readonly heading = computed(() => {
    const topic = this.topic();
    return topic ? (this.texts.value()?.heading ?? topic.TopicName!) : 'LEARNINGPATH';
  });
  protected readonly idOf = ({ REF_LP_ID }: PathListRow) => REF_LP_ID;

  constructor() {
    super();
    onPageEnter({ key: PageKeys.PG_B2C_USER_ABOUTUS, view: 'evt_vpv_tracking_aboutus' }, async () =>
      this.contentTypes.set(await this.reader.contentTypes()),
    );
    // paramMap gives the current parameters on subscribing and again when only the topic in the
    // address changes, as the router then keeps this component.
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((params) => this.begin(params.get('TopicId') ?? ''));
    effect(() => {
      const topic = this.topic();
      // untracked keeps signals read inside load from becoming triggers of this effect; only a
      // change of topic should start it.
      if (topic) untracked(() => void this.texts.load(topic));
    });
    effect(() => {
      const { tags } = this.texts.value() ?? {};
      if (tags) this._base._commonService.addSEOData(...(tags as [string, string, string]));
    });
  }

  /**
   * Looked up on each call, since the rules are made from the rows and content types and change
   * with them. pathListRules must supply a filter named 'topic'; topic and begin both rely on it.
   */
  private topics() {
    return this.list.rules().filters.find(({ name }) => name === 'topic')!;
  }

  private begin(TopicId: string): void {
    const topic = this.topicIn(TopicId);
    // '0', which the home page's link to all paths carries, clears the choice; any other text is
    // taken as a topic name.
    this.list.choose(this.topics(), topic === '0' ? [] : [topic]);
    void this.reader.loadPaths();
  }

  /** A damaged address shows all topics. */
  private topicIn(TopicId: string): string {
    // decrypt may throw on a text it can't read; the '0' returned then means no choice to begin.
    try {
      return this._base._encryptedStorage.decrypt(TopicId);
    } catch {
      return '0';
    }
  }

  /** The card changes where it stands. */
  protected changeCard({ REF_LP_ID }: PathListRow, standing: PathStanding): void {
    // Makes a new array and a new object for the matching row, so the computed values that depend
    // on it notice. The other rows stay the same objects, and a list that has not loaded stays as
    // it is.
    this.data.value.update((rows) =>
      rows?.map((row) => (row.REF_LP_ID === REF_LP_ID ? { ...row, ...standing } : row)),
    );
  }
}
