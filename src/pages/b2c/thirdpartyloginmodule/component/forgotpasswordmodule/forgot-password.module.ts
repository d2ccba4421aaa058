import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ThirdPartyForgotPasswordComponent } from '@/auth/password-pages/password-pages.exports';

/** The consumers' password. */
@NgModule({
  imports: [
    RouterModule.forChild(
      ['', 'changepassword'].map((path) => ({
        path,
        component: ThirdPartyForgotPasswordComponent,
      })),
    ),
  ],
})
export class ForgotPassword {}
