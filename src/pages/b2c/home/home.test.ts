/*
 * Pins down how typed partner and person codes are normalised, which ways in are offered, and how
 * a server message reads before and after the M-PIN. The cases call plain functions, so none needs
 * Angular's test bed.
 */
import {
  partnerCode,
  partnerDigits,
  PartnerKind,
  personCode,
  personField,
  typedCodes,
} from '../consumerservices/consumer-services.exports';
import { refusalOf, standingOf } from '../consumerservices/pin-road.exports';
import { offeredEntries } from './entries';

// Short numbers are padded to four digits, so 123 gives IN0123 and arn-47 gives ARN-0047; five
// digits stay as they are.
it.each([
  [PartnerKind.RIA, '123', 'IN0123'],
  [PartnerKind.ARN, '12345', 'ARN-12345'],
  [PartnerKind.ARN, ' arn-47', 'ARN-0047'],
  [PartnerKind.RIA, 'INA000123', 'INA000123'],
])('knows a partner (kind %i) who types "%s" as %s', (kind, typed, code) =>
  expect(partnerCode(kind, partnerDigits(typed))).toBe(code),
);

it.each([
  ['ann@firm.example', 'ann@firm.example', 'qmy_email'],
  ['9876543210', '9876543210', 'qmy_mobile'],
  ['123456', 'E123456', 'euin'],
  ['e123456 ', 'E123456', 'euin'],
])('knows a person at the partner who types "%s" as %s, in %s', (typed, code, field) => {
  expect(personCode(typed)).toBe(code);
  // The field follows from the normalised code, not from the typed text.
  expect(personField(code)).toBe(field);
});

it.each([
  ['ARN-0047', 'E123456', PartnerKind.ARN, '0047', '123456'],
  ['IN0123', 'ann@firm.example', PartnerKind.RIA, '0123', 'ann@firm.example'],
  ['IN0123', '9876543210', PartnerKind.RIA, '0123', '9876543210'],
])('fills the form with %s and %s as they were typed', (arn, euin, kind, digits, person) => {
  const codes = typedCodes(arn, euin);
  expect(codes).toMatchObject({ kind, digits, person });
  // Splitting two codes for the form and joining them again must give back the same codes.
  expect([partnerCode(codes.kind, digits), personCode(person)]).toEqual([arn, euin]);
});

it('offers the ways in that the organisation has checked, in any letters', () => {
  // The order is that of `entries`, not of the checked boxes; blanks and capitals don't count.
  expect(offeredEntries([' distributor', 'INVESTOR '])).toEqual(['investor', 'distributor']);
  expect(offeredEntries(['NA'])).toEqual([]);
});

// Messages match letter by letter, so a small "p" already makes a technical issue. A failed login
// means an unknown account before the M-PIN, but a wrong M-PIN after it.
it.each([
  ['Please Enter Password.', { next: 'mpin' }, 'TECHNICALISSUE'],
  ['User Login Successful.', { mistake: 'TECHNICALISSUE' }, ''],
  [
    'User Login Failed. Please Check Username and Password.',
    { next: 'registration' },
    'INCORRECT_MPIN',
  ],
  ['please enter password.', { mistake: 'TECHNICALISSUE' }, 'TECHNICALISSUE'],
])('reads "%s" before and after the M-PIN', (message, standing, refusal) => {
  expect(standingOf(message)).toEqual(standing);
  expect(refusalOf(message)).toBe(refusal);
});
