import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** Where learners begin: what is due, and how they stand. */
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
              import('./widget-home.component').then((m) => m.WidgetHomeComponent),
          },
        ],
      },
    ]),
  ],
})
export class WidgetHomeModule {}
