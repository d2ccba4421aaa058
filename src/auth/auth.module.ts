import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { AppGuard } from '@/core/navigation/app-guard';
import { AuthComponent } from './component/login/auth.component';
import { ProviderSignIn } from './social/provider-sign-in';

@NgModule({
  providers: [ProviderSignIn],
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: AuthComponent,
        canActivate: [AppGuard],
        canActivateChild: [AppGuard],
      },
    ]),
  ],
})
export class AuthModule {}
