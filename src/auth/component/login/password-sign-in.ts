import { inject, Injectable } from '@angular/core';
import { enAppSession } from '@/appservices';
import { AuthService } from '../../auth-service';
import { OwnAccounts } from '../../password/own-account';
import { looksLikeMarkup } from '../../password/password-rules';
import { failureOf, refusalOf } from '../../session/refusals';
import { ForeignReplyError } from '../../session/sign-in-reply';
import type { SignInResult } from '../../session/sign-in-result';
import { OneTimeCodes } from './codes/one-time-codes';
import { LoginTopic } from './login-topic';
import { SignInCompletion } from './sign-in-completion';

const after = (milliseconds: number, act: () => void) => setTimeout(act, milliseconds);

/** Signing in with user name and password, up to the server's answer. */
@Injectable()
export class PasswordSignIn extends LoginTopic {
  private readonly _authService = inject(AuthService);
  private readonly accounts = inject(OwnAccounts);
  private readonly codes = inject(OneTimeCodes);
  private readonly completion = inject(SignInCompletion);

  havecoupancode(): void {
    this.state.isCoupanCode = !this.state.isCoupanCode;
    this.state.model.coupancode = '';
  }

  /** Who signs in: "1" somebody of the organisation's own directory, "0" anybody else. */
  getType(type: '0' | '1'): void {
    this.state.userTypeADFS = String(type === '1');
  }

  async signin(): Promise<void> {
    const { state } = this;
    const { _alertService } = this._base;
    state.loading = state.submitted = true;
    state.isInvalidCoupan = false;
    state.model.email = state.model.email.trim();
    state.model.password = state.model.password.trim();
    state.plainpwd = state.model.password;
    if (looksLikeMarkup(state.model.email) || looksLikeMarkup(state.model.password)) {
      state.loading = false;
      _alertService.error('INVALIDINPUT');
    } else if (state.userMissing || state.passwordMissing || state.couponMissing) {
      state.loading = false;
    } else if (state.showCaptchaValidation && !this.isCaptchaRight()) {
      state.loading = false;
      _alertService.error('INVALIDCAPTCHA');
    } else {
      await this.isLoginSuccess();
    }
  }

  /** Starts a sign-in with what stands in the form; a registration that has just ended too. */
  async isLoginSuccess(): Promise<void> {
    if (!this._base._commonService.isOnLine()) {
      this.refuse('Please_check_internet_connectivity');
      return;
    }
    await this.proceedLoginValidation();
  }

  async proceedLoginValidation(): Promise<void> {
    const { model } = this.state;
    const domainID = this.session(enAppSession.domainID);
    if (!domainID) {
      this.refuse('Unable to connect to remote server, please try again');
      return;
    }
    this.useNewAccount();
    this.accounts.forgetNewcomer();
    model.IsCustomAD = this.state.userTypeADFS;
    this.state.rbtUsersWithSameEmailID = (await this.setting('rbtUsersWithSameEmailID')) || 'NO';
    const sharing = await this._authService.getDuplicateCheck(
      domainID,
      model.email,
      this.state.rbtUsersWithSameEmailID,
    );
    if (sharing >= 1) {
      this.refuse('PLEASEUSEUSERNAME');
      return;
    }
    const advanced = (await this.setting('rbtAPIRequestMode')) === 'Advance';
    this.state.plainpwd ||= model.password;
    const { email, IsCustomAD } = model;
    const { plainpwd } = this.state;
    let result: SignInResult | null;
    try {
      result = await this.signInSession.ask(() =>
        this._authService.login(email, plainpwd, domainID, IsCustomAD, advanced),
      );
    } catch (error) {
      if (error instanceof ForeignReplyError) {
        this.refuse('INVALID_RESPONSE_DATA', true);
        return;
      }
      this.logSignIn((error as Error).message);
      this.refuse(failureOf(error));
      this.renewCaptcha();
      return;
    }
    await this.answer(result ?? {});
  }

  /** The password breaks the organisation's rule, so it must be changed before anything else. */
  isPasswordWeak(): boolean {
    const { plainpwd, passpatt, view } = this.state;
    if (view === 'first code') return false;
    return plainpwd !== '' && !passpatt.test(plainpwd) && location.pathname === '/login';
  }

  renewCaptcha(): void {
    if (!this.state.showCaptchaValidation) return;
    this.state.refreshCaptchaValidation = false;
    after(200, () => (this.state.refreshCaptchaValidation = true));
  }

  /** Nobody can have typed what isn't drawn. */
  private isCaptchaRight(): boolean {
    const { captchaInput, generatedCaptch } = this._base._commonService;
    return !!generatedCaptch && captchaInput === generatedCaptch;
  }

  private async answer(result: SignInResult): Promise<void> {
    const { _navigation } = this._base;
    if (result.Message === 'User Login Successful.') {
      await this.accept(result);
      return;
    }
    if (result.Message === 'PLEASEVALIDATEOTP') {
      this.refuse('PLEASEVALIDATEOTP', true);
      await this.codes.requestOTP();
      return;
    }
    const refusal = refusalOf(result.Message);
    this.refuse(refusal.alert ?? this.credentialsText(), refusal.keep);
    if (!refusal.logged) return;
    this.logSignIn(result.Message ?? '');
    this.renewCaptcha();
    if (refusal.then) after(2000, () => _navigation.navigate([refusal.then!]));
  }

  private async accept(result: SignInResult): Promise<void> {
    if (this.isPasswordWeak() && this.state.model.IsCustomAD !== 'true') {
      this.refuse('PASSWORDWEAK', true);
      after(2000, () => this._base._navigation.navigate(['/changepassword']));
      return;
    }
    // Not what stands in the field by now: this one signs every later request.
    const password = this.state.plainpwd;
    if (await this.codes.validate2FAwhiteListingBasedonUM(result.UserMasters)) {
      await this.codes.startSecondFactor(result, password);
    } else {
      await this.completion.isloginvalidate(result, password);
    }
  }

  private credentialsText(): string {
    const { txtLoginUserNameText, txtPasswordText } = this.state;
    const [user, and, password] = [txtLoginUserNameText, 'AND', txtPasswordText].map((key) =>
      this.translate(key),
    );
    return `${this.translate('login_fail')}${user} ${and} ${password}`;
  }

  private useNewAccount(): void {
    const { state } = this;
    const { model, modelRegister } = state;
    if (state.isLoginAfterSignup !== 'Yes') return;
    const byFirstName = state.signuptemplate === 'PendrelWorld - Sequenced';
    model.email = byFirstName ? modelRegister.FirstName : modelRegister.EmailID;
    model.password = byFirstName ? modelRegister.Password : modelRegister.NewPassword;
    model.coupancode = modelRegister.coupancode;
    state.plainpwd = model.password;
    // Once: whoever signs in next on this screen uses the form, which shows again.
    state.isLoginAfterSignup = 'No';
    state.view = 'password';
  }
}
