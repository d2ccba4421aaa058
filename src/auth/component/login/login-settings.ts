/*
 * Turns the organisation's switches, which are texts, into the fields that the login screen binds
 * to. `applySettings` is the entry and hands the state to three helpers: the frame around the
 * form, the form's fields, and the ways to sign in or register. Nothing is returned; the state is
 * changed in place. It can run again after a change of organisation, since fields are assigned
 * from the switches or their fallbacks.
 */
import type { Switches } from '@/appservices';
import { siteAddress } from '@/core/navigation/web-address';
import { environment } from '@/environments/environment';
import { readWord } from '@/wire/answers';
import { emailPattern } from '../../door/email';
import { passwordRule } from '../../password/password-rules';
import type { LoginState } from './login-state';

/** An address or account that the organisation says it doesn't have. */
export const isNone = (value: string): boolean => ['', '-', 'na'].includes(readWord(value));
/** What "No" alone takes away. */
const stays = (value: string): boolean => readWord(value) !== 'no';
/**
 * " x ,y" becomes "x" and "y". An empty text gives a list with one empty entry, not an empty list.
 */
const listOf = (value: string): string[] => value.split(',').map((entry) => entry.trim());

/**
 * Two labels write to `chkEmployees`; if both are checked, the later one in the list wins.
 */
const popUpLabels: Record<string, ['chkEmployees' | 'chkOthers' | 'chkAssociates', string]> = {
  Employees: ['chkEmployees', 'EMPLOYEES'],
  Others: ['chkOthers', 'OTHERS'],
  Associates: ['chkAssociates', 'ASSOCIATES'],
  'Employee/Flexi': ['chkEmployees', 'EMPLOYEES_FLEXI'],
};

/** Makes the screen what the organisation wants it to be. */
export function applySettings(state: LoginState, switches: Switches): void {
  // Comes first because `applyFields` reads it to decide between one kind of user name and either.
  state.IsNewSignUp = switches.isOn('rbtIsNewSignup');
  applyFrame(state, switches);
  applyFields(state, switches);
  applyWaysIn(state, switches);
}

function applyFrame(state: LoginState, switches: Switches): void {
  state.projectTitle = switches.value('txtProjectTitle');
  state.copyText = switches.value('txtCopyright');
  state.topRightvalue = switches.value('txtTopRightText');
  state.txtPrivacyPolicyURL = siteAddress(switches.value('txtPrivacyPolicyURL2'));
  state.txtTNCURL = siteAddress(switches.value('txtTNCURL2'));
  state.IsDomainListDisplay = switches.isOn('rbtIsDomainDropdown');
  // Shown unless the switch says "no", so an organisation without the switch has it; the switches
  // read by `isOn` have to be turned on.
  state.showLanguageDropdown = stays(switches.value('rbtShowLanguageDropdown'));
}

