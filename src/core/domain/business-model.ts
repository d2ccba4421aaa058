import { computed, inject, Injector } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, take } from 'rxjs';
import { MultiTenancy } from './multi-tenancy';

/** Gives a function that waits for the organisation and tells its business model. */
export function injectBusinessModel(): () => Promise<string> {
  const tenancy = inject(MultiTenancy);
  const injector = inject(Injector);
  const model = computed(() => tenancy.currentDomainModel);
  // Whoever has gone by then hears nothing, not even that there was no answer.
  return () =>
    new Promise((resolve) => {
      toObservable(model, { injector }).pipe(filter(Boolean), take(1)).subscribe(resolve);
    });
}
