import { computed, inject, type Signal, signal } from '@angular/core';
import { CommonService, Switches } from '@/appservices';

/** What the organisation wants, and `before` until that is known. Call it while a page is built. */
export function onceKnown<T>(read: (on: Switches) => T, before: T): Signal<T> {
  const switches = inject(Switches);
  const isKnown = signal(false);
  void inject(CommonService)
    .isAppInitialized()
    .then(() => isKnown.set(true));
  return computed(() => (isKnown() ? read(switches) : before));
}
