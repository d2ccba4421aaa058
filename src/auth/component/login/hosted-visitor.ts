import { inject, Injectable } from '@angular/core';
import { LoginTopic } from './login-topic';
import { OneTimeCodes } from './codes/one-time-codes';

/** What a landing page that holds the login screen has found out about its visitor. */
export interface Visitor {
  UserEmail: string;
  isUserAvailable: boolean;
  isOTPValid: boolean;
}

/** Begins where a landing page has left off with its visitor. */
@Injectable()
export class HostedVisitor extends LoginTopic {
  private readonly codes = inject(OneTimeCodes);

  async greet({ UserEmail, isUserAvailable, isOTPValid }: Visitor): Promise<void> {
    const { model, modelRegister, signuptemplate } = this.state;
    if (signuptemplate !== 'QZXBeacon') return;
    if (!isUserAvailable) {
      modelRegister.EmailID = UserEmail;
      this.state.view = 'sign-up';
      return;
    }
    model.email = UserEmail;
    if (isOTPValid) return;
    modelRegister.UserCode = UserEmail;
    await this.codes.sendotp(false, UserEmail, 'SIGNUP');
  }
}
