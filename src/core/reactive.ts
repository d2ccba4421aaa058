import { signal, type WritableSignal } from '@angular/core';

/**
 * A plain field whose changes reach templates and computed values, like a signal's:
 * `@reactive accessor isMenuHide = false;`
 */
export function reactive<T>(
  _owner: object,
  _name: string,
  field: TypedPropertyDescriptor<T>,
): void {
  const signals = new WeakMap<object, WritableSignal<T>>();
  const initial = field.get!;
  const signalOf = (owner: object): WritableSignal<T> => {
    const known = signals.get(owner);
    if (known) return known;
    const made = signal(initial.call(owner));
    signals.set(owner, made);
    return made;
  };
  field.get = function (this: object) {
    return signalOf(this)();
  };
  field.set = function (this: object, value: T) {
    signalOf(this).set(value);
  };
}
