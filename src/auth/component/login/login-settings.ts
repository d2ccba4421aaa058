import { environment } from '@/environments/environment';
import { emailPattern } from '../../door/email';
import { passwordRule } from '../../password/password-rules';
import type { LoginState } from './login-state';

/** The organisation's switches that the login screen reads. */
export const loginSwitches = [
  'brLandingPageBackground',
  'brLogoForMobileApp',
  'ddlSignUpTemplate',
  'rbtADFSSSO',
  'rbtAskCompanyName',
  'rbtBusinessModel',
  'rbtCustomActiveDirectory',
  'rbtDisplayCouponCode',
  'rbtIsAzureADAuthentication',
  'rbtIsCaptchaApplicable',
  'rbtIsCorporateEmailID',
  'rbtIsDomainDropdown',
  'rbtIsForgotPasswordAllowed',
  'rbtIsMPIN',
  'rbtIsNewSignup',
  'rbtMissingInfoPopUp',
  'rbtOTPbasedLogin',
  'rbtSAMLSSO',
  'rbtSendOTPAlert',
  'rbtShowLanguageDropdown',
  'rbtShowRememberMe',
  'rbtSignUp',
  'rbtTwoFactorAuthentication',
  'txtADFSButtonName',
  'txtADFSHostUrl',
  'txtCopyright',
  'txtCouponTextTitleKey',
  'txtCouponTitleKey',
  'txtCustomActiveDirectoryURL',
  'txtForgotPasswordTitle',
  'txtGoogleLoginClientID',
  'txtLoginUsernameText',
  'txtLoginUsernameWatermarkText',
  'txtOTPRequestTimeDuration',
  'txtOTPValidationmessage',
  'txtOthersLoginText',
  'txtPasswordPolicy',
  'txtPasswordText',
  'txtPasswordValidator',
  'txtPasswordWatermarkText',
  'txtPrivacyPolicyURL2',
  'txtProjectTitle',
  'txtSSOAPPID',
  'txtTNCURL2',
  'txtTopRightText',
] as const;

/** A switch that the organisation lacks is the empty text. */
export type LoginSettings = Record<(typeof loginSwitches)[number], string>;

/** Lists of ticked boxes, by their values. */
export interface LoginChoices {
  chkLoginAuthenticationType: string[];
  chkLoginPopUpText: string[];
}

const isNone = (value: string): boolean => ['', '-', 'NA'].includes(value.toUpperCase());
const isYes = (value: string): boolean => value.toUpperCase() === 'YES';
const yesOrNo = (value: string): string => (value || 'No').toUpperCase();

const popUpLabels: Record<string, ['chkEmployees' | 'chkOthers' | 'chkAssociates', string]> = {
  Employees: ['chkEmployees', 'EMPLOYEES'],
  Others: ['chkOthers', 'OTHERS'],
  Associates: ['chkAssociates', 'ASSOCIATES'],
  'Employee/Flexi': ['chkEmployees', 'EMPLOYEES_FLEXI'],
};

/** Makes the screen what the organisation wants it to be. */
export function applySettings(state: LoginState, on: LoginSettings, choices: LoginChoices): void {
  applyFrame(state, on);
  applyFields(state, on, choices);
  applyWaysIn(state, on);
  applyCodes(state, on);
}

function applyFrame(state: LoginState, on: LoginSettings): void {
  state.projectTitle = on.txtProjectTitle;
  state.copyText = on.txtCopyright;
  state.topRightvalue = on.txtTopRightText;
  state.txtPrivacyPolicyURL = on.txtPrivacyPolicyURL2;
  state.txtTNCURL = on.txtTNCURL2;
  state.IsDomainListDisplay = on.rbtIsDomainDropdown;
  offerLanguages(state, on.rbtShowLanguageDropdown);
}

/** A list of one is no choice. */
export function offerLanguages(state: LoginState, wanted: string): void {
  state.showLanguageDropdown = state.Language.length > 1 ? wanted.toUpperCase() : 'NO';
}

