/*
 * Turns the filters of a `ListView` into controls. The bar keeps no choices of its own: it reads
 * them, with their counts, from the list that it is given and hands new ones back to that same
 * list, so whoever else holds the list works from the same choices.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '@/ui/icon.component';
import { MultiSelectComponent } from '@/ui/multi-select.component';
import { PopoverComponent } from '@/ui/popover.component';
import type { Filter, ListView } from './list-view';

/** More options than these become a list that one can search. */
const boxes = 6;

/** Above a list: which rows to show, and in which order. */
@Component({
  selector: 'app-filter-bar',
  imports: [IconComponent, MultiSelectComponent, PopoverComponent, TranslatePipe],
  templateUrl: './filter-bar.component.html',
  styleUrl: './filter-bar.component.css',
})
export class FilterBarComponent<T> {
  readonly list = input.required<ListView<T>>();
  /** A newer list is on its way. */
  readonly busy = input(false);
  readonly refresh = output();

  /**
   * A list without a status filter yields no entries, and the callback then never runs, which is
   * why `status!` holds inside it. A status that the counts don't mention shows 0.
   */
  protected readonly statuses = computed(() => {
    const list = this.list();
    const { status } = list.rules();
    return (status?.options ?? []).map(({ value, text }) => ({
      value,
      text,
      count: list.counts().get(value) ?? 0,
      isOn: list.isChosen(status!, value),
    }));
  });
  /**
   * Also true when there are no statuses at all.
   */
  protected readonly showsAll = computed(() => this.statuses().every(({ isOn }) => !isOn));

  /**
   * Six options still count as short; the seventh makes the filter long.
   */
  protected isLong({ options }: Filter<T>): boolean {
    return options.length > boxes;
  }

  protected readonly optionText = (option: Filter<T>['options'][number]) => option.text;

  protected chosenOptions(filter: Filter<T>): Filter<T>['options'][number][] {
    return filter.options.filter(({ value }) => this.list().isChosen(filter, value));
  }

  /**
   * The list takes bare values, so the options lose their texts here.
   */
  protected choose(filter: Filter<T>, options: Filter<T>['options']): void {
    this.list().choose(
      filter,
      options.map(({ value }) => value),
    );
  }
}
