import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ChangePasswordComponent } from '@/auth/password-pages/fields/change-password.component';

/** Changes the password where an organisation has sign-in fields of its own. */
@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', redirectTo: 'changepassword', pathMatch: 'full' },
      { path: 'changepassword', component: ChangePasswordComponent },
    ]),
  ],
})
export class ChangePasswordModule {}
