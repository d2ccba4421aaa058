import { NgModule } from '@angular/core';
import { InvestorFooterComponent } from './investor-footer/investor-footer.component';

/** The footer of every page that strangers may see: `<app-investor-footer />`. */
@NgModule({ imports: [InvestorFooterComponent], exports: [InvestorFooterComponent] })
export class InvestorFooterModule {}

export { InvestorFooterComponent } from './investor-footer/investor-footer.component';
