/** Password pages that stand in other areas. */
export { MpinSettingsComponent } from './mpin-settings.component';
export { ThirdPartyForgotPasswordComponent } from './consumer-password.component';
