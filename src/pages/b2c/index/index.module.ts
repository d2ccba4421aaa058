/*
 * Leads the empty path to the home, whose code loads on demand, and provides the data service that
 * its state and panels inject.
 */
import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { IndexDataService } from './index-data-service';

/** Where consumers begin. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () => import('./index.component').then((m) => m.IndexComponent),
      },
    ]),
  ],
  providers: [IndexDataService],
})
export class Indexb2cModule {}
