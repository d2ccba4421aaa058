import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { reactive } from '@/core/reactive';
import type { LanguageChoice } from '../../door/language-choice.component';
import type { SignInResult } from '../../session/sign-in-result';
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
  languagecode = 'en';
  domainurl = '';
  IsCustomAD = 'false';
  /** The typed one-time code. */
  PlainOTP = '';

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
  /** "Yes": the organisation and those below it are offered in a list. */
  IsDomainListDisplay = 'No';
  /** The screen stands inside another page. */
  isFromModel = false;
  loginbg = '';
  copyText = '';
  topRightvalue = '';
  projectTitle = '';
  txtPrivacyPolicyURL = '-';
  txtTNCURL = '-';
  showLanguageDropdown = 'NO';
  Language: LanguageChoice[] = [];
  /** Asks for the screen's start, or for the organisation's settings, once more. */
  readonly restart = new Subject<'load' | 'proceed'>();
  returnUrl = '/';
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
  rbtUsersWithSameEmailID = 'NO';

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
  isSSOEnabled = 'NO';
  isSAMLSSOEnabled = 'NO';
  isOauthSSOEnabled = 'NO';
  isOauthGoogleSSOEnabled = 'NO';
  aDFSButtonName: string[] = [];
  aDFSHostUrls: string[] = [];
  sSOAPPIDs: string[] = [];

  // One-time codes and the second factor
  isOTPbasedLogin = false;
  isTwofactorauthantication = false;
  /** The accepted answer that waits for its second factor, and the password that came with it. */
  authdata: SignInResult | null = null;
  userPlainpassword = '';
  /** Whom the codes of this attempt are for. */
  reservemail = '';
  SendOTPAlert = 'Email';
  txtOTPValidationmessage = 'OTPSENDTOYOUREMAILORMOBILENUMBER';
  IsMPIN = 'No';
  /** The last request for a code has sent one. */
  codeSent = true;
  /** Seconds between two requests. */
  OTPTime = 0;
  resetBtnDisabled = false;
  OTPMsgDisabled = false;

  // Self-registration
  signUp = '';
  IsNewSignUp = 'No';
  IsCorporateEmailID = 'No';
  AskCompanyName = 'No';
  /** "Yes": a registration has just ended and signs in with its own credentials. */
  isLoginAfterSignup = 'No';

  constructor() {
    reactive(this);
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

  get couponMissing(): boolean {
    return this.isCoupanCode && !this.model.coupancode.trim();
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
