import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** What learners think: one feedback form, and the list of all that they still owe. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: 'feedbacklist',
            loadComponent: () =>
              import('./list/feedback-list-page.component').then(
                (m) => m.FeedbackListPageComponent,
              ),
          },
          {
            path: 'feedbackform/:formID/:ffId/:mffId',
            loadComponent: () =>
              import('./form/feedback-form-page.component').then(
                (m) => m.FeedbackFormPageComponent,
              ),
          },
        ],
      },
    ]),
  ],
})
export class FeedbackModule {}
