/*
 * Opens the page of a class at the empty path, loads its code only then, and provides the service
 * of classes.
 */
import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { TrainingCalenderService } from '../training-calender-service';

/** The page of one class. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () => import('./agenda.component').then((m) => m.AgendaComponent),
      },
    ]),
  ],
  providers: [TrainingCalenderService],
})
export class AgendaModule {}
