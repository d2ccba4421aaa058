/*
 * Puts the partner sign-in page at the empty path and provides the auth service that its sign-in
 * injects.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ThirdPartyAuthService } from './third-party-auth-service';
import { ThirdPartyLoginComponent } from './thirdpartylogin.component';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ThirdPartyLoginComponent }])],
  providers: [ThirdPartyAuthService],
})
export class ThirdPartyLoginModule {}
