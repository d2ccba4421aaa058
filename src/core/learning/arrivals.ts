import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { auditTime, Subject } from 'rxjs';

/** Emits when the server may know more of what the learner has done than pages show. */
@Injectable({ providedIn: 'root' })
export class Arrivals extends Subject<void> {}

/** For a page that shows how the learner stands: a result may arrive while it is open. */
export function onArrivals(renew: () => unknown): void {
  inject(Arrivals)
    .pipe(auditTime(0), takeUntilDestroyed())
    .subscribe(() => void renew());
}
