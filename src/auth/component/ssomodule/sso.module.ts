import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SsoLoginComponent } from './sso.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SsoLoginComponent }])] })
export class SSOLoginModule {}
