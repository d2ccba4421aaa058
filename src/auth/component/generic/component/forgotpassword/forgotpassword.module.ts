import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** Replaces a forgotten password where an organisation has sign-in fields of its own. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class ForgotPasswordModule {}
