import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { ConsumerSignIn } from '../../../consumerservices/consumer-services.module';
import { PartnerSignIn } from './partner-sign-in';
import { ThirdPartyAuthService } from './third-party-auth-service';

it('a session that fails to open after the second factor can be tried again with the same code', async () => {
  const enter = vi.fn(async () => true).mockRejectedValueOnce(new Error('no room'));
  const answer = { Message: 'User Login Successful.', UserCode: 'paul' };
  const { asked } = signIn({
    session: { hasLoggedIn: '', UserCode: '' },
    switches: [['rbtTwoFactorAuthentication', 'Yes']],
    providers: [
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
  door.user.set('paul');
  door.password.set('secret');
  await door.submit('harbour');
  expect([door.asksForCode(), door.busy()]).toEqual([true, false]);
  door.code.code.set('433461');
  await door.checkCode();
  expect(door.busy()).toBe(false);
  await door.checkCode();
  expect([enter.mock.calls.length, asked('ValidateOTP').length]).toEqual([2, 1]);
});
