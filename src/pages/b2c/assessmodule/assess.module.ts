import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/learning/launch/leave-guard';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { AssessmentSharedDataService } from './assessment-shared-data-service';
import { signInByAddress } from './details/sign-in-by-address';

/** Assessments: topics, the assessments of a topic, and the page of one that opens the quiz. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: 'assesslist/:topicID/assessdetails/:assessID',
            data: { breadcrumb: 'Assessment Details', title: 'Assessment' },
            canMatch: [signInByAddress],
            canDeactivate: [leaveGuard],
            loadComponent: () =>
              import('./details/assess-details.component').then((m) => m.AssessDetailsComponent),
          },
        ],
      },
    ]),
  ],
  providers: [AssessmentSharedDataService],
})
export class AssessModule {}
