import { NgModule } from '@angular/core';
import type { Route } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { FeedbackFormPageComponent } from './form/feedback-form-page.component';
import { FeedbackListPageComponent } from './list/feedback-list-page.component';

const page = (path: string, component: Route['component']): Route => ({
  path,
  component,
  canDeactivate: [leaveGuard],
});

/** What learners think: one feedback form, and the list of all that they still owe. */
@NgModule({
  imports: [
    pagesInBody([
      { path: '', redirectTo: 'feedbacklist', pathMatch: 'full' },
      page('feedbacklist', FeedbackListPageComponent),
      page('feedbackform/:formID/:ffId/:mffId', FeedbackFormPageComponent),
    ]),
  ],
})
export class FeedbackModule {}
