/** How consumers open an account and get in, without the pages. */
export { B2cAuthService } from './b2c-auth-service';
export { B2cLoginService } from './b2c-login-service';
export { B2cRegistrationService } from './b2c-registration-service';
export { type ConsumerEntry, ConsumerSignIn, isComplete } from './consumer-sign-in';
export { Coupons } from './coupons';
export { InvestorHomeService } from './investor-home-service';
export { mobileDigits, mobileMistake } from './mobile';
export * from './partner-codes';
export type * from './records';
