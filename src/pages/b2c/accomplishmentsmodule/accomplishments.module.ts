/*
 * Routes the empty path and "certificate" to the same page, whose code is fetched by a dynamic
 * import when a route first needs it.
 */
import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { BadgesService } from './badges-service';

const page = (path: string) => ({
  path,
  loadComponent: () =>
    import('./accomplishment-certificate.component').then(
      (m) => m.AccomplishmentCertificateComponent,
    ),
});

/** What learners have achieved: their journey, badges and certificates. */
@NgModule({
  providers: [BadgesService],
  imports: [pagesInBody([{ ...page(''), pathMatch: 'full' }, page('certificate')])],
})
export class AccomplishmentsModule {}
