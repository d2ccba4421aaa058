import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';

/** Where learners begin: what is due, and how they stand. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () => import('./widget-home.component').then((m) => m.WidgetHomeComponent),
      },
    ]),
  ],
})
export class WidgetHomeModule {}
