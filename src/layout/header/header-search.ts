import { Injectable, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { CommonService, ModalService, MultiTenancy } from '@/appservices';
import { inAdminArea } from '@/core/navigation/page-address';
import { GlobalSearchWrapper } from '@/core/navigation/search';
import { moduleAddress } from '@/core/navigation/start-page';
import { activityLog } from '@/logging/activity-log';
import * as StoredKeys from '@/core/session/stored-keys';
import { matching, suggestionsOf, type SearchSuggestion } from './header-rules';
import { HeaderState } from './header-state';

/** The one search field of the regular mode, with what was searched before. */
@Injectable()
export class HeaderSearch {
  private readonly common = inject(CommonService);
  private readonly record = activityLog({
    type: 'GLOBALSEARCH',
    section: 'GLOBALSEARCH',
    action: 'SEARCH',
    message: '',
    alert: 'GLOBALSEARCH',
    status: 'SEARCH',
  });
  private readonly modal = inject(ModalService);
  private readonly router = inject(Router);
  private readonly state = inject(HeaderState);
  private readonly tenancy = inject(MultiTenancy);
  private readonly wrapper = inject(GlobalSearchWrapper);

  readonly txtsearch = signal('');
  readonly source = signal<SearchSuggestion[]>([]);
  /** What was typed, as against a suggestion that the arrow keys have put into the field. */
  private readonly typed = signal('');
  readonly suggestions = computed(() => matching(this.source(), this.typed()));
  readonly isOpen = signal(false);
  /** The suggestion that the arrow keys have reached, or -1. */
  readonly active = signal(-1);
  private isEntered = false;
  /** What was asked last, and whether it still leads to the page that answers. */
  private asked = '';
  private isOnWay = false;

  async getSearchHistory(domainID: string): Promise<void> {
    this.source.set(suggestionsOf(await firstValueFrom(this.common.getSearchHistory(domainID))));
  }

  async showHistoryList(): Promise<void> {
    this.isEntered = true;
    if (this.state.pane() !== 'search') this.state.pane.set(null);
    if (inAdminArea() || !this.state.plan().hasHistory) return;
    try {
      await this.getSearchHistory(this.state.domainID());
    } catch {
      return;
    }
    this.isOpen.set(this.isEntered && this.suggestions().length > 0);
  }

  leave(): void {
    this.isEntered = false;
    this.isOpen.set(false);
  }

  handleFilter(text: string): void {
    this.txtsearch.set(text.trim());
    this.typed.set(text.trim());
    this.active.set(-1);
    this.isOpen.set(this.suggestions().length > 0);
  }

  keyDownFunction(event: KeyboardEvent): void {
    const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 };
    const step = steps[event.key];
    if (step) {
      event.preventDefault();
      this.walk(step);
    } else if (event.key === 'Enter') {
      event.preventDefault();
      if (this.txtsearch()) void this.search();
      else this.isOpen.update((open) => !open && this.suggestions().length > 0);
    } else if (event.key === 'Escape' && this.isOpen()) {
      event.stopPropagation();
      this.isOpen.set(false);
    }
  }

  selectEvent(suggestion: SearchSuggestion): void {
    this.txtsearch.set(suggestion.name);
    void this.search();
  }

  /** The word stands in the field as long as the learner sees what it has found. */
  follow(): void {
    if (inAdminArea() || this.isOnWay) return;
    if (this.isOnPage(false)) this.replay();
    else if (this.txtsearch() === this.asked) this.fill('');
  }

  /** Whoever comes to the search page by another way, or loads it anew, finds what it showed before. */
  replay(): void {
    try {
      const text: unknown = JSON.parse(localStorage.getItem(StoredKeys.search) || '""');
      if (typeof text !== 'string' || !text) return;
      this.fill(text);
      void this.search();
    } catch {
      localStorage.removeItem(StoredKeys.search);
    }
  }

  async search(): Promise<void> {
    const text = this.txtsearch().trim();
    if (!text) return;
    this.isOpen.set(false);
    if (this.state.pane() === 'search') this.state.pane.set(null);
    setTimeout(() => this.record({ object: text }), 1000);
    if (!this.common.isOnLine()) {
      this.modal.error(this.state.plan().offline);
      return;
    }
    const admin = inAdminArea();
    if (!this.isOnPage(admin)) {
      const area = admin ? 'admin' : this.tenancy.currentDomainModel;
      const page = moduleAddress(area, admin ? 'search' : this.state.plan().searchPage);
      this.isOnWay = true;
      await this.router.navigateByUrl(`/${page}`).catch(() => false);
      // Another search may have overtaken this one.
      this.isOnWay = this.router.currentNavigation() !== null;
      if (!this.isOnPage(admin)) return;
    }
    this.wrapper.searchOnOpen(text);
    this.asked = text;
    if (!admin) localStorage.setItem(StoredKeys.search, JSON.stringify(text));
  }

  private fill(text: string): void {
    this.txtsearch.set(text);
    this.typed.set(text);
  }

  private isOnPage(admin: boolean): boolean {
    const page = this.router.url.split(/[?#]/)[0]!.split('/').at(-1)!;
    return (admin ? ['search'] : ['global', 'globalsearch']).includes(page);
  }

  private walk(step: number): void {
    const found = this.suggestions();
    if (found.length === 0) return;
    this.isOpen.set(true);
    // One place more than there are suggestions: what was typed.
    const at = (this.active() + 1 + step + found.length + 1) % (found.length + 1);
    this.active.set(at - 1);
    this.txtsearch.set(found[at - 1]?.name ?? this.typed());
  }
}
