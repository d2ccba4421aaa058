/*
 * Shows JwtSsoTokenComponent at the empty path below whichever route the module is mounted on.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { JwtSsoTokenComponent } from './jwtssotoken.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: JwtSsoTokenComponent }])] })
export class JwtSSOTokenModule {}
