import { CodeSignIn } from './codes/code-sign-in';
import { FirstCode } from './codes/first-code';
import { OneTimeCodes } from './codes/one-time-codes';
import { CouponCheck } from './coupon-check';
import { ProvenIdentity } from './identity/proven-identity';
import { Languages } from './languages';
import { LoginState } from './login-state';
import { SignInCompletion } from './sign-in-completion';

/** What a page with `app-sign-in-form` provides, beside its `PasswordSignIn`. */
export const signInServices = [
  LoginState,
  Languages,
  OneTimeCodes,
  CodeSignIn,
  FirstCode,
  CouponCheck,
  ProvenIdentity,
  SignInCompletion,
];
