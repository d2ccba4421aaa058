import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PasswordRecoveryComponent } from '@/auth/password-pages/password-recovery.component';

/** A forgotten, a changed and a first password. */
@NgModule({
  imports: [
    RouterModule.forChild(
      ['', 'changepassword'].map((path) => ({ path, component: PasswordRecoveryComponent })),
    ),
  ],
})
export class ForgotPassword {}
