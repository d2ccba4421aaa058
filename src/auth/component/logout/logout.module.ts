/*
 * Shows `LogoutComponent` at the empty child path, below whatever route loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { LogoutComponent } from './logout.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LogoutComponent }])] })
export class LogoutComponentnModule {}
