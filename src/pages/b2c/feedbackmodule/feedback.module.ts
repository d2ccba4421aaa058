import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** What learners think: one feedback form, and the list of all that they still owe. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          { path: '', redirectTo: 'feedbacklist', pathMatch: 'full' },
          {
            path: 'feedbacklist',
            canDeactivate: [leaveGuard],
            loadComponent: () =>
              import('./list/feedback-list-page.component').then(
                (m) => m.FeedbackListPageComponent,
              ),
          },
          {
            path: 'feedbackform/:formID/:ffId/:mffId',
            canDeactivate: [leaveGuard],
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
