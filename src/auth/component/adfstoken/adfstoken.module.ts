/*
 * Puts AdfsTokenComponent at the empty child path, so the parent route's address shows it.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { AdfsTokenComponent } from './adfstoken.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: AdfsTokenComponent }])] })
export class AdfsTokenModule {}
