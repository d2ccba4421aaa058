/** The sign-in form for pages of other areas. */
export { OneTimeCodes } from './codes/one-time-codes';
export { SignInCodeComponent } from './codes/sign-in-code.component';
export { Languages } from './languages';
export { ProvenIdentity } from './identity/proven-identity';
export { applySettings } from './login-settings';
export { LoginState } from './login-state';
export { PasswordSignIn } from './password-sign-in';
export { SignInCornerComponent } from './sign-in-corner.component';
export { SignInFormComponent } from './sign-in-form.component';
export { signInServices } from './sign-in-services';
