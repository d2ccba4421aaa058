import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { CodeNotice } from '../../codes/code-notice';
import { type ChangeOutcome, changeText, PasswordChange } from '../../password/password-change';
import { RegisterService } from '../../register-service';
import { CouponCheck } from '../login/coupon-check';
import { LoginTopic } from '../login/login-topic';
import { codeOfNewcomer, FirstCode } from '../login/codes/first-code';
import { OneTimeCodes } from '../login/codes/one-time-codes';
import { PasswordSignIn } from '../login/password-sign-in';
import { SignUpForm } from './sign-up-form';
import { bornBefore } from './birth-date';
import { isEmailValid, isMailAddress } from './email-rules';
import { MasterLists } from './master-lists';
import { answerOf, enrolmentOf, type RegistrationAnswer } from './registration-answers';
import { getRandompassword, registrationRecord } from './registration-record';
import { type Given, type SignUpField, type SignUpTemplate, templateOf } from './templates';

/** Digits, with a point or, as most languages write it, a comma at most. */
export const validYears = (text: string): boolean => /^\d*[.,]?\d*$/.test(text);

/** Opens an account for a newcomer: the form, the server's answer, and the password that follows. */
@Injectable()
export class Registration extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private readonly coupons = inject(CouponCheck);
  private readonly passwordSignIn = inject(PasswordSignIn);
  private readonly codes = inject(OneTimeCodes);
  private readonly firstCode = inject(FirstCode);
  private readonly notice = inject(CodeNotice);
  private readonly passwords = inject(PasswordChange);
  private readonly lists = inject(MasterLists);
  /** The account that waits for its code, of somebody who may go back to the form. */
  private begun?: { UserCode: string; EmailID: string };

  private readonly asked = signal<SignUpField[]>([]);
  /** The screen on show, of a form that has several. */
  readonly isScreenOne = signal(0);
  readonly screens = computed(
    () => 1 + Math.max(0, ...this.asked().map(({ screen }) => screen ?? 0)),
  );
  readonly isLastScreen = computed(() => this.isScreenOne() === this.screens() - 1);
  readonly fields = computed(() => {
    const { isCoupanCode, txtCouponTextTitleKey } = this.state;
    const coupon: SignUpField = { label: txtCouponTextTitleKey, text: 'coupancode' };
    const fields = this.asked().filter(({ screen }) => (screen ?? 0) === this.isScreenOne());
    return isCoupanCode && this.isLastScreen() ? [...fields, coupon] : fields;
  });
  /** The fields show what they lack. */
  readonly submitted1 = signal(false);
  /** A candidate is enrolled, now or already before. */
  readonly enrolled = signal<'new' | 'known' | null>(null);

  IsSignupClick(): void {
    const { state } = this;
    const oldest = this.setting('txtMaximumUserAge');
    const fields = this.template().fields({
      company: state.AskCompanyName,
      masters: this.switches.checked('chkUserMastersOnRegistration').filter(Boolean),
      bornFrom: parseFloat(oldest) ? bornBefore(oldest) : '',
      bornUntil: bornBefore(this.setting('txtMinimumUserAge')),
    });
    this.asked.set(fields);
    for (const { master, under, parent } of fields) {
      if (master && !under) void this.lists.load(master, parent);
    }
  }

  enrols(): boolean {
    return !!this.template().enrols;
  }

  /** Back to the sign-in form; what was typed goes. */
  isLogin(): void {
    const { state } = this;
    state.modelRegister = new SignUpForm();
    state.view = 'password';
    state.isLoginAfterSignup = false;
  }

  /** What is wrong with a field, as a translation key; empty when nothing is. */
  mistakeIn({ text, master, optional, type, isAddress, min, max }: SignUpField): string {
    const { modelRegister, IsCorporateEmailID, isInvalidCoupan } = this.state;
    const value = master ? modelRegister.masters[master]?.Name : modelRegister[text!];
    const typed = value?.trim() ?? '';
    if (!typed) return optional ? '' : 'MASTERDATAMISSING';
    if (isAddress) {
      if (!isMailAddress(typed)) return 'ENTEREMAIL';
      return IsCorporateEmailID && !isEmailValid(typed) ? 'COMPANYEMAILONLY' : '';
    }
    if (type === 'date') {
      return (min && typed < min) || (max && typed > max) ? 'BIRTHDATEOUTSIDE' : '';
    }
    if (text === 'ExtraField3') return validYears(typed) ? '' : 'YEARS_WRONG';
    return text === 'coupancode' && isInvalidCoupan ? 'INVALIDCOUPON' : '';
  }

  nextScreenQZX(screen: number): void {
    this.submitted1.set(false);
    this.isScreenOne.set(screen);
  }

  havecoupancode(): void {
    this.state.isCoupanCode = !this.state.isCoupanCode;
    this.state.modelRegister.coupancode = '';
  }

  async userRegister(): Promise<void> {
    const { state } = this;
    const form = state.modelRegister;
    this.submitted1.set(true);
    state.isInvalidCoupan = false;
    state.isLoginAfterSignup = false;
    if (this.fields().some((field) => this.mistakeIn(field))) return;
    if (!this.isLastScreen()) {
      this.nextScreenQZX(this.isScreenOne() + 1);
      return;
    }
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
    const template = this.template();
    const given: Given = {
      language: (this.session(enAppSession.defaultLanguage) || 'en').toLowerCase(),
      number: this._base._commonService.randomNumber(),
    };
    for (const { text } of this.asked()) if (text) form[text] = form[text].trim();
    form.UserCode = template.userCode(form, given);
    form.Password = template.password?.(form) ?? getRandompassword();
    const record = registrationRecord(form, template, domainID, given);
    const reply = await firstValueFrom(
      template.enrols
        ? this._registerService.parvellregisteruser({ ...record, StateID: '', CityID: '' })
        : this._registerService.registeruser(record),
    );
    const [result = '', userID = ''] = String(reply ?? '').split('|');
    const answer = template.enrols ? enrolmentOf(result) : answerOf(result);
    scrollTo({ top: 0 });
    if (!answer.sent) {
      if (this.isBegun()) await this.askForCode(true);
      else this.showRefusal(answer, template);
      return;
    }
    if (template.enrols) this.welcome(answer);
    else await this.askForCode();
    if (answer.known) return;
    // The server prepares the new account; nobody waits for it.
    firstValueFrom(this._registerService.runInitialConfiguration(domainID, userID)).catch(
      () => undefined,
    );
  }

  /** `activated`: an account that came from the sign-in form, where its first code was asked. */
  async setpassword(password: string, activated: boolean): Promise<void> {
    const { state } = this;
    const form = state.modelRegister;
    if (activated) {
      form.UserCode = form.EmailID = state.model.email;
      state.isLoginAfterSignup = true;
    }
    form.NewPassword = password;
    state.loading = true;
    const outcome = await this.passwords.change(
      { userCode: form.UserCode, email: form.EmailID, activated },
      password,
    );
    await this.passwordAnswered(outcome, activated);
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
    ).catch(() => '');
    // Without the mail, too, the account has its password now.
    this.isLogin();
    this.state.model.email = EmailID;
    this.state.model.password = '';
    if (answer !== 'SEND') return;
    this._base._alertService.success(`${this.translate('MAILCONFIRMATIONLINK')} ${EmailID}`);
  }

  private template(): SignUpTemplate {
    return templateOf(this.state.signuptemplate);
  }

  private showRefusal({ error, named }: RegistrationAnswer, { existing }: SignUpTemplate): void {
    const { UserCode, EmailID } = this.state.modelRegister;
    const text = this.translate((named && existing) || error!);
    this._base._alertService.error(named ? `${existing ? UserCode : EmailID} ${text}` : text);
  }

  /** The server refuses it a second time, but all that this account lacks is its code. */
  private isBegun(): boolean {
    const { UserCode, EmailID } = this.state.modelRegister;
    return this.begun?.UserCode === UserCode && this.begun.EmailID === EmailID;
  }

  private async askForCode(again = false): Promise<void> {
    const { state } = this;
    const { UserCode, EmailID } = state.modelRegister;
    state.isLoginAfterSignup = this.switches.isOn('rbtIsLoginAfterSignUp');
    const code = codeOfNewcomer(UserCode, EmailID ? this.notice.named(EmailID) : undefined);
    const open = () => this.validateOTP(UserCode);
    if (again) {
      await this.codes.send('sign-up code', code, open);
      return;
    }
    this.begun = { UserCode, EmailID };
    this.codes.expect('sign-up code', code, open);
  }

  /** The newcomer has the code that their registration has sent. */
  private async validateOTP(user: string): Promise<void> {
    const { state } = this;
    if (!state.isForPupils) {
      this.firstCode.askForPassword('sign-up password');
      return;
    }
    const registered = await this.firstCode.isRegistered(user);
    void this._base._loggingService.setEventslog('event_register_registered', 'Success', 'Success');
    if (!registered) return;
    if (state.isLoginAfterSignup) {
      await this.passwordSignIn.isLoginSuccess();
      return;
    }
    this.isLogin();
    this._base._alertService.success('SIGNUPSUCCESSFULLY');
  }

  /** Candidates need no code: they are told what to sign in with. */
  private welcome({ known }: RegistrationAnswer): void {
    const { state } = this;
    const { UserCode, Password } = state.modelRegister;
    state.model.email = known ? '' : UserCode;
    state.model.password = known ? '' : Password;
    state.modelRegister = new SignUpForm();
    this.submitted1.set(false);
    this._base._alertService.success('VALIDATIONSUCCESSFUL');
    this.enrolled.set(known ? 'known' : 'new');
  }

  private async passwordAnswered(outcome: ChangeOutcome, activated: boolean): Promise<void> {
    const { state } = this;
    if (outcome === 'unknown user') {
      // The server has forgotten that the code was right.
      this._base._alertService.hide();
      this.codes.step.lapse();
      state.view = activated ? 'first code' : 'sign-up code';
      return;
    }
    const text = changeText(outcome, state.IsMPIN);
    if (outcome !== 'changed' && outcome !== 'mailed') {
      this._base._alertService.error(text);
      return;
    }
    const mailed = outcome === 'mailed';
    const welcome = !mailed && (activated || state.signUp === 'yes');
    this._base._alertService.success(welcome ? 'SIGNUPSUCCESSFULLY' : text);
    if (mailed) this.isLogin();
    else if (state.isLoginAfterSignup) await this.passwordSignIn.isLoginSuccess();
    else await this.confirmationmail();
  }
}
