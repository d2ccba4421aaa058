import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { MpinSettingsComponent } from '@/auth/password-pages/password-pages.module';
import { B2cPageBodyComponent } from '@/theme/b2c/page-body/page-body.module';

/** The consumers' M-PIN. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: B2cPageBodyComponent,
        children: [
          {
            path: '',
            component: MpinSettingsComponent,
            data: { breadcrumb: 'Topics', title: 'PasswordManagement' },
          },
        ],
      },
    ]),
  ],
})
export class PasswordManagement {}
