/*
 * Draws the bar from two sources: the counts the parent hands in, and the state signal of the
 * injected ListFilters. Each choice goes to a method of that service, which replaces the state,
 * and the computed values here follow from it. The bar keeps no choice of its own, so whatever
 * else reads the same ListFilters sees the same filters.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PopoverComponent } from '@/ui/popover.component';
import { noFilters, type SortKey, type StatusCounts } from './list-filters';
import { ListFilters } from './list-filters-service';

/** Above a list of topics or courses: which of them to show, and in which order. */
@Component({
  selector: 'app-filter-bar',
  imports: [PopoverComponent, TranslatePipe],
  templateUrl: './filter-bar.component.html',
  styleUrl: './filter-bar.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterBarComponent {
  readonly counts = input.required<StatusCounts>();
  /** The catalogue's course list counts, but does not filter by status. */
  readonly onlyCounts = input(false);
  readonly refresh = output();

  protected readonly filters = inject(ListFilters);
  protected readonly state = this.filters.state;

  /**
   * The flags are optional in ListFilterState, so `!!` turns a missing one into false. Courses in
   * progress go by the names isfailed and failedCount.
   */
  protected readonly statuses = computed(() => {
    const { isNotStarted, isfailed, isCompleted } = this.state();
    const { notStartedCount, failedCount, completedCount } = this.counts();
    return [
      {
        text: 'NOTSTARTED',
        count: notStartedCount,
        on: !!isNotStarted,
        set: (on: boolean) => this.filters.setFilterNS(on),
      },
      {
        text: 'INPROGRESS',
        count: failedCount,
        on: !!isfailed,
        set: (on: boolean) => this.filters.setFilterFailed(on),
      },
      {
        text: 'COMPLETED',
        count: completedCount,
        on: !!isCompleted,
        set: (on: boolean) => this.filters.setFilterPassed(on),
      },
    ];
  });
  /**
   * Counts of 3, 2 and 1 give 6, whichever boxes are ticked.
   */
  protected readonly total = computed(() =>
    this.statuses().reduce((sum, { count }) => sum + count, 0),
  );
  /**
   * True when no box is ticked, which filterByStatus takes as no limit on status.
   */
  protected readonly showsAll = computed(() => this.statuses().every(({ on }) => !on));

  /**
   * Each name must be a key of ListFilterState: `as const` keeps the names literal, so that
   * `narrowed` can look them up in the state and in noFilters. All five start as true, so
   * unticking BEGINNER and EXPIRED makes `narrowed` 2.
   */
  protected readonly groups = [
    {
      text: 'LEVEL',
      choices: [
        { text: 'BEGINNER', name: 'beginner_level_filter' },
        { text: 'INTERMEDIATE', name: 'intermediate_level_filter' },
        { text: 'ADVANCED', name: 'advanced_level_filter' },
      ],
    },
    {
      text: 'AVAILABILITY',
      choices: [
        { text: 'AVAILABLE', name: 'availability_filter' },
        { text: 'EXPIRED', name: 'expired_filter' },
      ],
    },
  ] as const;
  /** How many of the choices in the panel differ from the usual ones. */
  protected readonly narrowed = computed(
    () =>
      this.groups
        .flatMap(({ choices }) => [...choices])
        .filter(({ name }) => this.state()[name] !== noFilters[name]).length,
  );

  /**
   * The cast checks nothing at run time, so the option values in the template must be SortKey
   * texts.
   */
  protected sort(event: Event): void {
    this.filters.onSortBySelected((event.target as HTMLSelectElement).value as SortKey);
  }

  /**
   * Unticking EXPIRED passes { expired_filter: false }, and the other filters stay as they are.
   */
  protected choose(name: string, event: Event): void {
    this.filters.applyFilters({ [name]: (event.target as HTMLInputElement).checked });
  }
}
