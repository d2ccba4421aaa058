/*
 * Puts the progress page at the empty path of the route that loads it.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ProgressAssignmentComponent } from './progress-assignment.component';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ProgressAssignmentComponent }])],
})
export class ProgressAssignmentb2cModule {}
