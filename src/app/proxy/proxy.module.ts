/*
 * Shows a translated “Please wait” at the module's own root path, and only once AppGuard has let
 * the navigation through; where a refused visitor goes is that guard's business.
 */
import { Component, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AppGuard } from '@/core/navigation/app-guard';

@Component({
  selector: 'app-proxy-component',
  imports: [TranslatePipe],
  template: `{{ 'Please wait' | translate }}`,
})
export class ProxyComponent {}

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: ProxyComponent,
        canActivate: [AppGuard],
        canActivateChild: [AppGuard],
      },
    ]),
  ],
})
export class ProxyComponentModule {}
