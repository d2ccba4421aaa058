/*
 * A part that can't be decoded gets all its percent signs escaped, while its readable neighbours
 * stay as they are.
 */
import { mendedAddress } from './mended-address';

it.each([
  ['/sso?data=abc%2', '/sso?data=abc%252'],
  ['/home?code=a%&state=b%20c', '/home?code=a%25&state=b%20c'],
  ['/sso?empcode=%FF', '/sso?empcode=%25FF'],
  ['/b2b/50%/x', '/b2b/50%25/x'],
  ['/login?returnUrl=%2Fb2b%2Fsupport', '/login?returnUrl=%2Fb2b%2Fsupport'],
])('%s is opened as %s', (address, opened) => {
  expect(mendedAddress(address)).toBe(opened);
});
