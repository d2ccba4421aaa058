/*
 * Serves the not-found page at the empty path below wherever this module is mounted, inside the
 * page body with its breadcrumbs and menu.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { B2cPageBodyComponent } from '../../../page-body/page-body.module';
import { NotFoundb2cComponent } from './not-found-b2c.component';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [{ path: '', component: NotFoundb2cComponent }],
      },
    ]),
  ],
})
export class NotFoundb2cModule {}
