import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** The consumers' M-PIN. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class PasswordManagement {}
