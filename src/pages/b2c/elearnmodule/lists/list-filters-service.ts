/*
 * Holds the filters in one signal and writes the whole state to EncryptedStorage after each change
 * made through its methods. The signal starts at noFilters; stored filters come in only when
 * getFilterDataFromLocalStorage is called.
 */
import { inject, Injectable, signal } from '@angular/core';
import { EncryptedStorage } from '@/appservices';
import { noFilters, type ListFilterState, type SortKey } from './list-filters';

const store = 'elearn_save_filter_obj';

/** The filters of one page. The course list takes over those of the topics page. */
@Injectable()
export class ListFilters {
  private readonly storage = inject(EncryptedStorage);
  readonly state = signal<ListFilterState>(noFilters);

  /**
   * Flag and text must change together: the bar reads the flag, filterByStatus the text.
   */
  setFilterNS(isNotStarted: boolean): void {
    this.change({ isNotStarted, notAttempt: isNotStarted ? 'NOTSTARTED' : '' });
  }

  /** Courses in progress. */
  setFilterFailed(isfailed: boolean): void {
    this.change({ isfailed, failed: isfailed ? 'In Progress' : '' });
  }

  setFilterPassed(isCompleted: boolean): void {
    this.change({ isCompleted, passed: isCompleted ? 'Completed' : '' });
  }

  /**
   * Clears the three statuses only; levels, availability and order stay.
   */
  showEveryStatus(): void {
    const { notAttempt, failed, passed, isNotStarted, isfailed, isCompleted } = noFilters;
    this.change({ notAttempt, failed, passed, isNotStarted, isfailed, isCompleted });
  }

  onSortBySelected(sortby_filter: SortKey): void {
    this.change({ sortby_filter });
  }

  applyFilters(levelsAndDates: Partial<ListFilterState>): void {
    this.change(levelsAndDates);
  }

  resetFilters(): void {
    this.change(noFilters);
  }

  saveFiltersInLocalStorage(): void {
    this.storage.set(store, JSON.stringify(this.state()));
  }

  /**
   * With nothing stored, 'null' is parsed and the state stays. Otherwise the stored object
   * replaces the state whole, without merging.
   */
  getFilterDataFromLocalStorage(): void {
    const stored = JSON.parse(this.storage.read(store) || 'null') as ListFilterState | null;
    if (stored) this.state.set(stored);
  }

  /**
   * Builds a new object, because a signal does not report a change when it gets the same reference
   * back.
   */
  private change(part: Partial<ListFilterState>): void {
    this.state.update((state) => ({ ...state, ...part }));
    this.saveFiltersInLocalStorage();
  }
}
