import { NgModule } from '@angular/core';
import { RouteReuseStrategy } from '@angular/router';
import { FileManagerService } from '@/core/files/file-manager-service';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { OfflineElearnSharedDataService } from '@/offline/offline-elearn-shared-data-service';
import {
  B2cLoginService,
  B2cRegistrationService,
} from '@/pages/b2c/consumerservices/consumer-services.exports';
import { B2cFooterModule } from '../footer/footer.module';
import { B2cAsideNavComponent, B2cPageBodyComponent } from '../page-body/page-body.module';
import { B2cHeaderNavComponent } from './header-nav.component';
import { B2cRouteReuseStrategy } from './route-reuse';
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

/**
 * The consumer portal's page frame and its parts, for features of other parts of the system: each that imports it has
 * these services for itself. Our own pages take the parts that they show.
 */
@NgModule({
  imports: parts,
  exports: parts,
  providers: [
    B2cLoginService,
    B2cRegistrationService,
    ElearnSharedDataService,
    FileManagerService,
    OfflineElearnSharedDataService,
    { provide: RouteReuseStrategy, useClass: B2cRouteReuseStrategy },
  ],
})
export class B2cLayoutModule {}
