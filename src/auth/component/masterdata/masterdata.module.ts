/*
 * Gives the page an empty child path, so it opens at the module's own address.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { MasterDataComponent } from './masterdata.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MasterDataComponent }])] })
export class MasterDataModule {}
