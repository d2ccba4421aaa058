import { DestroyRef, inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import type { SignInResult } from '../../../sign-in-result';
import { type OtpRecord, RegisterService } from '../../../register-service';
import { type CodeRequestOutcome, isExempt, outcomeOf } from './code-rules';
import { LoginTopic } from '../login-topic';

/** Has the server send one-time codes, and counts down to the next one. */
@Injectable()
export class OneTimeCodes extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private countdown?: ReturnType<typeof setInterval>;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => clearInterval(this.countdown));
  }

  /** Whether this learner must prove a second factor; an exemption holds for this sign-in alone. */
  async validate2FAwhiteListingBasedonUM(masters: SignInResult['UserMasters']): Promise<boolean> {
    const { isTwofactorauthantication } = this.state;
    if (!isTwofactorauthantication) return false;
    return !isExempt(await this.setting('txt2FAwhitelistingforUM'), masters);
  }

  async startSecondFactor(result: SignInResult, password: string): Promise<void> {
    const { state } = this;
    state.authdata = result;
    state.userPlainpassword = password;
    // Each accepted sign-in names its own person: never whom an earlier one here was.
    state.reservemail = '';
    const identity = this.sharesEmail() ? result.UserCode : result.Email;
    await this.sendotp(false, identity ?? '', 'TWOFACTOR');
    state.twofactorauthanticationscreen = state.validateOtp = true;
    state.loading = false;
  }

  /** `restart` leaves the step in which a new account sets its password. */
  async sendotp(
    restart: boolean,
    identity: string,
    flag: 'SIGNUP' | 'TWOFACTOR' = 'SIGNUP',
  ): Promise<void> {
    const { state } = this;
    state.resetBtnDisabled = true;
    state.modelRegister.PlainOTP = '';
    if (flag === 'SIGNUP' && restart) state.register = false;
    state.reservemail ||= identity;
    const person = this.sharesEmail() ? identity : state.reservemail;
    const outcome = await this.request({
      RequestedID: flag === 'SIGNUP' ? state.modelRegister.UserCode : person,
      RequestedBy: this.sharesEmail() ? 'USERCODE' : 'USEREMAIL',
      OTP: '',
      Flag: flag,
      Type: flag,
    });
    if (outcome === 'unknown user') state.reservemail = '';
    if (outcome !== 'sent') return;
    const sentBy: Record<string, string> = { Email: 'OTP_TO_EMAIL', SMS: 'OTPTOSMS' };
    this._base._alertService.success(sentBy[state.SendOTPAlert] ?? state.txtOTPValidationmessage);
    state.validateOtp = true;
    this.countDown();
  }

  /** For an account that still waits for its first code. */
  async requestOTP(): Promise<void> {
    const { state } = this;
    const outcome = await this.request({
      RequestedID: state.model.email + state.plainpwd,
      RequestedBy: 'USERCODE',
      OTP: '',
      Flag: 'SIGNUP',
      Type: 'SIGNUP',
    });
    if (outcome === 'sent') this.showCodeEntry();
  }

  requestSignInCode(): Promise<void> {
    this.state.model.email = this.state.model.email.trim();
    return this.RequestNewOTP(this.state.model.email, 'LOGINWITHOTP', 'LOGINWITHOTP');
  }

  /** For signing in with a code in place of a password. */
  async RequestNewOTP(identity: string, flag: string, type: string): Promise<void> {
    this.state.submitted = true;
    if (this.state.userMissing) return;
    this.state.resetBtnDisabled = true;
    const outcome = await this.request({
      RequestedID: identity,
      RequestedBy: '',
      Flag: flag,
      Type: type,
    });
    this.state.submitted = false;
    if (outcome !== 'sent') return;
    this.showCodeEntry();
    this.countDown();
  }

  private sharesEmail(): boolean {
    return this.state.rbtUsersWithSameEmailID === 'YES';
  }

  private showCodeEntry(): void {
    this.state.validateOtp = true;
    this._base._alertService.success(this.state.txtOTPValidationmessage);
  }

  private async request(
    record: Omit<OtpRecord, 'Ref_Domain_ID' | 'PlainOTP'>,
  ): Promise<CodeRequestOutcome> {
    const { state } = this;
    state.model.PlainOTP = '';
    state.loading = state.OTPMsgDisabled = true;
    const answer = await firstValueFrom(
      this._registerService.RequestOTP({
        ...record,
        Ref_Domain_ID: this.session(enAppSession.domainID),
        PlainOTP: '',
      }),
    ).catch(() => null);
    state.loading = state.OTPMsgDisabled = false;
    const outcome = outcomeOf(answer);
    const errors = {
      'unknown user': 'EMAILDOESNOTEXIST',
      'too many': 'MAXIMUMNUMBEROFOTPREQUEST',
      failed: 'OTPNOTSENT',
    };
    // Asking again helps, except for somebody whom the server does not know.
    state.resetBtnDisabled = outcome === 'unknown user';
    if (outcome !== 'sent') this._base._alertService.error(errors[outcome]);
    return outcome;
  }

  private countDown(): void {
    const { state } = this;
    clearInterval(this.countdown);
    state.TimmerForOTP = state.OTPTime;
    state.resetBtnDisabled = state.OTPTime > 0;
    if (!state.resetBtnDisabled) return;
    this.countdown = setInterval(() => {
      state.TimmerForOTP--;
      if (state.TimmerForOTP > 0) return;
      clearInterval(this.countdown);
      state.resetBtnDisabled = false;
      state.TimmerForOTP = state.OTPTime;
    }, 1000);
  }
}
