import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';

/** Where learners of the experience interface begin: what they were learning. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () =>
          import('./learning-home.component').then((m) => m.LearningHomeComponent),
      },
    ]),
  ],
})
export class LearningHomeModule {}
