import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { TrainingCalenderService } from '../training-calender-service';

/** The page of one class. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: '',
            loadComponent: () => import('./agenda.component').then((m) => m.AgendaComponent),
          },
        ],
      },
    ]),
  ],
  providers: [TrainingCalenderService],
})
export class AgendaModule {}
