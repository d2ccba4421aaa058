import { DestroyRef, inject, Injectable } from '@angular/core';
import { BaseComponentHelper } from '@/core/base';
import { bookmarkAction } from '@/core/learning/paths/bookmark';
import { Bookmarks } from '@/pages/shared/paths/paths.exports';
import { HomeState } from './home-state';
import { IndexDataService } from './index-data-service';
import type { HomePanelRow } from './panels';

/** How long one answer may hold up the next question, in milliseconds. */
const patience = 300;
/** The server tells of no more. */
const mostBookmarks = 6;

/** Fills the home's panels, and sets their bookmarks. */
@Injectable()
export class HomePanels {
  private readonly base = inject(BaseComponentHelper);
  private readonly bookmarks = inject(Bookmarks);
  private readonly server = inject(IndexDataService);
  private readonly state = inject(HomeState);
  private isHere = true;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isHere = false));
  }

  /**
   * Asks for one panel after the other, and shows each as soon as it is there. A server that fails is
   * asked for no more until the learner wants it; then for what is missing.
   */
  async getHomepageData(): Promise<void> {
    const { hasFailed, isLoading, lists } = this.state;
    isLoading.set(true);
    const asked: Promise<void>[] = [];
    for (const { data } of lists.filter((list) => !list.data.value())) {
      const answer = data.load();
      asked.push(answer);
      await Promise.race([answer, new Promise((go) => setTimeout(go, patience))]);
      if (hasFailed() || !this.isHere) break;
    }
    await Promise.all(asked);
    isLoading.set(false);
  }

  bookmarkObject(row: HomePanelRow): Promise<void> {
    const action = bookmarkAction(this.base._appSessionObject.domainId, row.type, row.id);
    return this.bookmarks.press({
      id: row.id,
      isMarked: this.state.isBookmarked(row),
      show: (isMarked) => this.state.mark(row, isMarked),
      turnOver: () => this.server.postBookmarkData(action),
      readBack: () => this.readBack(row),
    });
  }

  /** Whether the path is among the learner's bookmarks; undefined when there may be more than are told. */
  private async readBack({ id }: HomePanelRow): Promise<boolean | undefined> {
    const bookmarks = this.state.list('BOOKMARKED');
    await bookmarks.load();
    const rows = bookmarks.value();
    if (!rows || bookmarks.failed()) return undefined;
    return rows.some((row) => row.id === id) || (rows.length < mostBookmarks ? false : undefined);
  }
}
