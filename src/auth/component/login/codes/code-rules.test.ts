/*
 * Checks how the server's answers are read: replies to a request for a code, verdicts on a typed
 * code, and the setting that spares some people the second factor. Each table row gives one answer
 * and the reading expected of it, including answers that are null, empty or unreadable.
 */
import { environment } from '@/environments/environment';
import { md5Hex } from '@/wire/signing';
import { isExempt, outcomeOf, verdictOf } from './code-rules';

// Null is read as an empty text and falls through to "failed"; "Maximum" counts in any letter
// case.
it.each([
  ['OTP send to registered mail id.', 'sent'],
  ['OTP send to registered email id.', 'sent'],
  ['Email ID / UserName Does Not Exist.', 'unknown user'],
  ['You have reached the Maximum number of requests', 'too many'],
  [null, 'failed'],
])('a request answered with "%s" is %s', (answer, outcome) =>
  expect(outcomeOf(answer)).toBe(outcome),
);

describe('the verdict on a code', () => {
  // Word, secret and code must be joined in the same order as in verdictOf(), and with the same
  // secret and code that the test passes to it.
  const digest = (word: string) => md5Hex(`${word}their secret123456`);
  it.each([
    [true, false, 'valid'],
    ['true', false, 'valid'],
    ['false', false, 'expired'],
    ['', false, 'invalid'],
    [digest(environment.otpValidWord), true, 'valid'],
    [digest(environment.otpExpiredWord), true, 'expired'],
    ['true', true, 'invalid'],
    [digest(environment.otpValidWord), false, 'invalid'],
  ])('%s (digested: %s) is %s', (answer, digested, verdict) =>
    expect(verdictOf(answer, '123456', 'their secret', digested)).toBe(verdict),
  );
});

describe('the second factor is spared', () => {
  // The "Site" case has the right value under a master that this learner lacks, so name and value
  // must both match.
  const nurse = [{ UserMaster_Name: 'Role', UserMasterData_Name: 'Nurse' }];
  it.each([
    [
      'for a listed master in any letter case',
      '[{"ROLE":[{"data":"doctor"},{"data":"nurse"}]}]',
      true,
    ],
    ['for no other value', '[{"Role":[{"data":"doctor"}]}]', false],
    ['for no master that the learner lacks', '[{"Site":[{"data":"Nurse"}]}]', false],
    ['for nobody by an empty list', '[]', false],
    ['for nobody by a list that can not be read', '[{', false],
    ['for nobody without a list', 'NA', false],
  ])('%s', (_, setting, exempt) => expect(isExempt(setting, nurse)).toBe(exempt));
});
