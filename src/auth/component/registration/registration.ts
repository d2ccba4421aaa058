import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { RegisterService } from '../../register-service';
import { CouponCheck } from '../login/coupon-check';
import { LoginTopic } from '../login/login-topic';
import { PasswordSignIn } from '../login/password-sign-in';
import { SignUpForm } from '../login/sign-up-form';
import { isEmailRegexValid, isEmailValid } from './email-rules';
import { MasterLists } from './master-lists';
import { answerOf } from './registration-answers';
import { getRandompassword, registrationRecord } from './registration-record';
import { type SignUpField, templateOf } from './templates';

/** Opens an account for a newcomer: the form, the server's answer, and the password that follows. */
@Injectable()
export class Registration extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private readonly coupons = inject(CouponCheck);
  private readonly passwordSignIn = inject(PasswordSignIn);
  private readonly lists = inject(MasterLists);

  private readonly asked = signal<SignUpField[]>([]);
  readonly fields = computed(() => {
    const { isCoupanCode, txtCouponTextTitleKey } = this.state;
    const coupon: SignUpField = { label: txtCouponTextTitleKey, text: 'coupancode' };
    return [...this.asked(), ...(isCoupanCode ? [coupon] : [])];
  });
  /** The fields show what they lack. */
  readonly submitted1 = signal(false);

  async IsSignupClick(): Promise<void> {
    const { state } = this;
    const masters = await this._base._appSessionObject.getDomainSetting(
      'chkUserMastersOnRegistration',
    );
    const fields = templateOf(state.signuptemplate).fields({
      company: state.AskCompanyName === 'Yes',
      masters: masters.map(({ SwitchValue }) => SwitchValue).filter(Boolean),
    });
    this.asked.set(fields);
    for (const { master, under } of fields) if (master && !under) void this.lists.load(master);
  }

  /** Back to the sign-in form; what was typed goes. */
  isLogin(): void {
    const { state } = this;
    state.modelRegister = new SignUpForm();
    state.loadSignUpPage = state.validateOtp = state.register = false;
    state.sendOtp = true;
    state.isLoginAfterSignup = 'No';
  }

  /** What is wrong with a field, as a translation key; empty when nothing is. */
  mistakeIn({ text, master, optional }: SignUpField): string {
    const { modelRegister, IsCorporateEmailID, isInvalidCoupan } = this.state;
    if (master) return modelRegister.masters[master]?.Name.trim() ? '' : 'MASTERDATAMISSING';
    const typed = modelRegister[text!].trim();
    if (!typed) return optional ? '' : 'MASTERDATAMISSING';
    if (text === 'EmailID') {
      if (!isEmailRegexValid(typed)) return 'ENTEREMAIL';
      return IsCorporateEmailID === 'Yes' && !isEmailValid(typed) ? 'COMPANYEMAILONLY' : '';
    }
    return text === 'coupancode' && isInvalidCoupan ? 'INVALIDCOUPON' : '';
  }

  async userRegister(): Promise<void> {
    const { state } = this;
    const form = state.modelRegister;
    this.submitted1.set(true);
    state.isInvalidCoupan = false;
    state.isLoginAfterSignup = 'No';
    if (this.fields().some((field) => this.mistakeIn(field))) return;
    state.loading = true;
    try {
      const domainID = this.session(enAppSession.domainID);
      const refused =
        state.isCoupanCode &&
        (await this.coupons.isvalidcoupan(domainID, form.coupancode.trim(), form.EmailID.trim()));
      if (!refused) await this.isregistered(domainID);
    } catch {
      this._base._alertService.error('TECHNICALISSUE');
    }
    state.loading = false;
  }

  async isregistered(domainID: string): Promise<void> {
    const { state } = this;
    const form = state.modelRegister;
    const template = templateOf(state.signuptemplate);
    for (const { text } of this.fields()) if (text) form[text] = form[text].trim();
    form.UserCode = template.userCode(form);
    form.Password = getRandompassword();
    const reply = await firstValueFrom(
      this._registerService.registeruser(
        registrationRecord(form, template, domainID, state.model.languagecode),
      ),
    );
    const [result = '', userID = ''] = String(reply ?? '').split('|');
    const { sent, error, named } = answerOf(result);
    scrollTo({ top: 0 });
    if (!sent) {
      const text = this.translate(error!);
      this._base._alertService.error(named ? `${form.UserCode} ${text}` : text);
      return;
    }
    state.isLoginAfterSignup = await this.setting('rbtIsLoginAfterSignUp');
    this._base._alertService.success(
      form.EmailID
        ? `${this.translate('OTPSENDTO')} ${form.EmailID}`
        : state.txtOTPValidationmessage,
    );
    this.submitted1.set(false);
    state.sendOtp = false;
    state.validateOtp = true;
    // The server prepares the new account; nobody waits for it.
    firstValueFrom(this._registerService.runInitialConfiguration(domainID, userID)).catch(
      () => undefined,
    );
  }

  /** `activated`: an account that came from the sign-in form, where its first code was asked. */
  async setpassword(activated = false): Promise<void> {
    const { state } = this;
    const form = state.modelRegister;
    if (activated) {
      form.UserCode = form.EmailID = state.model.email;
      state.signUp = 'YES';
      state.isLoginAfterSignup = 'Yes';
    }
    // Signing in leaves such blanks out too.
    form.OldPassword = form.OldPassword.trim();
    form.NewPassword = form.NewPassword.trim();
    state.loading = true;
    try {
      const { message } = await firstValueFrom(
        this._registerService.changePassword(
          {
            DomainID: this.session(enAppSession.domainID),
            Option: 'ChangePassword',
            UserCode: form.UserCode,
            userEmail: form.EmailID,
            OldPassword: form.OldPassword,
            NewPassword: form.NewPassword,
            isSecuredPassword: true,
            isUserActivated: activated,
          },
          domainCipherKey(this.session(enAppSession.apiSecretKey)),
        ),
      );
      await this.passwordAnswered(message ?? '');
    } catch {
      this._base._alertService.error('TECHNICALISSUE');
    }
    state.loading = false;
  }

  async confirmationmail(): Promise<void> {
    const { EmailID } = this.state.modelRegister;
    const answer = await firstValueFrom(
      this._registerService.confirmationmail({
        Ref_Domain_Id: this.session(enAppSession.domainID),
        User_Email: EmailID,
        Created_By: EmailID,
        Template: '',
        DownloadURL: this.session(enAppSession.domainUrl),
      }),
    );
    if (answer !== 'SEND') return;
    this.isLogin();
    this.state.model.email = EmailID;
    this._base._alertService.success(`${this.translate('MAILCONFIRMATIONLINK')} ${EmailID}`);
  }

  private async passwordAnswered(message: string): Promise<void> {
    const { state } = this;
    const pin = state.IsMPIN === 'Yes';
    const changed = pin ? 'MPIN_CHANGED' : 'PASSWORD_CHANGED';
    const refusals: Record<string, string> = {
      NoSuchUser: 'NO_SUCH_USER',
      PasswordMatch: pin ? 'CANNOTSETOLDMPIN' : 'CANNOTSETOLDPASSWORD',
    };
    const mailed = message === 'Your password has been mailed to your Email Id.';
    if (!mailed && message !== 'Password Changed Successfully.') {
      this._base._alertService.error(refusals[message] ?? 'TECHNICALISSUE');
      return;
    }
    this.logPasswordChange();
    const welcome = !mailed && state.signUp.toUpperCase() === 'YES';
    this._base._alertService.success(welcome ? 'SIGNUPSUCCESSFULLY' : changed);
    if (mailed) this.isLogin();
    else if (state.isLoginAfterSignup === 'Yes') await this.passwordSignIn.isLoginSuccess();
    else await this.confirmationmail();
  }

  private logPasswordChange(): void {
    const changed = this.translate('PASSWORD_CHANGED');
    this._base._loggingService.setEventlog(
      this.translate('PASSWORDCHANGE'),
      this.translate('CHANGEPASSWORD'),
      changed,
      changed,
      changed,
      this.translate('SUCCESS'),
    );
  }
}
