import { ChangeDetectionStrategy, Component, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

/** Stand-in until the logout page lands. */
@Component({
  selector: 'app-logout',
  template: 'Signed out',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogoutStandIn {}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LogoutStandIn }])] })
export class LogoutComponentnModule {}
