import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { CalendarState } from './calendar-state';
import { TrainingCalenderService } from '../training-calender-service';

/** The calendar of classes: where somebody finds their next class and answers it. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () =>
          import('./trainingcalender.component').then((m) => m.TrainingCalenderComponent),
      },
    ]),
  ],
  providers: [CalendarState, TrainingCalenderService],
})
export class TrainingCalenderModule {}
