/*
 * Feeds literal server answers and typed codes to the pure functions of the code rules and
 * compares what comes back, so no Angular test bed is needed. Answers to a request, readable
 * refusals, typed digits and verdicts each have a table of their own.
 */
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';
import { outcomeOf, plainCode, requestMistake, verdictOf } from './code-rules';

// "Maximum" counts in any case; without a number before "min" the wait is 0. A `null` is read as
// an empty text. "<h1>Server Error</h1>" has two words, but its angle brackets make it a failure.
it.each([
  ['OTP send to registered mail id.', 'sent'],
  ['OTP send to registered email id.', 'sent'],
  ['Email ID / UserName Does Not Exist.', 'unknown user'],
  ['You have reached the Maximum number of requests', { minutes: 0 }],
  ['Maximum number for OTP request has been exceed. Please try after 15 minutes.', { minutes: 15 }],
  [null, 'failed'],
  ['OTPFAILED', 'failed'],
  ['<h1>Server Error</h1>', 'failed'],
  ['{"Message":"An error has occurred."}', 'failed'],
  [{ Message: 'An error has occurred.' }, 'failed'],
])('a request answered with "%s" is %s', (answer, outcome) =>
  expect(outcomeOf(answer)).toEqual(outcome),
);

it.each(['Codes are sent from 8 to 18 h.', '验证码服务暂停'])('people read "%s"', (said) =>
  expect(requestMistake(outcomeOf(said))).toBe(said),
);

it.each(['433461', ' 433 461', '433-461', '433\u2013461\u200b', '٤٣٣٤٦١', '۴۳۳۴۶۱'])(
  'takes "%s" for the code that was sent',
  (typed) => expect(plainCode(typed)).toBe('433461'),
);

describe('the verdict on a code', () => {
  // Word, key and code must be joined in the order that `verdictOf` uses, or no digest matches.
  const digest = (word: string) => md5Hex(`${word}their secret123456`);
  it.each([
    [true, false, 'valid'],
    ['true', false, 'valid'],
    ['false', false, 'expired'],
    ['', false, 'invalid'],
    [digest(environment.otpValidWord), true, 'valid'],
    [digest(environment.otpExpiredWord), true, 'expired'],
    ['true', true, 'invalid'],
    ['Maximum attempts', true, { minutes: 0 }],
    [digest(environment.otpValidWord), false, 'invalid'],
  ])('%s (digested: %s) is %s', (answer, digested, verdict) =>
    expect(verdictOf(answer, '123456', 'their secret', digested)).toEqual(verdict),
  );
});
