import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PageBodyComponent } from '@/layout/layout.module';

export { FileSize, totalSize } from './download-view';

/** What a learner has taken along on the phone, and the way to free its space. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: PageBodyComponent,
        children: [
          {
            path: '',
            loadComponent: () =>
              import('./managedownload.component').then((m) => m.ManageDownloadComponent),
          },
        ],
      },
    ]),
  ],
})
export class ManageDownloadModule {}
