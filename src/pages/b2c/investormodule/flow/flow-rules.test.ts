import { random4digit, signUpOutcome, standsAs } from './flow-rules';

const known = {
  UserCode: 'ann',
  Email: 'ann@mail.example',
  IsOTPValid: true,
  full_name: 'Ann',
  MobileNumber: '',
};

it.each([
  ['member', 'an account, in any letters', known],
  ['waiting', 'an account that waits for its first code', { ...known, IsOTPValid: false }],
  ['stranger', 'nobody', { ...known, UserCode: '' }],
  ['stranger', "somebody else's account", { ...known, Email: 'bob@mail.example' }],
])('is a %s who has %s', (standing, _, status) =>
  expect(standsAs(status, 'Ann@Mail.example')).toBe(standing),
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
