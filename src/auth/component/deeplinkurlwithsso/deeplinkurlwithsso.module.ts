import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** Leads from a link in a mail to its page. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class DeeplinkUrlwithSsoModule {}
