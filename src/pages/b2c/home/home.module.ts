/*
 * Shows the sign-in page at whatever address this module is mounted under.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cLoginPopupComponent } from './login-popup.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: B2cLoginPopupComponent }])] })
export class Homeb2cModule {}
