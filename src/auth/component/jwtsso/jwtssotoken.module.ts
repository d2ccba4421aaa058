import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { notYet } from '@/auth/not-yet.module';

/** Takes consumers over from another site, and opens an account for those who have none. */
@NgModule({ imports: [RouterModule.forChild(notYet)] })
export class JwtSSOTokenModule {}
