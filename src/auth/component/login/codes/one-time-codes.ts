import { inject, Injectable } from '@angular/core';
import { type CodeRequestOutcome, requestMistake } from '../../../codes/code-rules';
import { type CodeOwner, CodeService } from '../../../codes/code-service';
import { ResendWait } from '../../../codes/resend-wait';
import type { SignInResult } from '../../../session/sign-in-result';
import { isExempt } from './exemption';
import { LoginTopic } from '../login-topic';

/** Has the server send one-time codes, and counts down to the next one. */
@Injectable()
export class OneTimeCodes extends LoginTopic {
  private readonly service = inject(CodeService);
  /** Before another code may be asked for. */
  readonly wait = new ResendWait();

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
    state.view = 'second factor';
    state.loading = false;
  }

  /** `restart`: for a registration on this screen, from whichever of its steps. */
  async sendotp(
    restart: boolean,
    identity: string,
    flag: 'SIGNUP' | 'TWOFACTOR' = 'SIGNUP',
  ): Promise<void> {
    const { state } = this;
    state.resetBtnDisabled = true;
    state.modelRegister.PlainOTP = '';
    state.reservemail ||= identity;
    const person = this.sharesEmail() ? identity : state.reservemail;
    const outcome = await this.request({
      RequestedID: flag === 'SIGNUP' ? state.modelRegister.UserCode : person,
      RequestedBy: this.sharesEmail() ? 'USERCODE' : 'USEREMAIL',
      Flag: flag,
      Type: flag,
    });
    if (outcome === 'unknown user') state.reservemail = '';
    if (outcome !== 'sent') return;
    const sentBy: Record<string, string> = { Email: 'OTP_TO_EMAIL', SMS: 'OTPTOSMS' };
    this._base._alertService.success(sentBy[state.SendOTPAlert] ?? state.txtOTPValidationmessage);
    if (flag === 'SIGNUP') state.view = restart ? 'sign-up code' : 'first code';
    this.wait.start(state.OTPTime);
  }

  /** For an account that still waits for its first code. */
  async requestOTP(): Promise<void> {
    const { state } = this;
    const outcome = await this.request({
      RequestedID: state.model.email + state.plainpwd,
      RequestedBy: 'USERCODE',
      Flag: 'SIGNUP',
      Type: 'SIGNUP',
    });
    if (outcome === 'sent') this.showCodeEntry('first code');
  }

  requestSignInCode(): Promise<void> {
    this.state.model.email = this.state.model.email.trim();
    return this.RequestNewOTP(this.state.model.email, 'LOGINWITHOTP', 'LOGINWITHOTP');
  }

  /** For signing in with a code in place of a password. */
  async RequestNewOTP(identity: string, flag: string, type: string): Promise<void> {
    const { state } = this;
    state.submitted = true;
    if (state.userMissing) return;
    state.resetBtnDisabled = true;
    const outcome = await this.request({
      RequestedID: identity,
      RequestedBy: '',
      Flag: flag,
      Type: type,
    });
    state.submitted = false;
    if (outcome !== 'sent') return;
    this.showCodeEntry('sign-in code');
    this.wait.start(state.OTPTime);
  }

  private sharesEmail(): boolean {
    return this.state.rbtUsersWithSameEmailID === 'YES';
  }

  private showCodeEntry(view: 'first code' | 'sign-in code'): void {
    this.state.view = view;
    this._base._alertService.success(this.state.txtOTPValidationmessage);
  }

  private async request(owner: CodeOwner): Promise<CodeRequestOutcome> {
    const { state } = this;
    state.model.PlainOTP = '';
    state.loading = state.OTPMsgDisabled = true;
    const outcome = await this.service.request('b2b', owner);
    state.loading = state.OTPMsgDisabled = false;
    state.codeSent = outcome === 'sent';
    // Asking again helps, except for somebody whom the server does not know.
    state.resetBtnDisabled = outcome === 'unknown user';
    if (!state.codeSent) this._base._alertService.error(requestMistake(outcome));
    return outcome;
  }
}
