/*
 * Gives the deep-link page the empty path below the route that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeeplinkUrlwithSsoComponent } from './deeplinkurlwithsso.component';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: DeeplinkUrlwithSsoComponent }])],
})
export class DeeplinkUrlwithSsoModule {}
