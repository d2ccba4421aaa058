import { computed, signal } from '@angular/core';

type Texts<Name extends string> = Record<Name, string>;
/** What is wrong, by field, as translation keys or finished texts. */
export type Mistakes<Name extends string> = Partial<Texts<Name>>;

/**
 * What stands in a form, and what is wrong with it. A mistake shows once somebody has left its field,
 * or has tried to send the form. What the server objects to shows at once, until that field changes.
 */
export class FormEntries<Name extends string> {
  readonly values;
  private readonly broken;
  private readonly objections = signal<Mistakes<Name>>({});
  private readonly left = signal<ReadonlySet<Name>>(new Set());
  private readonly tried = signal(false);
  private readonly typed = new Set<Name>();

  readonly mistakes = computed((): Mistakes<Name> => {
    const [broken, objections, values] = [this.broken(), this.objections(), this.values()];
    const shown = (name: Name) => this.tried() || (this.left().has(name) && values[name] !== '');
    const names = Object.keys(values) as Name[];
    const texts = names.map((name) => [name, (shown(name) && broken[name]) || objections[name]]);
    return Object.fromEntries(texts.filter(([, text]) => text)) as Mistakes<Name>;
  });

  /** `rules` may read signals. */
  constructor(
    private readonly start: Texts<Name>,
    rules: (values: Texts<Name>) => Mistakes<Name>,
  ) {
    this.values = signal(start);
    this.broken = computed(() => rules(this.values()));
  }

  type(name: Name, value: string): void {
    this.typed.add(name);
    this.put({ [name]: value } as Mistakes<Name>);
  }

  leave(name: Name): void {
    this.left.update((left) => new Set(left).add(name));
  }

  put(values: Mistakes<Name>): void {
    this.values.update((old) => ({ ...old, ...values }));
    this.objections.update((old) => {
      const kept = Object.entries(old).filter(([name]) => !(name in values));
      return Object.fromEntries(kept) as Mistakes<Name>;
    });
  }

  /** What somebody has typed, and not what was known. */
  written(): string[] {
    return [...this.typed].map((name) => this.values()[name]);
  }

  /** Fills in what is known, but nothing over what somebody has typed. */
  offer(values: Mistakes<Name>): void {
    const free = Object.entries(values).filter(([name]) => !this.typed.has(name as Name));
    this.put(Object.fromEntries(free) as Mistakes<Name>);
  }

  /** `asked`: what stood in the form when the server was asked. A newer entry is none of its concern. */
  object(name: Name, text: string, asked = this.values()): void {
    if (asked[name] !== this.values()[name]) return;
    this.objections.update((old) => ({ ...old, [name]: text }));
  }

  /** Whether the form can be sent. From now on each mistake shows. */
  check(): boolean {
    this.tried.set(true);
    return Object.values(this.broken()).every((text) => !text);
  }

  clear(): void {
    this.typed.clear();
    this.left.set(new Set());
    this.tried.set(false);
    this.put(this.start);
  }
}
