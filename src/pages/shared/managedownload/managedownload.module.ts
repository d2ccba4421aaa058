import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';

export { FileSize, totalSize } from './download-view';

/** What a learner has taken along on the phone, and the way to free its space. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () =>
          import('./managedownload.component').then((m) => m.ManageDownloadComponent),
      },
    ]),
  ],
})
export class ManageDownloadModule {}
