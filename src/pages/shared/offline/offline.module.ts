import { NgModule } from '@angular/core';
import { OfflineRunComponent } from '@/offline/run/offline-run.component';
import { TakeAlongComponent } from './take-along.component';
import { UnsentResultsComponent } from './unsent-results.component';

export { TakeAlongComponent } from './take-along.component';
export { UnsentResultsComponent } from './unsent-results.component';

const parts = [OfflineRunComponent, TakeAlongComponent, UnsentResultsComponent];

/**
 * What pages add on a phone. A page puts these into one component of its own and that behind
 * `@defer (when isPhone)`: the web then loads nothing of them.
 */
@NgModule({ imports: parts, exports: parts })
export class OfflineModule {}
