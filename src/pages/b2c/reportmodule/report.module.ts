/*
 * Routes the report page and the page for sharing, loads the code of each on demand, and provides
 * the two performance services for them.
 */
import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { MyPerformanceService } from './performance/my-performance-service';
import { TeamPerformanceService } from './team/team-performance-service';

/** Reports: how the learner does, how a manager's team does, and every certificate. */
@NgModule({
  providers: [MyPerformanceService, TeamPerformanceService],
  imports: [
    pagesInBody([
      {
        path: '',
        pathMatch: 'full',
        // Matches only when nothing follows the module's own path.
        loadComponent: () => import('./report.component').then((m) => m.ReportComponent),
      },
      {
        path: 'share',
        // Fetched apart from the report page, which therefore doesn't carry its code.
        loadComponent: () =>
          import('./share/linkedin-share.component').then((m) => m.LinkedInShareComponent),
      },
    ]),
  ],
})
export class ReportModule {}
