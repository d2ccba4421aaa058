import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** Sends people to their company's own sign-in server. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class SsoInitiationModule {}
