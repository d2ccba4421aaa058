import { isCallback } from './callback';

const home = 'https://learn.firm.example/home';

it.each([
  [`${home}?code=abc`, true],
  ['http://learn.firm.example/redirect?error=access_denied', true],
  // The sign-in page itself, on its way there.
  [`https://fs.firm.example/adfs/oauth2/authorize?redirect_uri=${home}&code=abc`, false],
  ['https://elsewhere.example/home?code=abc', false],
  ['https://learn.firm.example/b2b/home?code=abc', false],
  [home, false],
  ['about:blank', false],
])('takes a code from %s: %s', (address, takes) => expect(isCallback(address, home)).toBe(takes));
