import { DestroyRef, inject, Injectable } from '@angular/core';
import { BaseComponentHelper } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import { Turns } from '@/core/files/turns';
import { bookmarkAction } from '@/core/learning/paths/bookmark';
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
  private readonly server = inject(IndexDataService);
  private readonly state = inject(HomeState);
  /** What the server holds since a click, by the path's id. */
  private readonly held = new Map<string, boolean>();
  private readonly turns = new Turns();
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

  /** Shows at once what the click asks for, and tells what the server then holds. */
  bookmarkObject(row: HomePanelRow): Promise<void> {
    this.state.mark(row, !this.state.isBookmarked(row));
    // The server only turns a bookmark over, so one change waits for the other.
    return this.turns.take(() => this.settle(row));
  }

  private async settle(row: HomePanelRow): Promise<void> {
    const { _alertService } = this.base;
    const wanted = this.state.isBookmarked(row);
    const id = String(row.id);
    let isHeld = this.held.get(id) ?? this.state.cameMarked(row);
    let isSent = true;
    if (isHeld !== wanted) {
      isSent = await this.toggle(row);
      // It can have arrived although the answer got lost.
      isHeld = (await this.readBack(row)) ?? (isSent ? wanted : isHeld);
      this.held.set(id, isHeld);
    }
    // Whoever has changed their mind meanwhile hears of that click.
    if (this.state.isBookmarked(row) !== wanted) return;
    this.state.mark(row, isHeld);
    if (!isSent && isHeld !== wanted) _alertService.error('BOOKMARK_FAILED');
    else _alertService.success(isHeld ? 'BOOKMARK_ADDED' : 'BOOKMARK_REMOVED');
  }

  /** False: nobody knows whether it has arrived. */
  private async toggle({ id, type }: HomePanelRow): Promise<boolean> {
    const action = bookmarkAction(this.base._appSessionObject.domainId, type, id);
    return answerOf(this.server.postBookmarkData(action)).then(
      () => true,
      () => false,
    );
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
