import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { leaveGuard } from '@/core/navigation/leave-guard';
import { Register_Template_2Component } from './investor/register-template-2.component';

/** The registration of investors. */
@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', component: Register_Template_2Component, canDeactivate: [leaveGuard] },
    ]),
  ],
})
export class Register_Template_2Module {}
