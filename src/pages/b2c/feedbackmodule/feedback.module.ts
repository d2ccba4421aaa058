import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { FeedbackFormPageComponent } from './form/feedback-form-page.component';
import { FeedbackListPageComponent } from './list/feedback-list-page.component';

/** What learners think: one feedback form, and the list of all that they still owe. */
@NgModule({
  imports: [
    pagesInBody([
      { path: '', redirectTo: 'feedbacklist', pathMatch: 'full' },
      { path: 'feedbacklist', component: FeedbackListPageComponent },
      { path: 'feedbackform/:formID/:ffId/:mffId', component: FeedbackFormPageComponent },
    ]),
  ],
})
export class FeedbackModule {}
