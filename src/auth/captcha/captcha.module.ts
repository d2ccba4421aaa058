/** Six characters to type, where an organisation wants a person to sign in and no program. */
export { CaptchaValidationComponent } from './captchavalidation.component';
