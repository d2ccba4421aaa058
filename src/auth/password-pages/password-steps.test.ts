/*
 * Runs the real `PasswordSteps` against a page with prepared answers and a server that answers
 * from a table. One test follows the whole path, including a code that lapses before the password
 * is saved; the other checks where answers to the first request lead. `start` builds both
 * situations, and differs between them in what the server says when a code is requested.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertService } from '@/appservices';
import { signIn } from '@/core/testing';
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';
import { tooLate } from '../password/password.exports';
import { type Answer, PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';

/**
 * Goes into the session and into the prepared hash alike; if they differed, the code 433461 would
 * not count as valid.
 */
const secret = 'their secret';
const code = { desk: 'user', owner: { UserCode: 'ann', Flag: 'ForgotPassword' } } as const;

@Injectable()
class Page extends PasswordPage {
  answer: Answer = { code };
  /**
   * Used up in this order, one per call that reaches the page: a refusal, a lapsed code, success.
   */
  saves = ['wrong', tooLate, ''];
  begin = () => Promise.resolve({ step: 'who', user: 'ann' } as const);
  request = () => Promise.resolve(this.answer);
  save = () => Promise.resolve(this.saves.shift()!);
  leave = () => undefined;
  finish = () => undefined;
}

async function start(sent: string) {
  const refused = vi.fn();
  signIn({
    session: { apiSecretKey: secret },
    answers: {
      RequestOTP: sent,
      checkrequestedotp: md5Hex(environment.otpValidWord + secret + '433461'),
    },
    providers: [
      Page,
      { provide: PasswordPage, useExisting: Page },
      PasswordSteps,
      { provide: AlertService, useValue: { hide: () => undefined, error: refused } },
    ],
  });
  const steps = TestBed.inject(PasswordSteps);
  await steps.begin();
  return { page: TestBed.inject(Page), refused, steps };
}

describe('the steps to a new password', () => {
  it('end with the password, also when a first code has run out by then', async () => {
    const { refused, steps } = await start('OTP send to registered mail id.');
    // Needed twice, as the lapsed code has to be followed by another one.
    const prove = async () => {
      steps.code.code.set('433461');
      await steps.check();
    };
    await steps.request();
    await prove();
    steps.first.set('Fresh-start3');
    // The second entry is still empty, so the page isn't asked and 'wrong' stays in the list for
    // the next attempt.
    expect(await steps.save()).toBe(false);
    steps.second.set('Fresh-start3');
    await steps.save();
    // An ordinary refusal raises an alert and leaves the person at the password.
    expect([refused.mock.lastCall, steps.step()]).toEqual([['wrong'], 'password']);
    await steps.save();
    // `tooLate` leads back to the code and is shown there, not as an alert.
    expect([steps.step(), steps.code.mistake()]).toEqual(['code', tooLate]);
    await steps.request(true);
    await prove();
    await steps.save();
    expect(steps.step()).toBe('changed');
  });

  // The columns are the page's answer, the server's reply to the request for a code, the step that
  // follows and the alert. In the last two rows the page's answer settles the matter, so the reply
  // is left empty.
  it.each([
    [{ code }, 'Email ID / UserName Does Not Exist.', 'who', 'EMAILDOESNOTEXIST'],
    [{ code }, 'Maximum number. Please try after 15 minutes.', 'who', 'TOOMANYCODES'],
    [{ mistake: 'INVALID_USER' }, '', 'who', 'INVALID_USER'],
    [{ step: 'mailed' } as const, '', 'mailed', undefined],
  ])('answer %o and "%s" with the step "%s"', async (answer, sent, step, mistake) => {
    const { page, refused, steps } = await start(sent);
    page.answer = answer;
    await steps.request();
    expect([steps.step(), refused.mock.lastCall?.[0]]).toEqual([step, mistake]);
  });
});
