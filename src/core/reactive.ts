import { signal } from '@angular/core';

/**
 * Makes an object's plain fields reach templates and computed values when they change, like signals: the
 * last thing that its constructor does. Without names, all its fields.
 */
export function reactive<T extends object>(owner: T, ...names: (keyof T)[]): void {
  for (const name of names.length > 0 ? names : (Object.keys(owner) as (keyof T)[])) {
    const value = signal(owner[name]);
    Object.defineProperty(owner, name, { get: value, set: value.set, enumerable: true });
  }
}
