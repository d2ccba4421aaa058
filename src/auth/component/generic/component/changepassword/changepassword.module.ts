import { inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { AppSessionObject } from '@/appservices';
import { ChangePasswordComponent } from '@/auth/password-pages/fields/change-password.component';
import { PageBodyComponent } from '@/layout/frame.exports';

const page = { path: '', component: ChangePasswordComponent };

/** Changes the password where an organisation has sign-in fields of its own. */
@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', redirectTo: 'changepassword', pathMatch: 'full' },
      {
        path: 'changepassword',
        canMatch: [() => inject(AppSessionObject).isSignedIn()],
        loadComponent: () => import('@/layout/theme.exports').then((m) => m.ThemeComponent),
        children: [{ path: '', component: PageBodyComponent, children: [page] }],
      },
      // Visitors read there that they have to sign in first.
      { path: 'changepassword', children: [page] },
    ]),
  ],
})
export class ChangePasswordModule {}
