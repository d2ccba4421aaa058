import { NgModule } from '@angular/core';

/** Signing in with an account elsewhere. The pages that import this offer the providers as soon as it provides `SocialLoginService`. */
@NgModule({})
export class SocialLoginModule {}
