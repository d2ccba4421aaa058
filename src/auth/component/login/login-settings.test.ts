/*
 * Checks how an organisation's switches become the state of the login screen. Each case signs in
 * with a handful of switches, runs `applySettings` on a fresh state and compares the fields it is
 * about, or what the state's getters derive from them. Among them are broken and extreme values:
 * an unreadable password rule and a very long user name.
 */
import { TestBed } from '@angular/core/testing';
import { Switches } from '@/appservices';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { signIn } from '@/core/testing';
import { applySettings } from './login-settings';
import { LoginState } from './login-state';

type LoginSettings = Record<SwitchKey, string>;

/**
 * The switches are pairs rather than an object, because the key for the ways to sign in may occur
 * several times, once for each way. By default it occurs once, with an empty text.
 */
const screenFor = (settings: Partial<LoginSettings>, ways: string[] = ['']) => {
  signIn({
    switches: [
      ...Object.entries(settings),
      ...ways.map((way): [string, string] => ['chkLoginAuthenticationType', way]),
    ],
  });
  const state = new LoginState();
  state.Language = [
    { Language_Name: 'English', Language_Code: 'en' },
    { Language_Name: 'Deutsch', Language_Code: 'de' },
  ];
  applySettings(state, TestBed.inject(Switches));
  return state;
};

describe('the login screen', () => {
  // `toMatchObject` looks at the named fields alone, so a case says nothing about the rest of the
  // state.
  it.each<[string, Partial<LoginSettings>, Partial<LoginState>]>([
    ['asks for a captcha', { rbtIsCaptchaApplicable: 'Yes' }, { showCaptchaValidation: true }],
    [
      'leads to a new password where that is wanted',
      { rbtIsForgotPasswordAllowed: 'YES' },
      { IsForgotPasswordDisplay: true },
    ],
    ['and nowhere else', {}, { IsForgotPasswordDisplay: false }],
    ['offers to remember people', {}, { showRememberMe: true }],
    ['unless it should not', { rbtShowRememberMe: 'NO' }, { showRememberMe: false }],
    [
      'offers no outside way in by itself',
      {},
      { isSAMLSSOEnabled: false, isOauthGoogleSSOEnabled: false },
    ],
    [
      'reads "NA" as no account',
      { txtGoogleLoginClientID: 'NA' },
      { isOauthGoogleSSOEnabled: false },
    ],
    [
      'offers no provider that does not know the organisation',
      { rbtIsAzureADAuthentication: 'Yes' },
      { isOauthSSOEnabled: false },
    ],
    [
      'reads lists as people write them',
      { txtADFSButtonName: 'Staff, Partners', txtSSOAPPID: ' x ,y' },
      { aDFSButtonName: ['Staff', 'Partners'], sSOAPPIDs: ['x', 'y'] },
    ],
    [
      'leads to a site without its scheme',
      { txtPrivacyPolicyURL2: 'www.acme.example/privacy', txtTNCURL2: 'NA' },
      { txtPrivacyPolicyURL: 'https://www.acme.example/privacy', txtTNCURL: '' },
    ],
    [
      'keeps to a directory that has no address, without a choice',
      { rbtCustomActiveDirectory: 'Yes', txtCustomActiveDirectoryURL: 'na' },
      { isCustomeActive: false, userTypeADFS: 'true' },
    ],
  ])('%s', (_, settings, shown) => expect(screenFor(settings)).toMatchObject(shown));

  // One way gives its first letter, two give "B", an empty one gives none. Only "E" brings the
  // e-mail pattern, so "ann" is enough for "U" and "B" but not for "E". The single space is
  // trimmed to nothing and counts as missing even where the pattern takes any text.
  it.each([
    [['email'], 'E', 'ann', true],
    [['Email'], 'E', 'ann@mail.acme.example', false],
    [['Email'], 'E', 'ann@mail_acme', true],
    [['User name'], 'U', 'ann', false],
    [['Email', 'User name'], 'B', 'ann', false],
    [[''], '', ' ', true],
  ])('for sign-in by %s (%s) "%s" is missing something: %s', (ways, letter, typed, missing) => {
    const state = screenFor({}, ways);
    state.model.email = typed;
    expect([state.getSwitch, state.userMissing]).toEqual([letter, missing]);
  });

  // The switch is on throughout, so it is the number of languages that decides: two are offered,
  // and the one left after `slice(1)` is not.
  it('has no language list for one language', () => {
    const state = screenFor({ rbtShowLanguageDropdown: 'Yes' });
    expect(state.languages).toHaveLength(2);
    state.Language = state.Language.slice(1);
    expect(state.languages).toHaveLength(0);
  });

  // "(?i" is no valid regular expression. The rule that replaces it must let any password pass and
  // leave one error in the log; the spy also keeps that error out of the test's output.
  it('opens with a rule for passwords that can not be read', () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const { passpatt } = screenFor({ txtPasswordValidator: '(?i' });
    expect([passpatt.test('any'), log.mock.calls.length]).toEqual([true, 1]);
  });

  // A pattern that backtracks could take extremely long over 50,000 equal letters, and this getter
  // runs on the page's own thread.
  it('never freezes on a long address without "@"', () => {
    const state = screenFor({}, ['Email']);
    state.model.email = 'a'.repeat(50_000);
    expect(state.userMissing).toBe(true);
  });
});