function applyFields(state: LoginState, switches: Switches): void {
  const [way = '', ...others] = switches.checked('chkLoginAuthenticationType');
  // The first letter is enough: "Email" and "email" give "E", "User name" gives "U". With a second
  // way checked the result is "B", and any other single way leaves it empty.
  const letter = way.trim().charAt(0).toUpperCase();
  // Where the fields are the organisation's own, the server finds people by any of them.
  const either = others.length > 0 || state.IsNewSignUp;
  state.getSwitch = either ? 'B' : ['E', 'U'].includes(letter) ? letter : '';
  // `userMissing` anchors this pattern at both ends, so ".*" accepts any user name on one line,
  // while the e-mail pattern has to match all of it.
  state.pattern1 = state.getSwitch === 'E' ? emailPattern : '.*';
  state.passpatt = passwordRule(switches.value('txtPasswordValidator'));
  state.Message = switches.value('txtPasswordPolicy');
  for (const label of switches.checked('chkLoginPopUpText')) {
    // A label that the table lacks gives an empty pair and is skipped.
    const [field, key] = popUpLabels[label] ?? [];
    if (field && key) state[field] = key;
  }

  // An empty switch falls back to a translation key, here and for the texts below.
  state.txtLoginUserNameText = switches.value('txtLoginUsernameText') || 'USERNAMEEMAILID';
  state.txtLoginUsernameWatermarkText =
    switches.value('txtLoginUsernameWatermarkText') || 'ENTERUSERNAMEHERE';
  state.txtPasswordText = switches.value('txtPasswordText') || 'PASSWORD';
  state.txtPasswordWatermarkText =
    switches.value('txtPasswordWatermarkText') || 'ENTERPASSWORDHERE';
  state.txtForgotPasswordTitle = switches.value('txtForgotPasswordTitle') || 'Forgot Password';

  state.IsForgotPasswordDisplay = switches.isOn('rbtIsForgotPasswordAllowed');
  state.showRememberMe = stays(switches.value('rbtShowRememberMe'));
  state.showCaptchaValidation = switches.isOn('rbtIsCaptchaApplicable');
  // The captcha starts out drawn wherever it is asked for; `renewCaptcha` in the password sign-in
  // later turns this off and on.
  state.refreshCaptchaValidation = state.showCaptchaValidation;
  state.rbtDisplayCouponCode = switches.isOn('rbtDisplayCouponCode');
  state.txtCouponTitle = switches.value('txtCouponTitleKey') || 'HAVECOMPANYCODE';
  state.txtCouponTextTitleKey = switches.value('txtCouponTextTitleKey') || 'COUPONCODE';
}

function applyWaysIn(state: LoginState, switches: Switches): void {
  const customDirectory = switches.isOn('rbtCustomActiveDirectory');
  // Kept as the text "true" or "false", the form in which the sign-in request takes it.
  state.userTypeADFS = String(customDirectory);
  // A directory without an address gives false here but leaves `userTypeADFS` at "true": people
  // get no choice and sign in by the directory.
  state.isCustomeActive = customDirectory && !isNone(switches.value('txtCustomActiveDirectoryURL'));
  state.rbtMissingInfoPopUp = switches.isOn('rbtMissingInfoPopUp');

  state.isSSOEnabled = switches.isOn('rbtADFSSSO');
  state.isSAMLSSOEnabled = switches.isOn('rbtSAMLSSO');
  // Neither provider knows an organisation without a number there.
  state.isOauthSSOEnabled =
    switches.isOn('rbtIsAzureADAuthentication') && !isNone(switches.value('txtAzureADClientId'));
  // No switch of its own turns this on: a client ID other than empty, "-" or "NA" does.
  state.isOauthGoogleSSOEnabled = !isNone(switches.value('txtGoogleLoginClientID'));
  state.aDFSButtonName = listOf(switches.value('txtADFSButtonName'));
  state.aDFSHostUrls = listOf(switches.value('txtADFSHostUrl'));
  state.sSOAPPIDs = listOf(switches.value('txtSSOAPPID'));
  state.signInUserNamePassword = isNone(switches.value('txtOthersLoginText'))
    ? 'SIGNIN_WITH_USERNAMEAND_PASSWORD'
    : switches.value('txtOthersLoginText');
  // Has to follow the assignment above, because it replaces the organisation's own text.
  if (environment.showCustomText || environment.customTextPortals.includes(location.origin)) {
    state.signInText = 'LOGINAS';
    state.sSOText = 'EMPLOYEE';
    state.signInUserNamePassword = 'OTHERSLOGINAS';
  }

  state.signuptemplate = switches.value('ddlSignUpTemplate') || 'None';
  // Reduced to a plain word because the choice of the first view compares it with "no".
  state.signUp = readWord(switches.value('rbtSignUp'));
  state.IsCorporateEmailID = switches.isOn('rbtIsCorporateEmailID');
  state.AskCompanyName = switches.isOn('rbtAskCompanyName');
  state.isOTPbasedLogin = switches.isOn('rbtOTPbasedLogin');
  state.IsMPIN = switches.isOn('rbtIsMPIN');
}
