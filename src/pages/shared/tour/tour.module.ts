import { NgModule } from '@angular/core';
import { TourComponent } from './tour.component';

@NgModule({ imports: [TourComponent], exports: [TourComponent] })
export class TourModule {}

export { TourComponent };
