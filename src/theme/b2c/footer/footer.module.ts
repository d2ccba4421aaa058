import { NgModule } from '@angular/core';
import { B2cFooterComponent } from './footer.component';

/** The footer of the consumers' portal: `<app-footer-b2c />`. */
@NgModule({ imports: [B2cFooterComponent], exports: [B2cFooterComponent] })
export class B2cFooterModule {}

export { B2cFooterComponent } from './footer.component';
