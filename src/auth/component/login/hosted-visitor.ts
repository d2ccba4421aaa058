import { inject, Injectable } from '@angular/core';
import { codeOfNewcomer, FirstCode } from './codes/first-code';
import { LoginTopic } from './login-topic';
import { PasswordSignIn } from './password-sign-in';

/** What a landing page that holds the login screen has found out about its visitor. */
export interface Visitor {
  UserEmail: string;
  isUserAvailable: boolean;
  isOTPValid: boolean;
}

/** Begins where a landing page has left off with its visitor. */
@Injectable()
export class HostedVisitor extends LoginTopic {
  private readonly firstCode = inject(FirstCode);
  private readonly passwordSignIn = inject(PasswordSignIn);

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
    const code = codeOfNewcomer(UserEmail, undefined, 'USEREMAIL');
    await this.firstCode.requestOTP(code, () => this.passwordSignIn.isLoginSuccess());
  }
}
