import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** Takes people over from a company's portal, who have signed in there. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class SSOLoginModule {}
