/*
 * Pins down how a register row becomes a new account: which gaps make the page ask, which codes
 * are refused, where unknown people are sent and what a generated password looks like. The
 * functions are plain, so the cases call them without an Angular test bed.
 */
import {
  euin,
  lacksSomething,
  mistakeIn,
  newcomerOf,
  registrationRoute,
  unusedPassword,
} from './newcomer';

/**
 * There is no last name here, yet an investor is asked nothing: that question has no `missing`
 * text, so it may stay empty.
 */
const known = { User_Email: 'kim@test.example', User_FirstName: 'Kim' };

it.each([
  ['I', known, false],
  ['I', { User_Email: 'kim@test.example' }, true],
  ['D', known, true],
  ['D', { ...known, Distributor_ID: '77', EUIN: 'E2' }, false],
  ['X', {}, false],
])('asks a consumer of type %s about %j: %s', (type, row, asks) =>
  expect(lacksSomething(newcomerOf(row, '1'), type)).toBe(asks),
);

// The third code has 16 characters, one over the limit; the last passes because blanks around it
// are trimmed first.
it.each([
  ['', 'EUINNOREQUIRED'],
  ['E-2', 'EUININCORRECT'],
  ['E234567890123456', 'EUININCORRECT'],
  [' E2 ', ''],
])('judges the code "%s"', (code, mistake) => expect(mistakeIn(euin, code)).toBe(mistake));

it('sends people whom nobody knows to where they register', () => {
  expect(registrationRoute('I', '')).toEqual(['b2cinvestorregistration']);
  const [page, ...values] = registrationRoute('D', '77');
  expect([page, ...values.map(atob)]).toEqual([
    'b2cdistributor',
    'ARN-77',
    'ref-undefined',
    '0',
    'E-undefined',
  ]);
});

it('gives each account a password of its own that strict rules take', () => {
  const passwords = [unusedPassword(), unusedPassword()];
  expect(new Set(passwords).size).toBe(2);
  for (const password of passwords) {
    expect(password).toMatch(/^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*\W).{12,16}$/);
  }
});
