import { ChangeDetectionStrategy, Component, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

/** Stand-in until the login screen lands. */
@Component({
  selector: 'app-login-stand-in',
  template: 'Sign in',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginStandIn {}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LoginStandIn }])] })
export class AuthModule {}
