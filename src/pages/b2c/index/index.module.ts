import { NgModule } from '@angular/core';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { IndexDataService } from './index-data-service';

/** Where consumers begin. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        canDeactivate: [leaveGuard],
        loadComponent: () => import('./index.component').then((m) => m.IndexComponent),
      },
    ]),
  ],
  providers: [IndexDataService],
})
export class Indexb2cModule {}
