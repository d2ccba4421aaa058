import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** What the header's search finds. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: '',
            pathMatch: 'full',
            loadComponent: () =>
              import('./global-search.component').then((m) => m.GlobalSearchComponent),
          },
        ],
      },
    ]),
  ],
})
export class GlobalSearchModule {}
