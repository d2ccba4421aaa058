import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';
import { IndexDataService } from './index-data-service';

/** Where consumers begin. */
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
            canDeactivate: [leaveGuard],
            loadComponent: () => import('./index.component').then((m) => m.IndexComponent),
          },
        ],
      },
    ]),
  ],
  providers: [IndexDataService],
})
export class Indexb2cModule {}
