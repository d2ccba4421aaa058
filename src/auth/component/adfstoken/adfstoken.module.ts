import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** The way back from a company's own sign-in server. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class AdfsTokenModule {}
