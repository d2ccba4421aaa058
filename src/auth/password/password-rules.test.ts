import { fourDigits, passwordMistakes, sixAtMost } from './password-rules';

describe('a new password', () => {
  const anything = /^/;
  it.each<[string, string, RegExp, { first?: string; second?: string }]>([
    ['', '', anything, { first: 'ENTERPASSWORD' }],
    ['ab', 'ab', anything, {}],
    ['abc', 'abd', anything, { first: 'PLEASEENTER4DIGITPIN' }],
    ['abcd', 'abce', anything, { second: 'PASSWORD_NOTMATCHED' }],
    ['abcd', 'abcd', /\d/, { first: 'PASSWORDAGAINSTRULE' }],
    ['a<b>c', 'a<b>c', anything, { first: 'INVALIDINPUT' }],
    ['12345', '12345', fourDigits, { first: 'MPINRULE' }],
    ['Six-66', 'Six-66', sixAtMost, {}],
    ['Seven-7', 'Seven-7', sixAtMost, { first: 'SIXCHARACTERSATMOST' }],
  ])('"%s" and "%s" under %s', (first, second, rule, mistakes) =>
    expect(passwordMistakes(first, second, rule, false)).toEqual({
      first: '',
      second: '',
      ...mistakes,
    }),
  );

  it('speaks of an M-PIN where there is one', () =>
    expect(passwordMistakes('1234', '4321', anything, true).second).toBe(
      'FOURDIGITPINDOESNOTMATCH',
    ));
});
