/*
 * Checks that the switch and the user type ignore case, that part of a type's name is enough, and
 * that blanks give false.
 */
import { isMastermind } from './mastermind';

test.each([
  ['yes', 'Distributor, Investor', 'investor', true],
  ['YES', 'Distributor, Investor', 'Inv', true],
  ['No', 'Distributor, Investor', 'Investor', false],
  ['Yes', '', 'Investor', false],
  ['Yes', 'Distributor, Investor', undefined, false],
])('%s, "%s", %s', (isOn, applicability, userType, expected) => {
  expect(isMastermind(isOn, applicability, userType)).toBe(expected);
});
