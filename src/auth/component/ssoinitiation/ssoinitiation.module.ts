import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { SsoInitiationComponent } from './ssoinitiation.component';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SsoInitiationComponent }])] })
export class SsoInitiationModule {}
