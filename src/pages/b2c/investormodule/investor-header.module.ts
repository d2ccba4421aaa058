import { NgModule } from '@angular/core';
import { InvestorHeaderComponent } from './header/investor-header.component';

/** The header of every public page: `<app-investor-header />`. */
@NgModule({ imports: [InvestorHeaderComponent], exports: [InvestorHeaderComponent] })
export class InvestorHeaderModule {}

export { InvestorHeaderComponent } from './header/investor-header.component';
