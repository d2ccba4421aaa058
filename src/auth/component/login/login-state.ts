import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { reactive } from '@/core/reactive';
import type { SignInResult } from '../../session/sign-in-result';
import { SignUpForm } from '../registration/sign-up-form';

/** What stands in the fields of the sign-in form. */
export class SignInForm {
  /** User code or e-mail. */
  @reactive accessor email = '';
  @reactive accessor password = '';
  @reactive accessor remember = true;
  @reactive accessor coupancode = '';
  @reactive accessor languagecode = 'en';
  @reactive accessor domainurl = '';
  @reactive accessor IsCustomAD = 'false';
  /** The typed one-time code. */
  @reactive accessor PlainOTP = '';
}

export interface LanguageChoice {
  Language_Name: string;
  Language_Code: string;
}

/**
 * All that the login screen shows and remembers. Each topic of the screen has a service of its own
 * that works on this state; the component only binds them.
 */
@Injectable()
export class LoginState {
  readonly model = new SignInForm();
  @reactive accessor modelRegister = new SignUpForm();

  // The screen as a whole
  @reactive accessor showMultitenancyPop = false;
  /** In a build for many organisations: this screen has got one. */
  @reactive accessor organisationChosen = false;
  /** "Yes": the organisation and those below it are offered in a list. */
  @reactive accessor IsDomainListDisplay = 'No';
  /** The organisation and its settings are known. */
  @reactive accessor showContent = false;
  /** False while the learner has to choose a language first. */
  @reactive accessor visiblescreen = false;
  /** The screen stands inside another page. */
  @reactive accessor isFromModel = false;
  @reactive accessor loginbg = '';
  @reactive accessor copyText = '';
  @reactive accessor topRightvalue = '';
  @reactive accessor projectTitle = '';
  @reactive accessor txtPrivacyPolicyURL = '-';
  @reactive accessor txtTNCURL = '-';
  @reactive accessor showLanguageDropdown = 'NO';
  @reactive accessor Language: LanguageChoice[] = [];
  /** Asks for the screen's start, or for the organisation's settings, once more. */
  readonly restart = new Subject<'load' | 'proceed'>();
  returnUrl = '/';
  domainId = '';
  signuptemplate = 'None';

  // Which way in shows
  @reactive accessor isLoginWithOTP = false;
  @reactive accessor loading = false;
  @reactive accessor submitted = false;

  // User name and password
  /** The password of the last try, as the server got it. */
  plainpwd = '';
  passpatt = /^/;
  @reactive accessor Message = '';
  /** "E": e-mail address, "U": user name, "B": either. */
  @reactive accessor getSwitch = '';
  @reactive accessor pattern1 = '.*';
  @reactive accessor IsForgotPasswordDisplay = true;
  @reactive accessor showRememberMe = true;
  @reactive accessor isCustomeActive = false;
  @reactive accessor userTypeADFS = 'false';
  @reactive accessor chkEmployees = '';
  @reactive accessor chkOthers = '';
  @reactive accessor chkAssociates = '';
  @reactive accessor rbtMissingInfoPopUp = false;
  rbtUsersWithSameEmailID = 'NO';

  // Coupons
  @reactive accessor rbtDisplayCouponCode = false;
  @reactive accessor isCoupanCode = false;
  @reactive accessor isInvalidCoupan = false;
  @reactive accessor txtCouponTitle = 'HAVECOMPANYCODE';
  @reactive accessor txtCouponTextTitleKey = 'COUPONCODE';

  // Captcha
  @reactive accessor showCaptchaValidation = false;
  /** Turned off and on again, the captcha draws a new text. */
  @reactive accessor refreshCaptchaValidation = false;

  // Texts that the organisation may choose, as translation keys
  @reactive accessor txtLoginUserNameText = 'USERNAMEEMAILID';
  @reactive accessor txtLoginUsernameWatermarkText = 'ENTERUSERNAMEHERE';
  @reactive accessor txtPasswordText = 'PASSWORD';
  @reactive accessor txtPasswordWatermarkText = 'ENTERPASSWORDHERE';
  @reactive accessor txtForgotPasswordTitle = 'Forgot Password';
  @reactive accessor signInUserNamePassword = 'SIGNIN_WITH_USERNAMEAND_PASSWORD';
  @reactive accessor signInText = 'SIGN_IN_WITH';
  @reactive accessor sSOText = 'SSO';

  // Single sign-on
  @reactive accessor isSSOEnabled = 'NO';
  @reactive accessor isSAMLSSOEnabled = 'NO';
  @reactive accessor isOauthSSOEnabled = 'NO';
  @reactive accessor isOauthGoogleSSOEnabled = 'NO';
  @reactive accessor aDFSButtonName: string[] = [];
  aDFSHostUrls: string[] = [];
  sSOAPPIDs: string[] = [];
  /** False where the organisation signs in through its own server alone. */
  @reactive accessor isOtherDisplay = true;

  // One-time codes and the second factor
  @reactive accessor isOTPbasedLogin = false;
  @reactive accessor isTwofactorauthantication = false;
  @reactive accessor twofactorauthanticationscreen = false;
  /** The accepted answer that waits for its second factor, and the password that came with it. */
  authdata: SignInResult | null = null;
  userPlainpassword = '';
  /** Whom the codes of this attempt are for. */
  reservemail = '';
  SendOTPAlert = 'Email';
  txtOTPValidationmessage = 'OTPSENDTOYOUREMAILORMOBILENUMBER';
  IsMPIN = 'No';
  /** Which step of a registration or a code sign-in shows. */
  @reactive accessor validateOtp = false;
  @reactive accessor register = false;
  /** The last request for a code has sent one. */
  @reactive accessor codeSent = true;
  /** Seconds between two requests. */
  OTPTime = 0;
  @reactive accessor resetBtnDisabled = false;
  @reactive accessor OTPMsgDisabled = false;

  // Self-registration
  @reactive accessor signUp = '';
  @reactive accessor IsNewSignUp = 'No';
  @reactive accessor IsCorporateEmailID = 'No';
  @reactive accessor AskCompanyName = 'No';
  @reactive accessor loadSignUpPage = false;
  /** "Yes": a registration has just ended and signs in with its own credentials. */
  isLoginAfterSignup = 'No';

  /** A form to sign in stands on the screen, and nothing that comes before or after it. */
  get signingIn(): boolean {
    const { showContent, visiblescreen, showMultitenancyPop } = this;
    const further = this.validateOtp || this.loadSignUpPage || this.register;
    return showContent && visiblescreen && !showMultitenancyPop && !further;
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
    this.isLoginWithOTP = this.submitted = false;
  }

  signinwithOTP(): void {
    this.isLoginWithOTP = true;
    this.submitted = false;
  }
}
