/*
 * Pins the rules behind the registration forms without rendering a component. Tables of cases
 * cover how an invitation link is read, how the server's sentences become answers and how a
 * clock's offset is written; separate tests cover days of birth and the life of a form. The form
 * tests share the signal isStrict, which changes the rules of a form that already exists.
 */
import { signal } from '@angular/core';
import { textToBase64 } from '@/wire/base64';
import { utcOffset } from './contact/utc-offset';
import { answerOf } from './distributor/answers';
import { readInvitation } from './distributor/invitation';
import { latestBirth, localText, slashed, utcText } from './form/birth-day';
import { FormEntries } from './form/form-entries';

describe('an invited distributor', () => {
  // Texts go to the parameters by position. With two texts, "type" and "euin" come back as null,
  // as for a link without them.
  const invitation = (...texts: string[]) => {
    const names = ['arn', 'id', 'type', 'euin'];
    return readInvitation({ get: (name) => texts[names.indexOf(name)] ?? null });
  };
  // The reading of an invitation that gives nothing; the cases below name just what differs from
  // it.
  const nothing = { kind: 0, code: '', reference: '', email: '', mobile: '', euin: '' };
  // The prefix is cut off, and "undefined" or nothing behind it counts as empty. What follows "E-"
  // goes by its form: "E1234567" gives the euin 1234567, an "@" makes it an email, ten digits a
  // mobile number.
  it.each([
    [['ARN-undefined', 'ref-undefined', '0', 'E-undefined'], {}],
    [['ARN-19', 'ref-', '0', 'E-E1234567'], { code: '19', euin: '1234567' }],
    [
      ['ARN-A123', 'ref-7', '1', 'E-a+b@c.example'],
      { kind: 1, code: 'A123', reference: '7', email: 'a+b@c.example' },
    ],
    [['ARN-', 'ref-7', '0', 'E-9305550261'], { reference: '7', mobile: '9305550261' }],
  ])('%s', (texts, given) =>
    expect(invitation(...texts.map(textToBase64))).toEqual({ ...nothing, ...given }),
  );

  // "%%" is no Base64. It costs the link its first parameter, but the second is still read.
  it('comes without what the link has lost', () =>
    expect(invitation('%%', textToBase64('ref-7'))).toEqual({ ...nothing, reference: '7' }));
});

// The same sentence can lead to different answers. "User Code already exists" points to EmailID
// unless a user code was given, and "Coupon used up" is shown word for word only beside a coupon;
// without one it gets the general text and no field.
it.each([
  ['OTP send to registered mail id.', {}, { accepted: 'new' }],
  ['User modify successfully', {}, { accepted: 'again' }],
  ['User Code already exists', {}, { field: 'EmailID', text: 'QMYEMAILEXISTSONE' }],
  ['User Code already exists', { hasUserCode: true }, { field: 'UserCode', text: 'USERCODETAKEN' }],
  ['Invalid Coupon Code', { hasCoupon: true }, { field: 'CouponCode', text: 'COUPONEXPIRED' }],
  ['Coupon used up', { hasCoupon: true }, { field: 'CouponCode', text: 'Coupon used up' }],
  ['Coupon used up', {}, { text: 'PLEASEENTERVALIDINFORMATIONINRESPECTIVEFIELDS' }],
  [undefined, {}, { text: 'PLEASEENTERVALIDINFORMATIONINRESPECTIVEFIELDS' }],
])('a registration answered with "%s" (%o)', (said, given, answer) =>
  expect(answerOf(said, given)).toEqual(answer),
);

describe('a day of birth', () => {
  it('is the picked one in each form', () => {
    // Read back in local time here and in UTC below, because a bare "2001-02-03" is parsed as
    // midnight UTC, which is still 2 February west of Greenwich. The pattern leaves offset and
    // zone name open, so the test runs in any time zone.
    expect(new Date(localText('2001-02-03')).getDate()).toBe(3);
    expect(localText('2001-02-03')).toMatch(/^Sat Feb 03 2001 00:00:00 GMT[+-]\d{4} \(.+\)$/);
    expect(slashed('2001-02-03')).toBe('03/02/2001');
    expect(new Date(utcText('2001-02-03')).getUTCDate()).toBe(3);
  });

  it('is 18 years back: for investors any day of that year', () => {
    // Months count from 0, so this is 20 December 2026. 2026 - 18 = 2008: distributors get that
    // very day, investors the last day of the year.
    const now = new Date(2026, 11, 20);
    expect(latestBirth('investor', now)).toBe('2008-12-31');
    expect(latestBirth('distributor', now)).toBe('2008-12-20');
  });
});

// getTimezoneOffset counts minutes behind UTC, so the sign turns: -330 is 5 × 60 + 30 minutes
// ahead, "+05:30". Zero takes the plus.
it.each([
  [-330, '+05:30'],
  [180, '-03:00'],
  [0, '+00:00'],
])('a clock %i minutes behind UTC is at %s', (offset, text) =>
  expect(utcOffset({ getTimezoneOffset: () => offset } as Date)).toBe(text),
);

describe('a form', () => {
  const isStrict = signal(false);
  const start = () =>
    new FormEntries({ name: '', code: '' }, ({ name, code }) => ({
      name: name ? '' : 'missing',
      code: isStrict() && !/^\d*$/.test(code) ? 'wrong' : '',
    }));

  it('shows a mistake once its field was left, and what is missing once it is sent', () => {
    const form = start();
    isStrict.set(true);
    form.type('code', 'x');
    expect(form.mistakes()).toEqual({});
    form.leave('code');
    // Left empty, the name is not reported yet; that waits for check().
    form.leave('name');
    expect(form.mistakes()).toEqual({ code: 'wrong' });
    expect(form.check()).toBe(false);
    expect(form.mistakes()).toEqual({ name: 'missing', code: 'wrong' });
    // The "x" stays as typed and becomes acceptable, since the rules are read anew at the next
    // check.
    isStrict.set(false);
    form.type('name', 'Zoë');
    expect(form.check()).toBe(true);
  });

  it('takes what comes late, but not over what was typed', () => {
    const form = start();
    form.type('name', 'Zoë');
    form.offer({ name: 'Ida', code: '12' });
    expect(form.values()).toEqual({ name: 'Zoë', code: '12' });
  });

  it("keeps the server's objection until that field changes", () => {
    const form = start();
    form.type('name', 'Zoë');
    form.object('name', 'taken');
    form.type('code', '1');
    expect(form.mistakes()).toEqual({ name: 'taken' });
    // An objection is shown but does not block sending again.
    expect(form.check()).toBe(true);
    // The values that the server was asked about. They still hold "Zoë" when "Zo" is typed, which
    // is how object() can tell that the late objection concerns an older entry.
    const asked = form.values();
    form.type('name', 'Zo');
    expect(form.mistakes()).toEqual({});
    // Nor does it count for a newer entry when it comes late.
    form.object('name', 'taken', asked);
    expect(form.mistakes()).toEqual({});
  });
});
