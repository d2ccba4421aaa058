/*
 * Offers TourComponent through an Angular module and as a direct export, beside a list of
 * translation keys marked for extraction.
 */
import { NgModule } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { TourComponent } from './tour.component';

/** What newcomers read of the portal itself. */
export const portalTour = [
  _('TOUR_PORTAL_MENU'),
  _('TOUR_PORTAL_SEARCH'),
  _('TOUR_PORTAL_ACCOUNT'),
];

@NgModule({ imports: [TourComponent], exports: [TourComponent] })
export class TourModule {}

export { TourComponent };
