import { DestroyRef, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { AuthService } from '../../auth-service';
import { OwnAccounts } from '../../password/own-account';
import { looksLikeMarkup } from '../../password/password-rules';
import { Proofs } from '../../session/proofs';
import { failureOf, refusalOf } from '../../session/refusals';
import { ForeignReplyError } from '../../session/sign-in-reply';
import type { SignInResult } from '../../session/sign-in-result';
import { codeOfNewcomer, FirstCode } from './codes/first-code';
import { OneTimeCodes } from './codes/one-time-codes';
import { CouponCheck } from './coupon-check';
import { LoginTopic } from './login-topic';
import { SignInCompletion } from './sign-in-completion';

const after = (milliseconds: number, act: () => void) => setTimeout(act, milliseconds);

/** Signing in with user name and password, up to the server's answer. */
@Injectable()
export class PasswordSignIn extends LoginTopic {
  private readonly _authService = inject(AuthService);
  protected readonly accounts = inject(OwnAccounts);
  private readonly codes = inject(OneTimeCodes);
  protected readonly completion = inject(SignInCompletion);
  private readonly coupons = inject(CouponCheck);
  private readonly firstCode = inject(FirstCode);
  private readonly proofs = inject(Proofs);
  /** Whoever has gone on to another page is neither signed in nor led away by what comes late. */
  protected readonly left = inject(DestroyRef);

  /** Where somebody gets a new password who has forgotten theirs. */
  readonly forgottenPage: string = 'passwordmanagement';
  /** What is said where nobody is named. */
  readonly userMissing: string = _('ENTERUSERNAME');
  /** By these ids organisations' style sheets know the fields. */
  readonly ids = {
    user: 'INPUT_B2B_USER_LOGIN_USERNAME',
    password: 'INPUT_B2B_USER_LOGIN_PASSWORD',
  };

  /** What is sent nowhere. */
  protected readonly isRefused: (typed: string) => boolean = looksLikeMarkup;

  redirectToManagePassword(): void {
    this._base._navigation.navigate([this.forgottenPage]);
  }

  rememberme(isWanted: boolean): void {
    this.state.model.remember = isWanted;
  }

  havecoupancode(): void {
    this.state.isCoupanCode = !this.state.isCoupanCode;
    this.state.model.coupancode = '';
  }

  typeCoupon(typed: string): void {
    this.state.model.coupancode = typed;
    this.state.isInvalidCoupan = false;
  }

  /** Who signs in: "1" somebody of the organisation's own directory, "0" anybody else. */
  getType(type: '0' | '1'): void {
    this.state.userTypeADFS = String(type === '1');
  }

  async signin(): Promise<void> {
    const { state } = this;
    const { model } = state;
    const { _alertService } = this._base;
    _alertService.hide();
    state.loading = state.submitted = true;
    state.isInvalidCoupan = false;
    model.email = model.email.trim();
    state.plainpwd = model.password = model.password.trim();
    if ([model.email, model.password].some(this.isRefused)) {
      state.loading = false;
      _alertService.error('INVALIDINPUT');
    } else if (state.userMissing || state.passwordMissing || state.couponMistake) {
      state.loading = false;
    } else if (!this.proofs.isCaptchaRight()) {
      state.loading = false;
      _alertService.error('INVALIDCAPTCHA');
    } else {
      await this.isLoginSuccess();
    }
  }

  /** Starts a sign-in with what stands in the form; a registration that has just ended too. */
  async isLoginSuccess(): Promise<void> {
    const domainID = this.session(enAppSession.domainID);
    if (!this._base._commonService.isOnLine()) {
      this.refuse('Please_check_internet_connectivity');
    } else if (!domainID) {
      this.refuse('Unable to connect to remote server, please try again');
    } else {
      this.useNewAccount();
      this.accounts.forgetNewcomer();
      try {
        if (await this.namesCompany(domainID)) await this.proceedLoginValidation(domainID);
      } catch (error) {
        if (this.left.destroyed) return;
        if (error instanceof ForeignReplyError) {
          this.refuse('INVALID_RESPONSE_DATA', true);
          return;
        }
        this.logSignIn((error as Error).message);
        this.refuse(failureOf(error));
        this.renewCaptcha();
      }
    }
  }

  /** Asks the server, and goes on with its answer. */
  protected async proceedLoginValidation(domainID: string): Promise<void> {
    const { model } = this.state;
    model.IsCustomAD = this.state.userTypeADFS;
    if (await this.proofs.isShared(model.email)) {
      this.refuse('PLEASEUSEUSERNAME');
      return;
    }
    const advanced = this.setting('rbtAPIRequestMode') === 'Advance';
    this.state.plainpwd ||= model.password;
    const { email, IsCustomAD } = model;
    const { plainpwd } = this.state;
    const result = await this.signInSession.ask(() =>
      this._authService.login(email, plainpwd, domainID, IsCustomAD, advanced),
    );
    if (!this.left.destroyed) await this.answer(result);
  }

  /** The password breaks the organisation's rule, so it must be changed before anything else. */
  isPasswordWeak(): boolean {
    const { plainpwd, passpatt, view } = this.state;
    if (view === 'first code') return false;
    return plainpwd !== '' && !passpatt.test(plainpwd) && location.pathname === '/login';
  }

  protected renewCaptcha(): void {
    if (!this.state.showCaptchaValidation) return;
    this.state.refreshCaptchaValidation = false;
    after(200, () => (this.state.refreshCaptchaValidation = true));
  }

  /** `open`: lets somebody in whose password was right, once they have proven what else is asked for. */
  protected async prove(result: SignInResult, open: () => Promise<void>): Promise<void> {
    const code = await this.proofs.secondFactor(result);
    if (code) await this.codes.send('second factor', code, open);
    else await open();
  }

  /** Whom the session will work for; nobody inherits the company code of whoever was here before. */
  private async namesCompany(domainID: string): Promise<boolean> {
    const { isCoupanCode, model, rbtDisplayCouponCode } = this.state;
    if (!rbtDisplayCouponCode) return true;
    if (!isCoupanCode) this._authService.setCoupanSession([]);
    const code = model.coupancode.trim();
    const isRefused =
      isCoupanCode && (await this.coupons.isvalidcoupan(domainID, code, model.email));
    if (isRefused) this.state.loading = false;
    return !isRefused;
  }

  private async answer(result: SignInResult | null): Promise<void> {
    const { model, plainpwd } = this.state;
    if (!result?.Message) {
      // Nobody has judged the password.
      this.refuse('TECHNICALISSUE');
      return;
    }
    if (result.Message === 'User Login Successful.') {
      await this.accept(result);
      return;
    }
    if (result.Message === 'PLEASEVALIDATEOTP') {
      const code = codeOfNewcomer(model.email + plainpwd, _('PLEASEVALIDATEOTP'));
      await this.firstCode.requestOTP(code, () => this.isLoginSuccess());
      return;
    }
    const refusal = refusalOf(result.Message);
    this.refuse(refusal.alert ?? this.credentialsText(), refusal.keep);
    if (!refusal.logged) return;
    this.logSignIn(result.Message);
    this.renewCaptcha();
    if (refusal.renews) this.leadToNewPassword(refusal.renews);
  }

  /** That page says the reason, too: here it stands for a moment only. */
  private leadToNewPassword(why: string): void {
    const { router } = this._base._navigation;
    after(2000, () => {
      if (!this.left.destroyed) void router.navigateByUrl('/changepassword', { state: { why } });
    });
  }

  private async accept(result: SignInResult): Promise<void> {
    // Whoever has no mailbox could get no code for another one.
    if (result.Email && this.isPasswordWeak() && this.state.model.IsCustomAD !== 'true') {
      this.refuse('PASSWORDWEAK', true);
      this.leadToNewPassword(_('PASSWORD_TOO_WEAK'));
      return;
    }
    // Not what stands in the field by now: this one signs every later request.
    const password = this.state.plainpwd;
    await this.prove(result, () => this.completion.isloginvalidate(result, password));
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
    if (!state.isLoginAfterSignup) return;
    model.email = state.isForPupils ? modelRegister.FirstName : modelRegister.EmailID;
    model.password = state.isForPupils ? modelRegister.Password : modelRegister.NewPassword;
    model.coupancode = modelRegister.coupancode;
    state.plainpwd = model.password;
    // Once: whoever signs in next on this screen uses the form, which shows again.
    state.isLoginAfterSignup = false;
    state.view = 'password';
  }
}
