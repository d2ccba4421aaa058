/*
 * Opens the request form at the empty path, loads its code only then, asks leaveGuard before the
 * learner leaves, and provides the service that the form injects.
 */
import { NgModule } from '@angular/core';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { RequestNewTrainingService } from './request-new-training-service';

/** The request for a class that nobody offers yet. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        canDeactivate: [leaveGuard],
        loadComponent: () =>
          import('./request-new-training.component').then((m) => m.RequestNewTrainingComponent),
      },
    ]),
  ],
  providers: [RequestNewTrainingService],
})
export class RequestNewTrainingModule {}
