import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { siteAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { readFlag, readWord } from '@/wire/answers';
import { emailPattern } from '../../door/email';
import { passwordRule } from '../../password/password-rules';
import type { LoginState } from './login-state';

/** All values of one of the organisation's switches; none when it lacks it. */
export type ReadSwitch = (key: SwitchKey) => string[];
type Settings = (key: SwitchKey) => string;

/** An address or account that the organisation says it doesn't have. */
export const isNone = (value: string): boolean => ['', '-', 'na'].includes(readWord(value));
/** What "No" alone takes away. */
const stays = (value: string): boolean => readWord(value) !== 'no';
const listOf = (value: string): string[] => value.split(',').map((entry) => entry.trim());

const popUpLabels: Record<string, ['chkEmployees' | 'chkOthers' | 'chkAssociates', string]> = {
  Employees: ['chkEmployees', 'EMPLOYEES'],
  Others: ['chkOthers', 'OTHERS'],
  Associates: ['chkAssociates', 'ASSOCIATES'],
  'Employee/Flexi': ['chkEmployees', 'EMPLOYEES_FLEXI'],
};

/** Makes the screen what the organisation wants it to be. */
export function applySettings(state: LoginState, all: ReadSwitch): void {
  const on: Settings = (key) => all(key)[0] ?? '';
  state.IsNewSignUp = readFlag(on('rbtIsNewSignup'));
  applyFrame(state, on);
  applyFields(state, on, all);
  applyWaysIn(state, on);
}

function applyFrame(state: LoginState, on: Settings): void {
  state.projectTitle = on('txtProjectTitle');
  state.copyText = on('txtCopyright');
  state.topRightvalue = on('txtTopRightText');
  state.txtPrivacyPolicyURL = siteAddress(on('txtPrivacyPolicyURL2'));
  state.txtTNCURL = siteAddress(on('txtTNCURL2'));
  state.IsDomainListDisplay = readFlag(on('rbtIsDomainDropdown'));
  state.showLanguageDropdown = stays(on('rbtShowLanguageDropdown'));
}

function applyFields(state: LoginState, on: Settings, all: ReadSwitch): void {
  const [way = '', ...others] = all('chkLoginAuthenticationType');
  const letter = way.trim().charAt(0).toUpperCase();
  // Where the fields are the organisation's own, the server finds people by any of them.
  const either = others.length > 0 || state.IsNewSignUp;
  state.getSwitch = either ? 'B' : ['E', 'U'].includes(letter) ? letter : '';
  state.pattern1 = state.getSwitch === 'E' ? emailPattern : '.*';
  state.passpatt = passwordRule(on('txtPasswordValidator'));
  state.Message = on('txtPasswordPolicy');
  for (const label of all('chkLoginPopUpText')) {
    const [field, key] = popUpLabels[label] ?? [];
    if (field && key) state[field] = key;
  }

  state.txtLoginUserNameText = on('txtLoginUsernameText') || 'USERNAMEEMAILID';
  state.txtLoginUsernameWatermarkText = on('txtLoginUsernameWatermarkText') || 'ENTERUSERNAMEHERE';
  state.txtPasswordText = on('txtPasswordText') || 'PASSWORD';
  state.txtPasswordWatermarkText = on('txtPasswordWatermarkText') || 'ENTERPASSWORDHERE';
  state.txtForgotPasswordTitle = on('txtForgotPasswordTitle') || 'Forgot Password';

  state.IsForgotPasswordDisplay = stays(on('rbtIsForgotPasswordAllowed'));
  state.showRememberMe = stays(on('rbtShowRememberMe'));
  state.showCaptchaValidation = readFlag(on('rbtIsCaptchaApplicable'));
  state.refreshCaptchaValidation = state.showCaptchaValidation;
  state.rbtDisplayCouponCode = readFlag(on('rbtDisplayCouponCode'));
  state.txtCouponTitle = on('txtCouponTitleKey') || 'HAVECOMPANYCODE';
  state.txtCouponTextTitleKey = on('txtCouponTextTitleKey') || 'COUPONCODE';
}

function applyWaysIn(state: LoginState, on: Settings): void {
  const customDirectory = readFlag(on('rbtCustomActiveDirectory'));
  state.userTypeADFS = String(customDirectory);
  state.isCustomeActive = customDirectory && !isNone(on('txtCustomActiveDirectoryURL'));
  state.rbtMissingInfoPopUp = readFlag(on('rbtMissingInfoPopUp'));

  state.isSSOEnabled = readFlag(on('rbtADFSSSO'));
  state.isSAMLSSOEnabled = readFlag(on('rbtSAMLSSO'));
  // Neither provider knows an organisation without a number there.
  state.isOauthSSOEnabled =
    readFlag(on('rbtIsAzureADAuthentication')) && !isNone(on('txtAzureADClientId'));
  state.isOauthGoogleSSOEnabled = !isNone(on('txtGoogleLoginClientID'));
  state.aDFSButtonName = listOf(on('txtADFSButtonName'));
  state.aDFSHostUrls = listOf(on('txtADFSHostUrl'));
  state.sSOAPPIDs = listOf(on('txtSSOAPPID'));
  state.signInUserNamePassword = isNone(on('txtOthersLoginText'))
    ? 'SIGNIN_WITH_USERNAMEAND_PASSWORD'
    : on('txtOthersLoginText');
  if (environment.showCustomText || environment.customTextPortals.includes(location.origin)) {
    state.signInText = 'LOGINAS';
    state.sSOText = 'EMPLOYEE';
    state.signInUserNamePassword = 'OTHERSLOGINAS';
  }

  state.signuptemplate = on('ddlSignUpTemplate') || 'None';
  state.signUp = readWord(on('rbtSignUp'));
  state.IsCorporateEmailID = readFlag(on('rbtIsCorporateEmailID'));
  state.AskCompanyName = readFlag(on('rbtAskCompanyName'));
  state.isOTPbasedLogin = readFlag(on('rbtOTPbasedLogin'));
  state.IsMPIN = readFlag(on('rbtIsMPIN'));
}
