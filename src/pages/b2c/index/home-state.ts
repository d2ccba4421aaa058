import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { Latest } from '@/core/latest';
import type { BannerRecord } from '@/pages/shared/banner/banner.exports';
import { rowsOf } from '@/wire/answers';
import { IndexDataService } from './index-data-service';
import {
  type Answers,
  type HomePanelRow,
  isMarked,
  leadOf,
  type PanelKey,
  panels,
  shownPanels,
} from './panels';

/** What the consumers' home shows. */
@Injectable()
export class HomeState {
  private readonly base = inject(BaseComponentHelper);
  private readonly server = inject(IndexDataService);

  readonly bannerData = signal<readonly BannerRecord[]>([]);
  /** In the order in which the server is asked for them. */
  readonly lists = panels.map((panel) => ({
    key: panel.key,
    data: new Latest(() => this.ask(panel)),
  }));
  /** More of them are on their way. */
  readonly isLoading = signal(true);
  readonly hasFailed = computed(() =>
    this.lists.some(({ data }) => data.failed() && !data.value()),
  );
  /** What the learner has marked here and unmarked, by the path's id: it holds for every panel. */
  readonly marks = signal<ReadonlyMap<string, boolean>>(new Map());
  /** What is still to be answered and rated stands over the page. */
  readonly isFeedbackVisible = signal(false);

  private readonly answers = computed(
    () => Object.fromEntries(this.lists.map(({ key, data }) => [key, data.value()])) as Answers,
  );
  readonly lead = computed(() => leadOf(this.answers(), this.isLoading()));
  /** Without rows a panel waits for its answer. What was opened last stands above its panel already. */
  readonly panels = computed(() => {
    const lead = this.lead();
    const isElsewhere = (key: PanelKey, row: HomePanelRow) =>
      key === 'RECENTACCESS' && row === lead?.row;
    return shownPanels
      .map((panel) => ({
        ...panel,
        rows: this.answers()[panel.key]?.filter((row) => !isElsewhere(panel.key, row)),
      }))
      .filter(({ rows }) => (rows ? rows.length > 0 : this.isLoading()));
  });

  list(key: PanelKey): Latest<HomePanelRow[]> {
    return this.lists.find((list) => list.key === key)!.data;
  }

  isBookmarked(row: HomePanelRow): boolean {
    return this.marks().get(String(row.id)) ?? this.cameMarked(row);
  }

  /** Not every panel's rows tell of their bookmark. */
  cameMarked({ id, ...row }: HomePanelRow): boolean {
    return isMarked(row) || !!this.answers().BOOKMARKED?.some((marked) => marked.id === id);
  }

  mark({ id }: HomePanelRow, isMarked: boolean): void {
    this.marks.update((marks) => new Map(marks).set(String(id), isMarked));
  }

  private async ask({ ask, operation }: (typeof panels)[number]): Promise<HomePanelRow[]> {
    const { _appSessionObject, _globalErrorHandler } = this.base;
    try {
      return rowsOf(await firstValueFrom(this.server[ask](_appSessionObject.domainId)));
    } catch (error) {
      const place = ['IndexModule', 'IndexComponent', `getHomepageData-${operation}`] as const;
      _globalErrorHandler.logError(error, ...place);
      throw error;
    }
  }
}
