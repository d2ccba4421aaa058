/*
 * Pins down the rules for changing an address or a number: how the server's answer becomes an
 * outcome, which wishes are refused and beside which field, and how a typed number is cleaned
 * before it is judged. The last test holds the application's own address pattern against good and
 * bad examples.
 */
import { TestBed } from '@angular/core/testing';
import { isEmail } from '@/auth/door/door.exports';
import { CommonService } from '@/core/common/common-service';
import { numberMistake, numberOf, outcomeOf, wishMistakes } from './contact-rules';

// An answer can hold two words at once, and the pair must win over either word alone.
it.each([
  ['EMAILSUCCESS MOBILESUCCESS', 'EMAILMOBILECHANGEDSUCCESS', { endsSession: true }],
  ['USERALREADYEXIST MOBILESUCCESS', 'EMAILEXISTMOBILESUCCESS', { takesMobile: true }],
  ['EMAILSUCCESS', 'EMAILCHANGEDSUCCESSFULLY', { endsSession: true }],
  ['MOBILESUCCESS', 'MOBILECHANGEDSUCCESSFULLY', { takesMobile: true }],
  ['USERALREADYEXIST', 'EMAILALREADYTAKEN', {}],
  [null, 'SOMETHING_WENT_WRONG', {}],
])('the answer "%s" says %s', (answer, text, effect) => {
  // A row names only the flags it expects; the others count as false, so a flag too many fails as
  // well.
  const { endsSession = false, takesMobile = false, ...outcome } = outcomeOf(answer);
  expect(outcome.text).toBe(text);
  expect({ endsSession, takesMobile }).toEqual({
    endsSession: false,
    takesMobile: false,
    ...effect,
  });
});

it('refuses a wish beside the field that is wrong', () => {
  const old = { email: 'ana@acme.example', mobile: '555' };
  // The values come out as e-mail first, then mobile.
  const mistakes = (email: string, mobile: string) =>
    Object.values(wishMistakes(email, mobile, old, '^\\S+@\\S+$', false));
  expect(mistakes('', '')).toEqual(['PLEASEFILLBELOWFIELD', '']);
  expect(mistakes(old.email, '777')).toEqual(['OLDNEWEMAILSHOULDNOTBESAME', '']);
  // Each field is judged by itself, so both can be wrong at the same time.
  expect(mistakes('ana', old.mobile)).toEqual(['ENTERVALIDEMAIL', 'OLDNEWMOBILESHOULDNOTBESAME']);
  expect(mistakes('ana@else.example', '')).toEqual(['', '']);
});

// The columns are the typed text, whether it is a consumer, the old number, the cleaned number and
// the mistake. "4915550102" is refused only because the old number began with a plus.
it.each([
  ['+91 98765 43210', true, '', '9876543210', ''],
  ['098765-43210', true, '', '9876543210', ''],
  ['12345', true, '', '12345', 'MOBILETENDIGITS'],
  ['+49 (155) 501-01', false, '', '+4915550101', ''],
  ['4915550102', false, '+4915550101', '4915550102', 'LOGINFIELDNUMBERVALIDATION'],
  ['555 ext. 7', false, '', '555ext7', 'MOBILE_WRONG'],
])('a number typed as "%s" (a consumer: %s)', (typed, isConsumer, old, number, mistake) => {
  expect(numberOf(typed, isConsumer)).toBe(number);
  expect(numberMistake(number, old, isConsumer)).toBe(mistake);
});

it('takes addresses in every script, and no half ones', () => {
  const pattern = new RegExp(TestBed.inject(CommonService).patternEmail);
  const addresses = [
    'o\u0027brien@firm.ie',
    'lée@firm.com',
    'иван@пример.рф',
    'a+b@xn--e1afmkfd.xn--p1ai',
  ];
  expect(addresses.filter((one) => !pattern.test(one) || !isEmail(one))).toEqual([]);
  const slips = [
    'ann',
    'ann@',
    'ann@firm',
    'ann@firm.',
    'ann@firm.c',
    'ann lee@firm.com',
    'a@b@firm.com',
  ];
  // Only the pattern is asked here, not isEmail.
  expect(slips.filter((one) => pattern.test(one))).toEqual([]);
});