function applyFields(state: LoginState, on: LoginSettings, choices: LoginChoices): void {
  const [way = '', ...others] = choices.chkLoginAuthenticationType;
  const letter = way.charAt(0).toUpperCase();
  state.getSwitch = others.length ? 'B' : ['E', 'U'].includes(letter) ? letter : '';
  state.pattern1 = state.getSwitch === 'E' ? emailPattern : '.*';
  state.passpatt = passwordRule(on.txtPasswordValidator);
  state.Message = on.txtPasswordPolicy;
  for (const label of choices.chkLoginPopUpText) {
    const [field, key] = popUpLabels[label] ?? [];
    if (field && key) state[field] = key;
  }

  state.txtLoginUserNameText = on.txtLoginUsernameText || 'USERNAMEEMAILID';
  state.txtLoginUsernameWatermarkText = on.txtLoginUsernameWatermarkText || 'ENTERUSERNAMEHERE';
  state.txtPasswordText = on.txtPasswordText || 'PASSWORD';
  state.txtPasswordWatermarkText = on.txtPasswordWatermarkText || 'ENTERPASSWORDHERE';
  state.txtForgotPasswordTitle = on.txtForgotPasswordTitle || 'Forgot Password';

  state.IsForgotPasswordDisplay = isYes(on.rbtIsForgotPasswordAllowed);
  state.showRememberMe = on.rbtShowRememberMe.toUpperCase() !== 'NO';
  state.showCaptchaValidation = on.rbtIsCaptchaApplicable === 'Yes';
  state.refreshCaptchaValidation = state.showCaptchaValidation;
  state.rbtDisplayCouponCode = on.rbtDisplayCouponCode === 'Yes';
  state.txtCouponTitle = on.txtCouponTitleKey || 'HAVECOMPANYCODE';
  state.txtCouponTextTitleKey = on.txtCouponTextTitleKey || 'COUPONCODE';
}

function applyWaysIn(state: LoginState, on: LoginSettings): void {
  const customDirectory = isYes(on.rbtCustomActiveDirectory);
  state.userTypeADFS = String(customDirectory);
  state.isCustomeActive =
    customDirectory && !['', 'NA'].includes(on.txtCustomActiveDirectoryURL.toUpperCase());
  state.rbtMissingInfoPopUp = isYes(on.rbtMissingInfoPopUp);

  state.isSSOEnabled = yesOrNo(on.rbtADFSSSO);
  state.isSAMLSSOEnabled = yesOrNo(on.rbtSAMLSSO);
  state.isOauthSSOEnabled = yesOrNo(on.rbtIsAzureADAuthentication);
  state.isOauthGoogleSSOEnabled = isNone(on.txtGoogleLoginClientID) ? 'NO' : 'YES';
  state.aDFSButtonName = on.txtADFSButtonName.split(',');
  state.aDFSHostUrls = on.txtADFSHostUrl.split(',');
  state.sSOAPPIDs = on.txtSSOAPPID.split(',');
  state.signInUserNamePassword = isNone(on.txtOthersLoginText)
    ? 'SIGNIN_WITH_USERNAMEAND_PASSWORD'
    : on.txtOthersLoginText;
  if (environment.showCustomText || environment.customTextPortals.includes(location.origin)) {
    state.signInText = 'LOGINAS';
    state.sSOText = 'EMPLOYEE';
    state.signInUserNamePassword = 'OTHERSLOGINAS';
  }

  state.signuptemplate = on.ddlSignUpTemplate || 'None';
  state.signUp = on.rbtSignUp;
  state.IsNewSignUp = on.rbtIsNewSignup;
  state.IsCorporateEmailID = on.rbtIsCorporateEmailID;
  state.AskCompanyName = on.rbtAskCompanyName;
}

function applyCodes(state: LoginState, on: LoginSettings): void {
  state.isOTPbasedLogin = isYes(on.rbtOTPbasedLogin);
  // Until the server has said otherwise for this network.
  state.isTwofactorauthantication = on.rbtTwoFactorAuthentication === 'Yes';
  state.SendOTPAlert = on.rbtSendOTPAlert;
  state.txtOTPValidationmessage = on.txtOTPValidationmessage || 'OTPSENDTOYOUREMAILORMOBILENUMBER';
  state.OTPTime = parseInt(on.txtOTPRequestTimeDuration) || 0;
  state.IsMPIN = on.rbtIsMPIN;
}
