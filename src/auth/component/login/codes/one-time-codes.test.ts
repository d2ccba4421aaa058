/*
 * Runs OneTimeCodes on canned server answers to show that two overlapping requests can't swap what
 * a code opens.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { LoginState } from '../login-state';
import { OneTimeCodes } from './one-time-codes';

it('a code opens only what it was sent for, also when a late password asks for another one', async () => {
  signIn({
    providers: [LoginState, OneTimeCodes],
    answers: { RequestOTP: 'OTP send to registered mail id.', ValidateOTP: 'true' },
  });
  const codes = TestBed.inject(OneTimeCodes);
  const [byCode, byPassword] = [vi.fn(async () => undefined), vi.fn(async () => undefined)];
  const of = (RequestedID: string) =>
    ({ desk: 'b2b', owner: { RequestedID, Flag: 'Login' } }) as const;
  // Both requests start before either is answered. The second gets no outcome, so send() returns
  // without storing `byPassword`, and the right code calls `byCode` once.
  await Promise.all([
    codes.send('sign-in code', of('ann'), byCode),
    codes.send('second factor', of('bob'), byPassword),
  ]);
  codes.step.code.set('433461');
  await codes.check();
  expect([byCode.mock.calls.length, byPassword.mock.calls.length]).toEqual([1, 0]);
});
