import { computed, DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import type { PageKeys } from '@/logging/tables/page-keys';
import { ActionLog } from '../action-log';
import type { CourseData, Id } from '@/core/learning/courses/course-record';
import { inCatalogue } from '@/core/learning/courses/elearn-requests';
import { CourseLists } from './course-lists';
import { CourseTrail } from './course-trail';
import { ListFilters } from './list-filters-service';
import type { ListNotice } from './list-notice.component';

/** What the topics page and the course list have in common: both load anew each time they show. */
@Directive()
export abstract class ListPage extends BaseComponent {
  private readonly destroyed = inject(DestroyRef);
  protected readonly lists = inject(CourseLists);
  protected readonly log = inject(ActionLog);
  protected readonly route = inject(ActivatedRoute);
  protected readonly trail = inject(CourseTrail);
  protected readonly filters = inject(ListFilters);

  readonly isCatalogue = inCatalogue();
  protected readonly data = signal<CourseData>({ topics: [], courses: [] });
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  /** A page below this one is open in its place. */
  protected readonly isCovered = signal(false);

  /** What stands in the list's place; null when it has rows. */
  protected readonly notice = computed((): ListNotice | null => {
    const state = this.state();
    if (state !== 'shown') return state;
    if (this.hasRows()) return null;
    return this.hasCourses() ? 'no match' : 'empty';
  });

  /** Where the learner was when they opened a page below this one. */
  private left: { scrollY: number; focused: HTMLElement } | null = null;

  protected constructor(
    private readonly kind: 'topics' | 'courses',
    page: PageKeys,
    pageView: string,
  ) {
    super();
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'click',
      ({ target }) => {
        const focused = (target as HTMLElement).closest('a');
        this.left = focused && { scrollY, focused };
      },
      { capture: true },
    );
    onPageEnter(() => {
      const { _commonService, _loggingService, _navigation } = this._base;
      _navigation.route = this.route;
      // Whichever course opens next, no learning path has led to it.
      localStorage.removeItem('launchedFromLP');
      // The page shows by itself that it loads.
      _commonService.isContinueLoading = false;
      _commonService.showMainUI(true);
      if (this.left) setTimeout(() => this.returnTo(this.left!));
      _loggingService.savePageSession(page);
      _loggingService.setPageEventslog(pageView);
      this.entered();
      void this.load();
    });
  }

  /** Rows behind the filters, and courses before them. */
  protected abstract hasRows(): boolean;
  protected abstract hasCourses(): boolean;
  protected abstract entered(): void;
  protected abstract loaded(): void;
  protected abstract logFailure(error: unknown): void;

  /** Shows what another page has just loaded until the answer is there. */
  protected async load(): Promise<void> {
    const { held } = this.lists;
    if (this.state() !== 'shown' && held) this.show(held);
    else if (this.state() === 'failed') this.state.set('loading');
    try {
      this.show(await this.lists.load(this.kind));
    } catch (error) {
      this.logFailure(error);
      if (this.state() !== 'shown') this.state.set('failed');
    }
  }

  protected SyncedAlldata(): void {
    if (this._base._commonService.isOnLine()) void this.load();
    else alert('Please check Internet');
  }

  protected answerNotice(): void {
    if (this.state() === 'failed') void this.load();
    else this.filters.resetFilters();
  }

  protected topicOfRoute(): Id {
    return routeId(this.route.snapshot.paramMap, 'topicID') || 0;
  }

  private returnTo({ scrollY, focused }: { scrollY: number; focused: HTMLElement }): void {
    window.scrollTo({ top: scrollY, behavior: 'instant' });
    focused.focus({ preventScroll: true });
  }

  private show(data: CourseData): void {
    this.data.set(data);
    this.state.set('shown');
    if (!this.isCovered() && !this.destroyed.destroyed) this.loaded();
  }
}
