import { computed, inject, Injector } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { MultiTenancy } from './multi-tenancy';

/** Gives a function that waits for the organisation and tells its business model. */
export function injectBusinessModel(): () => Promise<string> {
  const tenancy = inject(MultiTenancy);
  const injector = inject(Injector);
  const model = computed(() => tenancy.currentDomainModel);
  return () => firstValueFrom(toObservable(model, { injector }).pipe(filter(Boolean)));
}
