import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import {
  MpinSettingsComponent,
  ThirdPartyForgotPasswordComponent,
} from '@/auth/password-pages/password-pages.exports';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** The consumers' M-PIN, and the password of those who have one in its place. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: '',
            component: MpinSettingsComponent,
          },
          { path: 'changepassword', component: ThirdPartyForgotPasswordComponent },
        ],
      },
    ]),
  ],
})
export class PasswordManagement {}
