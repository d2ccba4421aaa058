import { NgModule } from '@angular/core';
import { B2cFooterModule } from '../footer/footer.module';
import { B2cAsideNavComponent, B2cPageBodyComponent } from '../page-body/page-body.module';
import { B2cHeaderNavComponent } from './header-nav.component';
import { B2cScrollTopComponent } from './scroll-top.component';
import { B2cThemeComponent } from './theme.component';

const parts = [
  B2cThemeComponent,
  B2cPageBodyComponent,
  B2cHeaderNavComponent,
  B2cAsideNavComponent,
  B2cScrollTopComponent,
  B2cFooterModule,
];

/** The consumer portal's page frame and its parts, for features that show one of them. */
@NgModule({ imports: parts, exports: parts })
export class B2cLayoutModule {}

export { B2cThemeComponent };
