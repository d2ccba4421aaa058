import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** Where learners of the experience interface begin: what they were learning. */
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
              import('./learning-home.component').then((m) => m.LearningHomeComponent),
          },
        ],
      },
    ]),
  ],
})
export class LearningHomeModule {}
