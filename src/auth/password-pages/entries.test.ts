/*
 * Checks which mistake is reported for the three entries of a new password, and that it is one at
 * a time. The known password is "present" and the rule asks for four characters.
 */
import { entryMistakes } from './entries';

describe('the entries of a new password', () => {
  const rule = /^.{4,}$/;
  // In the fourth row the present password is wrong and the new one equals it; the equality is
  // reported first. "new" fails by its three characters.
  it.each([
    ['present', 'fresh', 'fresh', {}],
    ['', 'fresh', 'fresh', { current: 'CURRENT_PASS_REQUIRED' }],
    ['wrong', 'fresh', 'fresh', { current: 'CURRENTPASSWORDINCORRECT' }],
    ['wrong', 'wrong', 'wrong', { first: 'NOTSAMEASCURRENT' }],
    ['present', 'fresh', 'other', { second: 'PASSWORD_NOTMATCHED' }],
    ['present', 'new', 'new', { first: 'PASSWORDAGAINSTRULE' }],
  ])('"%s", "%s" and "%s"', (current, first, second, mistakes) =>
    expect(
      entryMistakes({ current, first, second }, { asksCurrent: true, rule, pin: false }, 'present'),
    ).toEqual({ current: '', first: '', second: '', ...mistakes }),
  );

  it('leaves a present password that only somebody else knows to them', () =>
    expect(
      entryMistakes(
        { current: 'any', first: 'fresh', second: 'fresh' },
        { asksCurrent: true, rule, pin: false },
        '',
      ),
    ).toEqual({ current: '', first: '', second: '' }));
});
