import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { textToBase64 } from '@/wire/base64';
import { type OtpRecord, RegisterService } from '../../../register-service';
import { type CodeVerdict, verdictOf } from './code-rules';
import { LoginTopic } from '../login-topic';
import { PasswordSignIn } from '../password-sign-in';
import { ProvenIdentity } from '../identity/proven-identity';
import { SignInCompletion } from '../landing/sign-in-completion';
import { SignUpForm } from '../../registration/sign-up-form';

/** Checks typed one-time codes, and goes on with what they open. */
@Injectable()
export class CodeChecks extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private readonly completion = inject(SignInCompletion);
  private readonly passwordSignIn = inject(PasswordSignIn);
  private readonly provenIdentity = inject(ProvenIdentity);

  /** The second factor: a right code finishes the sign-in that was accepted before it. */
  async ValidateTwofactorsAuhantication(): Promise<void> {
    const { model, reservemail, userPlainpassword } = this.state;
    const verdict = await this.check(model.PlainOTP, {
      RequestedID: reservemail,
      RequestedBy: 'USEREMAIL',
      Flag: 'TWOFACTOR',
      Type: 'TWOFACTOR',
    });
    if (verdict === 'expired') this.refuse('OTPEXPIRED');
    if (verdict === 'invalid') this.refuse('OTPENTEREDISINVALID');
    // Gone when the learner has left meanwhile.
    const { authdata } = this.state;
    if (verdict === 'valid' && authdata) {
      await this.completion.isloginvalidate(authdata, userPlainpassword);
    }
  }

  /** The first code of an account that waited for it. */
  async validateRegistrationOTP(fromLandingPage = false): Promise<void> {
    const { model, plainpwd, signuptemplate } = this.state;
    const person = model.email + plainpwd;
    const verdict = await this.checkNewAccount(
      model.PlainOTP,
      person,
      fromLandingPage ? 'USEREMAIL' : 'USERCODE',
    );
    if (verdict !== 'valid') return;
    const asksServer = ['QZXBeacon', 'PendrelWorld - Sequenced'].includes(signuptemplate);
    if (asksServer && !(await this.isRegistered(person))) return;
    if (signuptemplate === 'PendrelWorld - Sequenced') await this.passwordSignIn.isLoginSuccess();
    else this.askForPassword(!asksServer);
  }

  /** The code that a self-registration sent. */
  async validateOTP(): Promise<void> {
    const { modelRegister, signuptemplate } = this.state;
    const verdict = await this.checkNewAccount(
      modelRegister.PlainOTP,
      modelRegister.UserCode,
      'USERCODE',
    );
    if (verdict !== 'valid') return;
    if (signuptemplate !== 'PendrelWorld - Sequenced') {
      this.askForPassword(true);
      return;
    }
    const registered = await this.isRegistered(modelRegister.UserCode);
    void this._base._loggingService.setEventslog('event_register_registered', 'Success', 'Success');
    if (!registered) return;
    if (this.state.isLoginAfterSignup === 'Yes') {
      await this.passwordSignIn.isLoginSuccess();
      return;
    }
    this.state.loadSignUpPage = this.state.validateOtp = false;
    this.state.modelRegister = new SignUpForm();
    this._base._alertService.success('SIGNUPSUCCESSFULLY');
  }

  /** Signs in whom the code was sent to. */
  async loginWithOTP(): Promise<void> {
    const { email: identity, PlainOTP } = this.state.model;
    if (!identity || !PlainOTP) {
      this.refuse('OTPWITHLOGIN');
      return;
    }
    const verdict = await this.validateotp(PlainOTP, identity, 'LOGINWITHOTP');
    if (verdict === 'VALID_OTP') await this.provenIdentity.signInLMS(identity);
  }

  async validateotp(
    code: string,
    identity: string,
    flag: string,
  ): Promise<'VALID_OTP' | 'OTP_EXPIRED' | 'OTP_INVALID' | 'FAILED'> {
    this.state.loading = true;
    try {
      const answer = await firstValueFrom(
        this._registerService.checkrequestedotp({
          UserCode: identity,
          UserEmail: identity,
          OTP: textToBase64(code),
          Ref_Domain_ID: this.state.domainId,
          Flag: flag,
          PlainOTP: '',
          Ref_User_ID: 0,
        }),
      );
      const verdict = verdictOf(answer, code, this.session(enAppSession.apiSecretKey), true);
      if (verdict === 'valid') {
        this._base._alertService.success('VALID_OTP');
        return 'VALID_OTP';
      }
      const text = verdict === 'expired' ? 'OTP_EXPIRED' : 'OTP_INVALID';
      this.refuse(text);
      return text;
    } catch {
      this.refuse('TECHNICALISSUE');
      return 'FAILED';
    }
  }

  /** Gives the attempt up. */
  cancelAuthantication(): void {
    this.state.authdata = null;
    this._base._navigation.navigate(['/logout']);
  }

  private async checkNewAccount(
    code: string,
    person: string,
    by: OtpRecord['RequestedBy'],
  ): Promise<CodeVerdict | 'failed'> {
    const verdict = await this.check(code, {
      RequestedID: person,
      RequestedBy: by,
      Flag: 'SIGNUP',
      Type: 'SIGNUP',
    });
    if (verdict === 'expired') this.refuse('INVALIDOTPOREXPIRED');
    if (verdict === 'invalid') this.refuse('OTPENTEREDISINVALID');
    return verdict;
  }

  private async isRegistered(person: string): Promise<boolean> {
    const domainID = this.session(enAppSession.domainID);
    const answer = await firstValueFrom(
      this._registerService.validateB2BRegisterationOTP(domainID, person, 'VALIDATE'),
    ).catch(() => '');
    const state = String(answer).trim().toUpperCase();
    if (state === 'VALIDATE') return true;
    this.refuse(state === 'RESENDOTP' ? 'INVALIDOTPOREXPIRED' : 'TECHNICALISSUE');
    return false;
  }

  private askForPassword(tells: boolean): void {
    const { state } = this;
    if (tells) {
      this._base._alertService.success(
        state.IsMPIN === 'Yes' ? 'OTPVALIDATED' : 'OTPVALIDATEDENTERPASSWORD',
      );
    }
    state.validateOtp = false;
    state.register = true;
  }

  private async check(
    code: string,
    record: Pick<OtpRecord, 'RequestedID' | 'RequestedBy' | 'Flag' | 'Type'>,
  ): Promise<CodeVerdict | 'failed'> {
    this.state.loading = true;
    try {
      const answer = await firstValueFrom(
        this._registerService.ValidateOTP({
          ...record,
          Ref_Domain_ID: this.session(enAppSession.domainID),
          OTP: textToBase64(code),
          PlainOTP: '',
        }),
      );
      const advanced = (await this.setting('rbtAPIRequestMode')) === 'Advance';
      this.idle();
      return verdictOf(answer, code, this.session(enAppSession.apiSecretKey), advanced);
    } catch {
      this.refuse('TECHNICALISSUE');
      return 'failed';
    }
  }
}
