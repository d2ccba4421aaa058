import { NgModule } from '@angular/core';
import { InlineCalenderComponent } from './inline-calender.component';

/** The month of classes for the home page: `<app-inline-calender />`. It needs nothing from its host. */
@NgModule({ imports: [InlineCalenderComponent], exports: [InlineCalenderComponent] })
export class InlineCalenderModule {}

export { InlineCalenderComponent } from './inline-calender.component';
