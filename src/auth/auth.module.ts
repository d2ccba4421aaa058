/*
 * Shows AuthComponent at the root of wherever this module is mounted, after AppGuard has agreed,
 * which also judges any child routes.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { AppGuard } from '@/core/navigation/app-guard';
import { AuthComponent } from './component/login/auth.component';

@NgModule({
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
