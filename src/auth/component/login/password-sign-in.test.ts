/*
 * Checks that the captcha stands between the form and the server. `begin` sets up the real sign-in
 * service with a complete user name and password, so the captcha is the one thing left to decide.
 * A try passes when a request to "User/Signin" was made, whatever becomes of it afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService, CommonService } from '@/appservices';
import { signIn } from '@/core/testing';
import { CaptchaValidationComponent } from '../../captcha/captchavalidation.component';
import { FirstCode } from './codes/first-code';
import { OneTimeCodes } from './codes/one-time-codes';
import { CouponCheck } from './coupon-check';
import { LoginState } from './login-state';
import { PasswordSignIn } from './password-sign-in';
import { SignInCompletion } from './sign-in-completion';

function begin() {
  const { asked } = signIn({
    switches: [['rbtIsCaptchaApplicable', 'Yes']],
    providers: [LoginState, PasswordSignIn, OneTimeCodes, FirstCode, CouponCheck, SignInCompletion],
  });
  Object.assign(TestBed.inject(ApiService), { guid: () => crypto.randomUUID() });
  const state = TestBed.inject(LoginState);
  Object.assign(state.model, { email: 'sam', password: 'secret' });
  const tried = async () => {
    await TestBed.inject(PasswordSignIn).signin();
    return asked('User/Signin').length > 0;
  };
  return { common: TestBed.inject(CommonService), tried };
}

// Two empty texts are equal and still must not pass, and the comparison minds upper and lower
// case.
it.each([
  ['nothing is drawn yet', '', '', false],
  ['another text was typed', 'aB3dE6', 'ab3de6', false],
  ['the drawn text was typed', 'aB3dE6', 'aB3dE6', true],
])('where a captcha is asked for and %s', async (_, generatedCaptch, captchaInput, passes) => {
  const { common, tried } = begin();
  Object.assign(common, { generatedCaptch, captchaInput });
  expect(await tried()).toBe(passes);
});

it('a captcha that has gone lets nobody in', async () => {
  const { common, tried } = begin();
  const captcha = TestBed.createComponent(CaptchaValidationComponent);
  captcha.detectChanges();
  // Typed correctly, this text would pass; so the refusal below can come only from the captcha's
  // removal.
  common.captchaInput = common.generatedCaptch;
  expect(common.captchaInput).toHaveLength(6);
  captcha.destroy();
  expect(await tried()).toBe(false);
});
