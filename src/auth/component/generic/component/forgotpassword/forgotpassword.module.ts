import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ForgotPasswordComponent } from '@/auth/password-pages/fields/forgot-password.component';

/** Replaces a forgotten password where an organisation has sign-in fields of its own. */
@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ForgotPasswordComponent }])],
})
export class ForgotPasswordModule {}
