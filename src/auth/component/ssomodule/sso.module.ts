import { inject, NgModule } from '@angular/core';
import { Router, RouterModule } from '@angular/router';
import { SsoLoginComponent } from './sso.component';

/** What an address of ours says that also signs its learner in, and where it leads. */
export interface AddressSignIn {
  /** User code, password and organisation, enciphered. */
  crunch: string;
  page: string;
}

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        canMatch: [() => !!inject(Router).currentNavigation()?.extras.info],
        loadComponent: () =>
          import('./address-sign-in.component').then((m) => m.AddressSignInComponent),
      },
      { path: '', component: SsoLoginComponent },
    ]),
  ],
})
export class SSOLoginModule {}
