/*
 * Pins down which addresses are handed back: an empty list admits any host but no script,
 * otherwise the whole host must match, not its beginning or text before an "@".
 */
import { applicationAddress } from './application';

const onboarding = 'https://onboarding.example/start';

it.each([
  [onboarding, [], onboarding],
  [onboarding, ['onboarding.example'], onboarding],
  ['https://onboarding.example.evil.example/', ['onboarding.example'], null],
  ['https://onboarding.example@evil.example/', ['onboarding.example'], null],
  ['javascript:alert(1)', [], null],
  ['', [], null],
])('hands over to %s, with the hosts %j: %s', (url, hosts, address) =>
  expect(applicationAddress(url, hosts)).toBe(address),
);
