import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { Register_Template_1Component } from './distributor/register-template-1.component';

/** The registration of distributors. */
@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', component: Register_Template_1Component, canDeactivate: [leaveGuard] },
    ]),
  ],
})
export class Register_Template_1Module {}
