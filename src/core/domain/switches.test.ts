/*
 * Checks how `Switches` reads the rows of a signed-in organisation: the list behind a key, and
 * which spellings of "Yes" turn a switch on.
 */
import { TestBed } from '@angular/core/testing';
import { Switches } from './switches';
import { signIn } from '../testing';
import type { SwitchKey } from './tables/switch-keys';

it('gives the checked boxes of a switch, in whatever letters its key is stored', () => {
  signIn({
    switches: [
      ['CHKMODULES', 'LMS'],
      ['CHKMODULES', 'TMS'],
    ],
  });
  // Two rows under one key form one list, and a key without rows gives an empty list.
  const switches = TestBed.inject(Switches);
  expect(switches.checked('chkModules')).toEqual(['LMS', 'TMS']);
  expect(switches.checked('chkPanels')).toEqual([]);
});

describe('a switch', () => {
  // One test calls this several times, so the test bed is reset to give each value a fresh session
  // and a fresh `Switches`.
  const isOn = (key: SwitchKey, value: string) => {
    TestBed.resetTestingModule();
    signIn({ switches: [[key, value]] });
    return TestBed.inject(Switches).isOn(key);
  };

  it.each<[SwitchKey, ...boolean[]]>([
    // "Yes", "yes", " YES "
    ['rbtIsCaptchaApplicable', true, false, false],
    ['rbtTwoFactorAuthentication', true, false, false],
    ['rbtDisplayCouponCode', true, false, false],
    ['rbtIsDomainDropdown', true, false, false],
    ['rbtIsMPIN', true, false, false],
    ['rbtMatomoAnalytics', true, false, false],
    ['rbtEncryptedurlinresponse', true, false, false],
    ['rbtEquivalenceApproach', true, false, false],
    ['rbtIsForgotPasswordAllowed', true, true, true],
    ['rbtOTPbasedLogin', true, true, true],
    ['rbtSAMLSSO', true, true, true],
    ['rbtOneSignal', true, true, true],
    ['txtHideProfileForSSO', true, true, true],
  ])('%s is on for "Yes" (%s), "yes" (%s) and " YES " (%s)', (key, ...expected) => {
    // For `rbtIsMPIN`, " YES " is trimmed to "YES", which isn't the exact word, so it stays off.
    expect(['Yes', 'yes', ' YES '].map((value) => isOn(key, value))).toEqual(expected);
  });

  // Uses a switch that takes any letters, so strict spelling can't be why these are off.
  it.each(['No', '', '1', 'true'])('is off for %j', (value) => {
    expect(isOn('rbtSAMLSSO', value)).toBe(false);
  });
});
