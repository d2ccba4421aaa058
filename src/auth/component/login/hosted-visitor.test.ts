/*
 * Greets three visitors, a stranger, a known person without a valid code and one who has a code,
 * and checks the view, both e-mail fields and the number of code requests. The request is a mock,
 * so the sign-in callback that `greet` hands to it never runs.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { FirstCode } from './codes/first-code';
import { HostedVisitor } from './hosted-visitor';
import { LoginState } from './login-state';
import { PasswordSignIn } from './password-sign-in';

it.each([
  ['a stranger registers', false, false, { registers: true, asks: 0, user: '' }],
  [
    'who has no code yet gets one',
    true,
    false,
    { registers: false, asks: 1, user: 'lee@acme.com' },
  ],
  ['who has one signs in', true, true, { registers: false, asks: 0, user: 'lee@acme.com' }],
])('%s', async (_, isUserAvailable, isOTPValid, then) => {
  const requestOTP = vi.fn();
  signIn({
    providers: [
      LoginState,
      HostedVisitor,
      { provide: FirstCode, useValue: { requestOTP } },
      { provide: PasswordSignIn, useValue: {} },
    ],
  });
  const state = TestBed.inject(LoginState);
  // `greet` returns at once for any other value, and each case expects something that happens
  // after that check.
  state.signuptemplate = 'QZXBeacon';
  const UserEmail = 'lee@acme.com';
  await TestBed.inject(HostedVisitor).greet({ UserEmail, isUserAvailable, isOTPValid });
  expect(state.view === 'sign-up').toBe(then.registers);
  expect(state.modelRegister.EmailID).toBe(then.registers ? UserEmail : '');
  expect(requestOTP).toHaveBeenCalledTimes(then.asks);
  expect(state.model.email).toBe(then.user);
});
