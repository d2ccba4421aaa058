/*
 * Runs a partner's sign-in against canned answers, from begin through signin to the check of a
 * one-time code. The tests look at the shared LoginState, the number of calls and the alert shown.
 * One covers an entry that fails once after its code was accepted, the other an answer that fails
 * the check of its origin.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '@/appservices';
import { LoginState, OneTimeCodes, signInServices } from '@/auth/component/login/login.exports';
import { signIn } from '@/core/testing';
import { ConsumerSignIn } from '../../../consumerservices/consumer-services.exports';
import { PartnerSignIn } from './partner-sign-in';
import { ThirdPartyAuthService } from './third-party-auth-service';

it('a session that fails to open after the second factor can be tried again with the same code', async () => {
  // Rejects the first call and resolves from then on, so that the second try can succeed.
  const enter = vi.fn(async () => true).mockRejectedValueOnce(new Error('no room'));
  const answer = { Message: 'User Login Successful.', UserCode: 'paul' };
  const { asked } = signIn({
    session: { hasLoggedIn: '', UserCode: '' },
    switches: [['rbtTwoFactorAuthentication', 'Yes']],
    providers: [
      ...signInServices,
      PartnerSignIn,
      ThirdPartyAuthService,
      { provide: ConsumerSignIn, useValue: { ask: async () => answer, enter } },
    ],
    answers: {
      showtwofactorbasedonip: true,
      RequestOTP: 'OTP send to registered mail id.',
      ValidateOTP: 'true',
    },
  });
  const door = TestBed.inject(PartnerSignIn);
  const state = TestBed.inject(LoginState);
  const codes = TestBed.inject(OneTimeCodes);
  // Has to come before the model is filled, since begin resets the email and the password.
  door.begin('harbour');
  Object.assign(state.model, { email: 'paul', password: 'secret' });
  await door.signin();
  // With the second factor switched on, signin stops at the code and hasn't called enter yet.
  expect([state.view, state.loading]).toEqual(['second factor', false]);
  codes.step.code.set('433461');
  await codes.check();
  expect(state.loading).toBe(false);
  await codes.check();
  // Two entries but one ValidateOTP: the second check goes straight on to enter, without having
  // the code judged again.
  expect([enter.mock.calls.length, asked('ValidateOTP').length]).toEqual([2, 1]);
});

it('an answer that was altered on its way is told as any refusal', async () => {
  signIn({
    session: { hasLoggedIn: '', UserCode: '' },
    providers: [...signInServices, PartnerSignIn, ThirdPartyAuthService],
    answers: { ThirdPartySignin: { Message: 'User Login Successful.', userhash: 'made up' } },
  });
  const said = vi.spyOn(TestBed.inject(AlertService), 'error');
  const door = TestBed.inject(PartnerSignIn);
  door.begin('harbour');
  Object.assign(TestBed.inject(LoginState).model, { email: 'paul', password: 'secret' });
  await door.signin();
  // The refused answer becomes a result without a Message, which leads to the general text and not
  // to TECHNICALISSUE.
  expect(said.mock.lastCall?.[0]).toBe('LOGINFAILEDPLEASECHECKUSERNAMEANDMPIN');
});
