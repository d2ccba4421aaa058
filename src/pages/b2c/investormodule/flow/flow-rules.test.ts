import { hasAccount, random4digit, signUpOutcome } from './flow-rules';

const known = {
  UserCode: 'ann',
  Email: 'ann@mail.example',
  IsOTPValid: true,
  full_name: 'Ann',
  MobileNumber: '',
};

it.each([
  ['an account, in any letters', known, true],
  ['an account that waits for its first code', { ...known, IsOTPValid: false }, false],
  ['nobody', { ...known, UserCode: '' }, false],
  ["somebody else's account", { ...known, Email: 'bob@mail.example' }, false],
  ['no answer', null, false],
])('tells whether %s signs in or up', (_, status, signsIn) =>
  expect(hasAccount(status, 'Ann@Mail.example')).toBe(signsIn),
);

it.each([
  ['User added successfully.', 'added'],
  ['User already exists', 'has account'],
  ['Email id already exists', 'has account'],
  ['MOBILE already exists', 'number taken'],
  ['INVALIDINPUT', 'refused'],
  [undefined, 'refused'],
])('reads "%s" as %s', (response, outcome) => expect(signUpOutcome(response)).toBe(outcome));

it('draws M-PINs of four digits, none of which begins with 0', () => {
  const drawn = Array.from({ length: 200 }, random4digit);
  expect(drawn.every((pin) => /^[1-9]\d{3}$/.test(pin))).toBe(true);
  expect(new Set(drawn).size).toBeGreaterThan(100);
});
