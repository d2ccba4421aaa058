import { Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { reactive } from '@/core/reactive';
import type { LanguageChoice } from '../../door/language-choice.component';
import { SignUpForm } from '../registration/sign-up-form';

/**
 * What stands on the screen, one thing at a time:
 * - `wait`: the organisation and its settings are on their way;
 * - `organisation`, `language`: asked before anything else, where there are several;
 * - `password`, `by code`, `own server`: the ways to sign in. The second asks whom the code is for, the
 *   third leaves it all to the organisation's own server;
 * - `second factor`, `sign-in code`, `first code`: a code that was sent, after the password, in place of it,
 *   or to an account that waited for it and has its `first password` to choose then;
 * - `sign-up`, `sign-up code`, `sign-up password`: the steps to a new account.
 */
export type LoginView =
  | 'wait'
  | 'organisation'
  | 'language'
  | 'password'
  | 'by code'
  | 'own server'
  | 'second factor'
  | 'sign-in code'
  | 'first code'
  | 'first password'
  | 'sign-up'
  | 'sign-up code'
  | 'sign-up password';

/** What stands in the fields of the sign-in form. */
export class SignInForm {
  /** User code or e-mail. */
  email = '';
  password = '';
  remember = true;
  coupancode = '';
  domainurl = '';
  IsCustomAD = 'false';

  constructor() {
    reactive(this);
  }
}

/**
 * All that the login screen shows and remembers. Each topic of the screen has a service of its own
 * that works on this state; the component only binds them.
 */
@Injectable()
export class LoginState {
  readonly model = new SignInForm();
  modelRegister = new SignUpForm();

  // The screen as a whole
  view: LoginView = 'wait';
  /** In a build for many organisations: this screen has got one. */
  organisationChosen = false;
  /** The organisation and those below it are offered in a list. */
  IsDomainListDisplay = false;
  /** The screen stands inside another page. */
  isFromModel = false;
  loginbg = '';
  copyText = '';
  topRightvalue = '';
  projectTitle = '';
  txtPrivacyPolicyURL = '';
  txtTNCURL = '';
  showLanguageDropdown = false;
  Language: LanguageChoice[] = [];
  /** Asks for the screen's start, or for the organisation's settings, once more. */
  readonly restart = new Subject<'load' | 'proceed'>();
  domainId = '';
  signuptemplate = 'None';

  loading = false;
  submitted = false;

  // User name and password
  /** The password of the last try, as the server got it. */
  plainpwd = '';
  passpatt = /^/;
  Message = '';
  /** "E": e-mail address, "U": user name, "B": either. */
  getSwitch = '';
  pattern1 = '.*';
  IsForgotPasswordDisplay = true;
  showRememberMe = true;
  isCustomeActive = false;
  userTypeADFS = 'false';
  chkEmployees = '';
  chkOthers = '';
  chkAssociates = '';
  rbtMissingInfoPopUp = false;

  // Coupons
  rbtDisplayCouponCode = false;
  isCoupanCode = false;
  isInvalidCoupan = false;
  txtCouponTitle = 'HAVECOMPANYCODE';
  txtCouponTextTitleKey = 'COUPONCODE';

  // Captcha
  showCaptchaValidation = false;
  /** Turned off and on again, the captcha draws a new text. */
  refreshCaptchaValidation = false;

  // Texts that the organisation may choose, as translation keys
  txtLoginUserNameText = 'USERNAMEEMAILID';
  txtLoginUsernameWatermarkText = 'ENTERUSERNAMEHERE';
  txtPasswordText = 'PASSWORD';
  txtPasswordWatermarkText = 'ENTERPASSWORDHERE';
  txtForgotPasswordTitle = 'Forgot Password';
  signInUserNamePassword = 'SIGNIN_WITH_USERNAMEAND_PASSWORD';
  signInText = 'SIGN_IN_WITH';
  sSOText = 'SSO';

  // Single sign-on
  isSSOEnabled = false;
  isSAMLSSOEnabled = false;
  isOauthSSOEnabled = false;
  isOauthGoogleSSOEnabled = false;
  aDFSButtonName: string[] = [];
  aDFSHostUrls: string[] = [];
  sSOAPPIDs: string[] = [];

  /** People can sign in by a code. */
  isOTPbasedLogin = false;
  /** Four digits stand in for a password. */
  IsMPIN = false;

  // Self-registration
  /** "yes" offers it, "no" has none. */
  signUp = '';
  /** The forms have the organisation's own fields. */
  IsNewSignUp = false;
  IsCorporateEmailID = false;
  AskCompanyName = false;
  /** A registration has just ended and signs in with its own credentials. */
  isLoginAfterSignup = false;

  constructor() {
    reactive(this);
  }

  /** What people may choose from: a list of one is no choice. */
  get languages(): LanguageChoice[] {
    return this.showLanguageDropdown && this.Language.length > 1 ? this.Language : [];
  }

  /** The programme for pupils, who choose a language before anything else and have a password already. */
  get isForPupils(): boolean {
    return this.signuptemplate === 'PendrelWorld - Sequenced';
  }

  /** A way to sign in stands on the screen, and nothing that comes before or after it. */
  get signingIn(): boolean {
    return ['password', 'by code', 'own server'].includes(this.view);
  }

  /** Which fields of the sign-in form still need something; asked after each try to send it. */
  get userMissing(): boolean {
    const user = this.model.email.trim();
    return !user || !new RegExp(`^(?:${this.pattern1})$`).test(user);
  }

  get passwordMissing(): boolean {
    return !this.model.password.trim();
  }

  /** What is wrong with the company code, as a translation key. */
  get couponMistake(): string {
    if (!this.isCoupanCode) return '';
    if (!this.model.coupancode.trim()) return _('COUPONREQUIRED');
    return this.isInvalidCoupan ? _('INVALIDCOUPON') : '';
  }

  signinWithUsername(): void {
    this.view = 'password';
    this.submitted = false;
  }

  signinwithOTP(): void {
    this.view = 'by code';
    this.submitted = false;
  }
}
