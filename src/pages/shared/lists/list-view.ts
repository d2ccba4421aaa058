import { computed, signal } from '@angular/core';
import { readText } from '@/wire/answers';

/** One way to narrow a list: by something that each row has one value of. */
export interface Filter<T> {
  /** Its key among the choices. */
  name: string;
  /** This and the options' texts are translation keys or finished texts. */
  text: string;
  valueOf: (row: T) => string;
  options: readonly { value: string; text: string }[];
  /** The options are all that there is: a single one narrows no more than all of several do. */
  isComplete?: true;
  /** The values that are chosen at first. */
  usual?: readonly string[];
}

export interface SortOrder<T> {
  name: string;
  text: string;
  /** Gets a list of its own, and may sort it in place. */
  sort: (rows: T[]) => T[];
}

/** How the rows of a list can be narrowed and sorted. */
export interface ListRules<T> {
  /** Rows with the same one are the same thing, and count once. */
  idOf?: (row: T) => unknown;
  /** Stands before the other filters, with a count for each option. */
  status?: Filter<T>;
  /** The counts tell of the rows that show, not of all that the other filters leave. */
  countsShown?: boolean;
  filters: readonly Filter<T>[];
  /** The first one is the usual one. */
  orders: readonly SortOrder<T>[];
}

/** What the learner has chosen to see: values by the filter's name, and the name of an order. */
export interface Choices {
  values: Readonly<Record<string, readonly string[]>>;
  order: string;
}

/** Where choices outlive their page. */
export interface ChoiceStore {
  read(): Choices | null;
  write(choices: Choices): void;
}

/**
 * Rows as the learner wants to see them. Of one filter any chosen value will do. With nothing chosen, or
 * all of several options, it lets every row through, also one with a value that is none of them.
 */
export class ListView<T> {
  readonly all = computed(() => this.rows());
  readonly rules = computed(() => this.rulesNow());
  private readonly chosen = signal<Choices | null>(null);
  readonly choices = computed(() => this.chosen() ?? usualChoices(this.rules()));

  /** What all filters but the status leave. */
  private readonly left = computed(() =>
    narrow(this.all(), this.rules().filters, this.choices().values),
  );
  /** What all filters leave, in no order. */
  readonly fitting = computed(() => {
    const { status } = this.rules();
    return status ? narrow(this.left(), [status], this.choices().values) : this.left();
  });
  readonly shown = computed(() => {
    const { orders } = this.rules();
    const order = orders.find(({ name }) => name === this.choices().order) ?? orders[0];
    const rows = [...this.fitting()];
    return order ? order.sort(rows) : rows;
  });
  /** What the counts tell of. */
  private readonly counted = computed(() => {
    const { countsShown, idOf } = this.rules();
    const rows = countsShown ? this.fitting() : this.left();
    return idOf ? [...new Map(rows.map((row) => [String(idOf(row)), row])).values()] : rows;
  });
  readonly total = computed(() => this.counted().length);
  /** How many rows have each status. */
  readonly counts = computed(() => {
    const { status } = this.rules();
    const counts = new Map(status?.options.map(({ value }) => [value, 0]));
    for (const row of status ? this.counted() : []) {
      const value = status!.valueOf(row);
      const count = counts.get(value);
      if (count !== undefined) counts.set(value, count + 1);
    }
    return counts;
  });

  /** Both are read again whenever a signal in them changes. */
  constructor(
    private readonly rows: () => readonly T[],
    private readonly rulesNow: () => ListRules<T>,
    private readonly store?: ChoiceStore,
  ) {}

  isChosen(filter: Filter<T>, value: string): boolean {
    return this.valuesOf(filter).includes(value);
  }

  valuesOf({ name }: Filter<T>): readonly string[] {
    return this.choices().values[name] ?? [];
  }

  choose({ name }: Filter<T>, values: readonly string[]): void {
    const { choices } = this;
    this.change({ ...choices(), values: { ...choices().values, [name]: values } });
  }

  toggle(filter: Filter<T>, value: string): void {
    const values = new Set(this.valuesOf(filter));
    if (!values.delete(value)) values.add(value);
    this.choose(filter, [...values]);
  }

  sortBy(order: string): void {
    this.change({ ...this.choices(), order });
  }

  reset(): void {
    this.change(usualChoices(this.rules()));
  }

  /** Takes over what was chosen on the page before, or in another visit. */
  restore(): void {
    this.chosen.set(this.store?.read() ?? this.chosen());
  }

  /** Filters that are set otherwise than usual. */
  readonly narrowed = computed(
    () =>
      this.rules().filters.filter((filter) => {
        const [values, usual] = [this.valuesOf(filter), filter.usual ?? []];
        return values.length !== usual.length || values.some((value) => !usual.includes(value));
      }).length,
  );

  private change(choices: Choices): void {
    this.chosen.set(choices);
    this.store?.write(choices);
  }
}

export function usualChoices<T>({ status, filters, orders }: ListRules<T>): Choices {
  const all = status ? [status, ...filters] : filters;
  return {
    values: Object.fromEntries(all.map(({ name, usual }) => [name, usual ?? []])),
    order: orders[0]?.name ?? '',
  };
}

function narrow<T>(
  rows: readonly T[],
  filters: readonly Filter<T>[],
  values: Choices['values'],
): readonly T[] {
  const active = filters
    .map((filter) => ({ filter, wanted: new Set(values[filter.name]) }))
    .filter(({ wanted, filter: { isComplete, options } }) => {
      const isWhole = options.length > (isComplete ? 0 : 1);
      const isAll = isWhole && options.every(({ value }) => wanted.has(value));
      return wanted.size > 0 && !isAll;
    });
  if (active.length === 0) return rows;
  return rows.filter((row) =>
    active.every(({ filter, wanted }) => wanted.has(filter.valueOf(row))),
  );
}

/** By character code, without regard to case. Equal texts keep their order. */
export function sortByName<T>(rows: T[], name: (row: T) => string | null | undefined): T[] {
  return rows
    .map((row) => ({ row, key: readText(name(row)).toLowerCase() }))
    .sort((one, other) => compare(one.key, other.key))
    .map(({ row }) => row);
}

export const compare = (one: string, other: string): number =>
  one < other ? -1 : one > other ? 1 : 0;
