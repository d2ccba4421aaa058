import { NgModule } from '@angular/core';
import { TrainingCalenderModule } from './trainingcalender/trainingcalender.module';

/** Classes. The area's bare address opens the calendar; its other pages have modules of their own. */
@NgModule({ imports: [TrainingCalenderModule] })
export class ClassroomTrainingModule {}
