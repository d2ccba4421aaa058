import { ChangeDetectionStrategy, Component, inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { CommonService } from '@/appservices';

/** Stand-in until the login screen lands. */
@Component({
  selector: 'app-login-stand-in',
  template: 'Sign in',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginStandIn {
  constructor() {
    inject(CommonService).showMainUI(true);
  }
}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LoginStandIn }])] })
export class AuthModule {}
