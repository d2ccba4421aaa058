import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { enAppSession, MultiLingualService, MultiTenancy } from '@/appservices';
import { Events } from '@/core/events';
import { Device } from '@/device/device';
import { PageKeys } from '@/logging/tables/page-keys';
import { AuthService } from '../../auth-service';
import type { LanguageChoice } from './login-state';
import { LoginTopic } from './login-topic';

const isNone = (value: string): boolean => ['', '-', 'na'].includes(value.toLowerCase());
const upper = (value: string): string => (value || 'No').toUpperCase();

const popUpLabels: Record<string, ['chkEmployees' | 'chkOthers' | 'chkAssociates', string]> = {
  Employees: ['chkEmployees', 'EMPLOYEES'],
  Others: ['chkOthers', 'OTHERS'],
  Associates: ['chkAssociates', 'ASSOCIATES'],
  'Employee/Flexi': ['chkEmployees', 'EMPLOYEES_FLEXI'],
};

const emailPattern = "[a-zA-Z0-9.!#$%&’'*+/=?^_{|}~\\-]+@[a-zA-Z0-9\\-]+(?:\\.[a-zA-Z0-9\\-]+)*";

/** Brings the login screen up: the organisation's settings decide what it offers. */
@Injectable()
export class LoginStart extends LoginTopic {
  private readonly _authService = inject(AuthService);
  private readonly _multiLingual = inject(MultiLingualService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly translations = inject(TranslateService);
  private readonly events = inject(Events);
  private readonly route = inject(ActivatedRoute);
  private readonly device = inject(Device);

  private freeBackButton: () => void = () => undefined;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this.freeBackButton());
    this.state.restart
      .pipe(takeUntilDestroyed())
      .subscribe((from) => void (from === 'load' ? this.load() : this.proceed()));
  }

  async enter(): Promise<void> {
    const { _commonService } = this._base;
    await _commonService.isAppInitialized();
    if (_commonService.isMobile()) {
      this.events.publish('mobileappstatuscheck');
      this.guardBackButton();
    }
    await _commonService.readTeamsContext();
    await this.load();
  }

  async load(): Promise<void> {
    const { state } = this;
    const { _commonService, _navigation } = this._base;
    if (location.href.includes('admin_home')) {
      _navigation.navigate(['/login']);
      return;
    }
    this.readCoupon();
    state.returnUrl = this.route.snapshot.queryParamMap.get('returnUrl') || '/';
    state.domainId = this.session(enAppSession.domainID);
    await this._multiLingual.initLanguage(this.translations);
    await this.proceed();
    _commonService.showMainUI(true);
  }

  /** Reads the organisation's settings into the screen; again after each change of organisation. */
  async proceed(): Promise<void> {
    const { state } = this;
    const { _loggingService, _navigation, _appSessionObject } = this._base;
    _loggingService.savePageSession(PageKeys.PG_B2B_USER_LOGIN);
    if ((await this.setting('rbtBusinessModel')).toLowerCase() === 'b2c') {
      state.showContent = false;
      const signedIn = this.session(enAppSession.hasLoggedIn) === 'true';
      const inPortal = location.href.split('?')[0]!.includes('b2c');
      if (!inPortal) _navigation.navigate([signedIn ? 'b2c/index' : 'b2chome']);
      return;
    }
    state.rbtInterface = this._multiTenancy.rbtInterface;
    if (state.rbtInterface === 'LXP') {
      state.isFromCart = this.session(enAppSession.isFromCart) || '/home';
    }
    state.signuptemplate = (await this.setting('ddlSignUpTemplate')) || 'None';
    state.signUp = await this.setting('rbtSignUp');
    state.IsNewSignUp = await this.setting('rbtIsNewSignup');
    state.isOTPbasedLogin = upper(await this.setting('rbtOTPbasedLogin')) === 'YES';
    state.SendOTPAlert = await this.setting('rbtSendOTPAlert');
    state.txtOTPValidationmessage =
      (await this.setting('txtOTPValidationmessage')) || state.txtOTPValidationmessage;
    state.OTPTime = parseInt(await this.setting('txtOTPRequestTimeDuration')) || 0;
    state.TimmerForOTP = state.OTPTime;
    state.IsMPIN = await this.setting('rbtIsMPIN');
    const service = await this.setting('txtAuthenticationWebServiceUrl');
    state.AuthenticationWebServiceUrl = isNone(service) ? '-' : service;
    state.rbtDisplayCouponCode = (await this.setting('rbtDisplayCouponCode')) === 'Yes';
    state.txtCouponTitle = (await this.setting('txtCouponTitleKey')) || state.txtCouponTitle;
    state.txtCouponTextTitleKey =
      (await this.setting('txtCouponTextTitleKey')) || state.txtCouponTextTitleKey;
    for (const { SwitchValue } of await _appSessionObject.getDomainSetting('chkLoginPopUpText')) {
      const label = popUpLabels[SwitchValue];
      if (label) state[label[0]] = label[1];
    }
    const customDirectory = upper(await this.setting('rbtCustomActiveDirectory')) === 'YES';
    state.userTypeADFS = String(customDirectory);
    const directory = await this.setting('txtCustomActiveDirectoryURL');
    state.isCustomeActive = customDirectory && !['', 'NA'].includes(directory.toUpperCase());
    state.IsForgotPasswordDisplay =
      upper(await this.setting('rbtIsForgotPasswordAllowed')) === 'YES';
    state.rbtMissingInfoPopUp = upper(await this.setting('rbtMissingInfoPopUp')) === 'YES';
    state.showRememberMe = (await this.setting('rbtShowRememberMe')).toLowerCase() !== 'no';
    state.showCaptchaValidation = (await this.setting('rbtIsCaptchaApplicable')) === 'Yes';
    state.refreshCaptchaValidation = state.showCaptchaValidation;
    state.txtPrivacyPolicyURL = await this.setting('txtPrivacyPolicyURL2');
    state.txtTNCURL = await this.setting('txtTNCURL2');
    await this.loadsavedDataAndConfiguration();
    await this.getlabelText();
    state.visiblescreen = true;
    state.showContent = true;
    this._multiTenancy.setProjetIconTitle();
    state.isTwofactorauthantication = (await this.setting('rbtTwoFactorAuthentication')) === 'Yes';
    if (state.isTwofactorauthantication) {
      const asked = await this._authService.ShowTwoFactorBasedOnIP(state.domainId);
      state.isTwofactorauthantication = !['', '0', 'false'].includes(String(asked ?? ''));
    }
  }

  /** What the learner left on this device, and the look of the frame. */
  async loadsavedDataAndConfiguration(): Promise<void> {
    const { state } = this;
    const { _appSessionObject, _commonService, _loggingService } = this._base;
    state.model.email = this.session(enAppSession.username);
    state.model.password = this.session(enAppSession.PassWord);
    state.model.remember = this.session(enAppSession.remember) === 'true';
    state.copyText = await this.setting('txtCopyright');
    state.topRightvalue = await this.setting('txtTopRightText');
    state.projectTitle = await this.setting('txtProjectTitle');
    state.passpatt = new RegExp(await this.setting('txtPasswordValidator'));
    state.Message = await this.setting('txtPasswordPolicy');
    const background = _commonService.isMobile() ? 'brLogoForMobileApp' : 'brLandingPageBackground';
    state.loginbg = state.isFromModel ? '' : await this.setting(background);

    const ways = await _appSessionObject.getDomainSetting('chkLoginAuthenticationType');
    const first = ways[0].SwitchValue.charAt(0).toUpperCase();
    state.getSwitch = ways.length > 1 ? 'B' : ['E', 'U'].includes(first) ? first : '';
    state.pattern1 = state.getSwitch === 'E' ? emailPattern : '';

    state.isSSOEnabled = upper(await this.setting('rbtADFSSSO'));
    state.isSAMLSSOEnabled = upper(await this.setting('rbtSAMLSSO'));
    state.isOauthSSOEnabled = upper(await this.setting('rbtIsAzureADAuthentication'));
    const google = await this.setting('txtGoogleLoginClientID');
    state.isOauthGoogleSSOEnabled = isNone(google) ? 'NO' : 'YES';
    state.aDFSButtonName = (await this.setting('txtADFSButtonName')).split(',');
    state.aDFSHostUrls = (await this.setting('txtADFSHostUrl')).split(',');
    state.sSOAPPIDs = (await this.setting('txtSSOAPPID')).split(',');

    state.Language = JSON.parse(
      this.session(enAppSession.languageMaster) || '[]',
    ) as LanguageChoice[];
    const offered = (await this.setting('rbtShowLanguageDropdown')).toUpperCase();
    state.showLanguageDropdown = state.Language.length > 1 ? offered : 'NO';
    state.model.languagecode = (this.session(enAppSession.defaultLanguage) || 'en').toLowerCase();
    _loggingService.initializeGoogleAnalytics();
  }

  /** Texts that the organisation chose for its fields, each a translation key. */
  async getlabelText(): Promise<void> {
    const { state } = this;
    const chosen = async (key: string, usual: string) => (await this.setting(key)) || usual;
    state.txtLoginUserNameText = await chosen('txtLoginUsernameText', 'USERNAMEEMAILID');
    state.txtLoginUsernameWatermarkText = await chosen(
      'txtLoginUsernameWatermarkText',
      'ENTERUSERNAMEHERE',
    );
    state.txtPasswordText = await chosen('txtPasswordText', 'PASSWORD');
    state.txtPasswordWatermarkText = await chosen('txtPasswordWatermarkText', 'ENTERPASSWORDHERE');
    state.txtForgotPasswordTitle = await chosen('txtForgotPasswordTitle', 'Forgot Password');
  }

  /** The language list: the whole page changes at once. */
  change(code: string): void {
    this.state.model.languagecode = code;
    this._multiLingual.changeLanguage(code);
  }

  /** On a phone there is no page behind this one: "back" leaves the app, once confirmed. */
  private guardBackButton(): void {
    const { person, app } = this.device;
    this.freeBackButton();
    this.freeBackButton = person.onBackButton(99, () => {
      void person.confirm(this.translate('CONFIRMEXIT')).then((leaves) => leaves && app.exit());
    });
  }

  private readCoupon(): void {
    const coupon = this.route.snapshot.queryParamMap.get('couponcode') ?? '';
    const { model, modelRegister } = this.state;
    model.coupancode = modelRegister.coupancode = coupon;
    if (!coupon) return;
    try {
      const plain = this._base._encryptedStorage.decrypt(coupon);
      model.coupancode = modelRegister.coupancode = plain;
      this.state.isCoupanCode = true;
    } catch {
      // A code that was not enciphered stays as it came.
    }
  }
}
